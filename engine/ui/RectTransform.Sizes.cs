using System;

namespace Engine;

public sealed partial class RectTransform
{
    /// <summary>How far the lower left corner lies from its anchor. Setting it leaves the other corner where it is.</summary>
    public Vector2 OffsetMin
    {
        get => AnchoredPosition - Vector2.Scale(_sizeDelta, _pivot);
        set => SetOffsets(value, OffsetMax);
    }

    /// <summary>How far the upper right corner lies from its anchor. Setting it leaves the other corner where it is.</summary>
    public Vector2 OffsetMax
    {
        get => AnchoredPosition + Vector2.Scale(_sizeDelta, Vector2.One - _pivot);
        set => SetOffsets(OffsetMin, value);
    }

    /// <summary>Gives it a size on one axis and leaves the anchors as they are.</summary>
    public void SetSize(Axis axis, float size)
    {
        var delta = SizeDelta;
        if (axis == Axis.Horizontal) delta.x = size - ParentRect.width * (_anchorMax.x - _anchorMin.x);
        else delta.y = size - ParentRect.height * (_anchorMax.y - _anchorMin.y);
        SizeDelta = delta;
    }

    /// <summary>Puts it so far inside the left or lower edge of its parent, where it stays.</summary>
    public void AttachToStart(Axis axis, float inset, float size) => Attach(axis, 0, size, inset + size * PivotOn(axis));

    /// <summary>Puts it so far inside the right or upper edge of its parent, where it stays.</summary>
    public void AttachToEnd(Axis axis, float inset, float size) => Attach(axis, 1, size, -inset - size * (1 - PivotOn(axis)));

    /// <summary>Lower left, upper left, upper right, lower right.</summary>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        GetLocalCorners(corners);
        foreach (ref var corner in corners[..4]) corner = ToWorldPoint(corner);
    }

    /// <summary>In the same order, in its own space.</summary>
    public void GetLocalCorners(Span<Vector3> corners)
    {
        var r = Rect;
        (corners[0], corners[1], corners[2], corners[3]) = (new(r.x, r.y, 0), new(r.x, r.YMax, 0), new(r.XMax, r.YMax, 0), new(r.XMax, r.y, 0));
    }

    void SetOffsets(Vector2 min, Vector2 max)
    {
        SizeDelta = max - min;
        AnchoredPosition = min + Vector2.Scale(max - min, _pivot);
    }

    float PivotOn(Axis axis) => axis == Axis.Horizontal ? Pivot.x : Pivot.y;

    void Attach(Axis axis, float anchor, float size, float place)
    {
        (AnchorMin, AnchorMax) = (With(AnchorMin, anchor), With(AnchorMax, anchor));
        SizeDelta = With(SizeDelta, size);
        AnchoredPosition = With(AnchoredPosition, place);

        Vector2 With(Vector2 vector, float value) => axis == Axis.Horizontal ? new(value, vector.y) : new(vector.x, value);
    }
}
