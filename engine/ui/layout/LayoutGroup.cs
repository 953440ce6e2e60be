using static Engine.RectTransform;

namespace Engine.UI;

/// <summary>
/// Places the children of its object and asks for the room that they need. Inactive children and those that ignore layout are skipped.
/// </summary>
public abstract class LayoutGroup : LayoutComponent, ILayoutElement, ILayoutController
{
    /// <summary>The pass that has measured it and will still set its sizes.</summary>
    int _pass;

    /// <summary>The space left free inside the edges.</summary>
    [Saved] public Edges Padding { get; set => Change(ref field, value); }

    /// <summary>Where the children stand when there is more room than they take.</summary>
    [Saved] public TextAnchor Alignment { get; set => Change(ref field, value); }

    public LayoutAnswer Width { get; private set; }
    public LayoutAnswer Height { get; private set; }

    public void MeasureWidth()
    {
        _pass = LayoutRebuild.Pass;
        Width = Measure(Axis.Horizontal);
    }

    public void MeasureHeight() => Height = Measure(Axis.Vertical);

    public void SetWidths() => Set(Axis.Horizontal);

    public void SetHeights()
    {
        _pass = 0;
        Set(Axis.Vertical);
    }

    /// <summary>Whether the groups leave a child out.</summary>
    internal static bool PassesOver(RectTransform child)
    {
        if (!child.Owner.ActiveInSceneField) return true;
        foreach (var component in child.Owner.ComponentList)
            if (component is LayoutElement { IsOn: true, IgnoresLayout: true }) return true;
        return false;
    }

    /// <summary>What the group wants on an axis.</summary>
    protected abstract LayoutAnswer Measure(Axis axis);

    /// <summary>Places the children on an axis.</summary>
    protected abstract void Set(Axis axis);

    protected ChildWalk Children => new(RectTransform);

    /// <summary>The share of spare room that comes before the children: 0, a half or 1.</summary>
    protected float AlignmentOn(Axis axis) => (axis == Axis.Horizontal ? (int)Alignment % 3 : (int)Alignment / 3) / 2f;

    /// <summary>Where something of that size begins inside the padding.</summary>
    protected float StartOf(Axis axis, float size) =>
        Padding.Before(axis) + (On(RectTransform.Rect.Size, axis) - Padding.Both(axis) - size) * AlignmentOn(axis);

    protected void Place(RectTransform child, Axis axis, float inset, float size)
    {
        var width = child.Rect.width;
        child.Drive(axis, inset, size);
        // The child changed its width in answer to its new height. The widths are set already, so another pass is needed.
        if (axis == Axis.Vertical && child && child.Rect.width != width) MarkLayout();
    }

    protected override void ChildrenChangedStep() => MarkLayout();

    protected override void ResizedStep()
    {
        if (!LayoutRebuild.IsGoingOn(_pass)) MarkLayout();
    }

    /// <summary>Enumerates by index, because placing one child may add or remove others.</summary>
    protected struct ChildWalk(RectTransform parent)
    {
        int _next;

        public RectTransform Current { get; private set; } = null!;

        public readonly ChildWalk GetEnumerator() => this;

        public bool MoveNext()
        {
            while (_next < parent.ChildList.Count)
                if (parent.ChildList[_next++] is RectTransform child && !PassesOver(child))
                {
                    Current = child;
                    return true;
                }
            return false;
        }
    }
}
