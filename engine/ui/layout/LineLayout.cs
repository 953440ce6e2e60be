using System;
using static Engine.RectTransform;

namespace Engine.UI;

/// <summary>Puts the children one after another in a line.</summary>
public abstract class LineLayout(Axis along) : LayoutGroup
{
    /// <summary>The gap between two children.</summary>
    [Saved] public float Spacing { get; set => Change(ref field, value); }

    /// <summary>Whether the layout sets the children's widths to what they ask for. Otherwise they keep their own.</summary>
    [Saved] public bool ControlsWidth { get; set => Change(ref field, value); } = true;

    [Saved] public bool ControlsHeight { get; set => Change(ref field, value); } = true;

    /// <summary>Whether spare width goes to all children, also to those that don't ask for it.</summary>
    [Saved] public bool ExpandsWidth { get; set => Change(ref field, value); }

    [Saved] public bool ExpandsHeight { get; set => Change(ref field, value); }

    protected override LayoutAnswer Measure(Axis axis)
    {
        var (sum, largest) = Ask(axis);
        var answer = axis == along ? sum : largest;
        var padding = Padding.Both(axis);
        return answer with { Min = answer.Min + padding, Preferred = answer.Preferred + padding };
    }

    protected override void Set(Axis axis)
    {
        var inner = On(RectTransform.Rect.Size, axis) - Padding.Both(axis);
        if (axis == along) SetAlong(inner);
        else SetAcross(axis, inner);
    }

    /// <summary>All children grow by the same share from their minimum to their preferred size; flexible ones share the rest.</summary>
    void SetAlong(float inner)
    {
        var (sum, _) = Ask(along);
        var share = sum.Preferred > sum.Min ? Maths.Clamp01((inner - sum.Min) / (sum.Preferred - sum.Min)) : 0;
        var spare = MathF.Max(inner - sum.Preferred, 0);
        var place = Padding.Before(along) + (sum.Flexible > 0 ? 0 : spare * AlignmentOn(along));
        foreach (var child in Children)
        {
            var wish = Ask(child, along);
            var room = Maths.Lerp(wish.Min, wish.Preferred, share) + (sum.Flexible > 0 ? spare * wish.Flexible / sum.Flexible : 0);
            PlaceIn(child, along, place, room);
            place += room + Spacing;
        }
    }

    void SetAcross(Axis axis, float inner)
    {
        foreach (var child in Children)
        {
            var wish = Ask(child, axis);
            var room = MathF.Max(wish.Min, wish.Flexible > 0 ? inner : MathF.Min(inner, wish.Preferred));
            PlaceIn(child, axis, StartOf(axis, room), room);
        }
    }

    /// <summary>A child whose size isn't controlled is aligned inside its room.</summary>
    void PlaceIn(RectTransform child, Axis axis, float start, float room)
    {
        var size = Controls(axis) ? room : On(child.SizeDelta, axis);
        Place(child, axis, start + (room - size) * AlignmentOn(axis), size);
    }

    /// <summary>The sum of the sizes that the children ask for, with the spacing, and the largest of them.</summary>
    (LayoutAnswer Sum, LayoutAnswer Largest) Ask(Axis axis)
    {
        var sum = new LayoutAnswer();
        var largest = new LayoutAnswer();
        var count = 0;
        foreach (var child in Children)
        {
            var wish = Ask(child, axis);
            sum = new(sum.Min + wish.Min, sum.Preferred + wish.Preferred, sum.Flexible + wish.Flexible, 0);
            largest = new(
                MathF.Max(largest.Min, wish.Min),
                MathF.Max(largest.Preferred, wish.Preferred),
                MathF.Max(largest.Flexible, wish.Flexible),
                0);
            count++;
        }
        var spacing = Spacing * Math.Max(count - 1, 0);
        return (sum with { Min = sum.Min + spacing, Preferred = sum.Preferred + spacing }, largest);
    }

    LayoutAnswer Ask(RectTransform child, Axis axis)
    {
        var size = On(child.SizeDelta, axis);
        var wish = Controls(axis) ? LayoutSizes.Of(child, axis) : new(size, size, 0, 0);
        return Expands(axis) ? wish with { Flexible = MathF.Max(wish.Flexible, 1) } : wish;
    }

    bool Controls(Axis axis) => axis == Axis.Horizontal ? ControlsWidth : ControlsHeight;
    bool Expands(Axis axis) => axis == Axis.Horizontal ? ExpandsWidth : ExpandsHeight;
}
