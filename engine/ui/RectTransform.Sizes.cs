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
    public void SetSize(Axis axis, float size) => SetSize(axis, size, false);

    /// <summary>Anchors it to the parent's left or lower edge, <paramref name="inset"/> away from that edge.</summary>
    public void AttachToStart(Axis axis, float inset, float size) => Attach(axis, 0, size, inset + size * On(Pivot, axis));

    /// <summary>Anchors it to the parent's right or upper edge, <paramref name="inset"/> away from that edge.</summary>
    public void AttachToEnd(Axis axis, float inset, float size) => Attach(axis, 1, size, -inset - size * (1 - On(Pivot, axis)));

    /// <summary>Lower left, upper left, upper right, lower right.</summary>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        GetLocalCorners(corners);
        foreach (ref var corner in corners[..4]) corner = ToWorldPoint(corner);
    }

    /// <summary>Lower left, upper left, upper right, lower right, in local space.</summary>
    public void GetLocalCorners(Span<Vector3> corners)
    {
        var r = Rect;
        corners[0] = new(r.x, r.y, 0);
        corners[1] = new(r.x, r.YMax, 0);
        corners[2] = new(r.XMax, r.YMax, 0);
        corners[3] = new(r.XMax, r.y, 0);
    }

    internal void SetSize(Axis axis, float size, bool driven)
    {
        var (min, max) = (On(AnchorMin, axis), On(_anchorMax, axis));
        Put(axis, min, max, size - On(ParentRect.Size, axis) * (max - min), On(_place, axis), driven);
    }

    /// <summary>For layout groups: sets the size and the distance from the parent's left or upper edge.</summary>
    internal void Drive(Axis axis, float inset, float size)
    {
        var (anchor, place) = axis == Axis.Horizontal ? (0, inset + size * _pivot.x) : (1, -inset - size * (1 - _pivot.y));
        Put(axis, anchor, anchor, size, place, true);
    }

    /// <summary>The x or the y of a vector.</summary>
    public static float On(Vector2 vector, Axis axis) => axis == Axis.Horizontal ? vector.x : vector.y;

    void SetOffsets(Vector2 min, Vector2 max)
    {
        SizeDelta = max - min;
        AnchoredPosition = min + Vector2.Scale(max - min, _pivot);
    }

    void Attach(Axis axis, float anchor, float size, float place)
    {
        RequireAlive();
        Put(axis, anchor, anchor, size, place, false);
    }

    /// <summary>Sets anchors, size and position on one axis at once, so that no listener sees an intermediate size.</summary>
    internal void Put(Axis axis, float anchorMin, float anchorMax, float delta, float place, bool driven)
    {
        if (!IsUsable(new(delta, place, 0))) return;
        var old = (_anchorMin, _anchorMax, _sizeDelta, _place);
        if (axis == Axis.Horizontal)
        {
            _anchorMin.x = anchorMin;
            _anchorMax.x = anchorMax;
            _sizeDelta.x = delta;
            _place.x = place;
        }
        else
        {
            _anchorMin.y = anchorMin;
            _anchorMax.y = anchorMax;
            _sizeDelta.y = delta;
            _place.y = place;
        }
        if (!old.Equals((_anchorMin, _anchorMax, _sizeDelta, _place))) Arrange(driven);
    }
}
