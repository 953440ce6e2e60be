using System;

namespace Engine.UI;

/// <summary>
/// The settings of a scroll view and the arithmetic of its movements. The view and its content are boxes in the view's space,
/// the content's at least as large as the view; positions are those at which the content is anchored.
/// </summary>
public readonly struct ScrollMotion()
{
    /// <summary>Content comes to rest once it is within this distance of its limit and below this speed.</summary>
    const float Near = 0.01f, Slow = 1;

    /// <summary>The axes on which the content moves.</summary>
    public bool Horizontal { get; init; } = true;
    public bool Vertical { get; init; } = true;

    public ScrollView.MovementType Movement { get; init; } = ScrollView.MovementType.Elastic;

    /// <summary>The time constant, in seconds, of the spring that takes pulled content back.</summary>
    public float Elasticity { get; init; } = 0.1f;

    /// <summary>Multiplies how far content gives way when it is pulled past its limit.</summary>
    public float RubberScale { get; init; } = 1;

    /// <summary>Whether the content goes on moving when it is let go.</summary>
    public bool Inertia { get; init; } = true;

    /// <summary>What is left of the speed after a second.</summary>
    public float DecelerationRate { get; init; } = 0.135f;

    /// <summary>How far a notch of the wheel moves the content.</summary>
    public float Sensitivity { get; init; } = 1;

    /// <summary>The smallest box around the content in the view's space.</summary>
    public static Rect BoxOf(RectTransform content, RectTransform view)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        content.GetLocalCorners(corners);
        // Goes up the tree, not through world space, where rounding errors would make a moving view seem to scroll.
        Transform t = content;
        for (; t && !ReferenceEquals(t, view); t = t.ParentField!)
        {
            var place = t.LocalPosition;
            var rotation = t.LocalRotation;
            var scale = t.LocalScale;
            foreach (ref var corner in corners) corner = place + rotation * Vector3.Scale(scale, corner);
        }
        if (!t)
            foreach (ref var corner in corners) corner = view.ToLocalPoint(corner);
        Vector2 min = corners[0], max = min;
        foreach (var corner in corners) (min, max) = (Vector2.Min(min, corner), Vector2.Max(max, corner));
        return new(min, max - min);
    }

    /// <summary>Enlarges content that is smaller than the view to the view's size, away from its pivot.</summary>
    public static Rect Pad(Rect view, Rect content, Vector2 pivot)
    {
        var more = Vector2.Max(view.Size - content.Size, default);
        return new(content.Position - Vector2.Scale(more, pivot), content.Size + more);
    }

    /// <summary>
    /// The shift that takes the content back inside its limits after it has moved by <paramref name="way"/>. The left and top limits
    /// take precedence.
    /// </summary>
    public Vector2 Correction(Rect view, Rect content, Vector2 way = default)
    {
        if (Movement == ScrollView.MovementType.Unrestricted) return default;
        var (min, max) = (content.Min + way, content.Max + way);
        return new(
            !Horizontal ? 0 : view.x < min.x ? view.x - min.x : MathF.Max(view.XMax - max.x, 0),
            !Vertical ? 0 : view.YMax > max.y ? view.YMax - max.y : MathF.Min(view.y - min.y, 0));
    }

    /// <summary>How far content follows a pull past its limit: less and less, and never as far as the view is long.</summary>
    public float Give(float pull, float viewLength) =>
        (1 - 1 / (MathF.Abs(pull) * 0.55f / viewLength + 1)) * viewLength * MathF.Sign(pull) * RubberScale;

    /// <summary>Where content goes when a pointer drags it from one position to another.</summary>
    public Vector2 Drag(Rect view, Rect content, Vector2 from, Vector2 to)
    {
        var back = Correction(view, content, to - from);
        to += back;
        if (Movement != ScrollView.MovementType.Elastic) return to;
        if (back.x != 0) to.x -= Give(back.x, view.width);
        if (back.y != 0) to.y -= Give(back.y, view.height);
        return to;
    }

    /// <summary>Where the wheel takes it. On a view that moves on one axis the stronger turn is used, whichever way it goes.</summary>
    public Vector2 Turn(Rect view, Rect content, Vector2 from, Vector2 notches)
    {
        var way = new Vector2(notches.x, -notches.y);
        if (Vertical && !Horizontal) way = new(0, MathF.Abs(way.x) > MathF.Abs(way.y) ? way.x : way.y);
        else if (Horizontal && !Vertical) way = new(MathF.Abs(way.y) > MathF.Abs(way.x) ? way.y : way.x, 0);
        way *= Sensitivity;
        if (Movement == ScrollView.MovementType.Clamped) way += Correction(view, content, way);
        return from + way;
    }

    /// <summary>Where released content is after <paramref name="seconds"/>. With 0 seconds nothing moves.</summary>
    public Vector2 Glide(Rect view, Rect content, Vector2 from, ref Vector2 speed, float seconds)
    {
        var back = Correction(view, content);
        // Without this threshold, resting content would be corrected by rounding errors for ever.
        var rests = speed.Equals(default) && MathF.Abs(back.x) < Near && MathF.Abs(back.y) < Near;
        if (rests || !(seconds > 0)) return from;
        var to = new Vector2(Glide(from.x, back.x, ref speed.x, seconds), Glide(from.y, back.y, ref speed.y, seconds));
        return Movement == ScrollView.MovementType.Clamped ? to + Correction(view, content, to - from) : to;
    }

    /// <summary>The speed of content that is dragged, smoothed over about a tenth of a second.</summary>
    public static Vector2 Follow(Vector2 speed, Vector2 way, float seconds) =>
        seconds > 0 ? Vector2.Lerp(speed, way / seconds, 10 * seconds) : speed;

    float Glide(float from, float back, ref float speed, float seconds)
    {
        if (Movement == ScrollView.MovementType.Elastic && MathF.Abs(back) >= Near)
            return Spring(from, back, ref speed, seconds);
        speed = Inertia ? speed * MathF.Pow(DecelerationRate, seconds) : 0;
        if (MathF.Abs(speed) >= Slow) return from + speed * seconds;
        speed = 0;
        return from + back;
    }
    /// <summary>
    /// Far out, where a float can't hold so small a step, the content moves by the smallest one that it can, until the limit is nearer
    /// than that.
    /// </summary>
    float Spring(float from, float back, ref float speed, float seconds)
    {
        var to = Maths.SmoothDamp(from, from + back, ref speed, Elasticity, seconds);
        if (to != from) return to;
        to = back > 0 ? MathF.BitIncrement(from) : MathF.BitDecrement(from);
        if (MathF.Abs(to - from) < MathF.Abs(back)) return to;
        speed = 0;
        return from + back;
    }
}
