using System;
using Engine.Pointers;

namespace Engine.UI;

/// <summary>Base of sliders and scroll bars: a handle that follows the pointer along a track, which is the handle's parent.</summary>
public abstract class SlidingControl : Selectable, IDragPress, IDrag
{
    private protected enum Way { Right, Left, Up, Down }

    /// <summary>How far behind the pointer the handle's start lies, as a share of the track.</summary>
    float _grip;

    [Saved]
    public RectTransform? Handle
    {
        get;
        set
        {
            field = value;
            Place();
        }
    }

    private protected abstract Way Course { get; }

    /// <summary>How far the handle has come, from 0 to 1.</summary>
    private protected abstract float Share { get; set; }

    /// <summary>What the handle covers of the track.</summary>
    private protected virtual float Length => 0;

    private protected virtual RectTransform Track => Handle && Handle.Parent is RectTransform track ? track : RectTransform;

    private protected override bool FollowsPointer => true;

    bool IsBackward => Course is Way.Left or Way.Down;
    bool IsUpright => Course >= Way.Up;

    /// <summary>A press on the handle leaves it where it is; a press anywhere else moves its middle to the pointer.</summary>
    public override void OnPointerDown(PointerData data)
    {
        base.OnPointerDown(data);
        if (!Accepts(data)) return;
        _grip = Length / 2;
        if (Handle && RectTools.Contains(Handle, data.Position, data.PressCamera)) _grip = PlaceOf(data) - Share * (1 - Length);
        else Follow(data);
    }

    public void OnDragPress(PointerData data) => data.DragsAtOnce = true;

    public void OnDrag(PointerData data)
    {
        if (Accepts(data)) Follow(data);
    }

    protected override void CreateStep()
    {
        base.CreateStep();
        Place();
    }

    private protected void Place()
    {
        if (!IsCreated) return;
        var start = Share * (1 - Length);
        PlaceParts(start, start + Length);
    }

    private protected virtual void PlaceParts(float start, float end)
    {
        if (Handle) Span(Handle, start, end);
    }

    /// <summary>Anchors a rectangle between two points of the track, each from 0 to 1.</summary>
    private protected void Span(RectTransform rect, float start, float end)
    {
        if (IsBackward) (start, end) = (1 - end, 1 - start);
        rect.AnchorMin = IsUpright ? rect.AnchorMin with { y = start } : rect.AnchorMin with { x = start };
        rect.AnchorMax = IsUpright ? rect.AnchorMax with { y = end } : rect.AnchorMax with { x = end };
    }

    void Follow(PointerData data)
    {
        if (Length >= 1) return;
        var place = PlaceOf(data);
        if (float.IsFinite(place)) Share = Maths.Clamp01((place - _grip) / (1 - Length));
    }

    /// <summary>Where on the track the pointer is, from 0 to 1 and beyond; NaN if the pointer misses the track's plane.</summary>
    float PlaceOf(PointerData data)
    {
        var track = Track;
        if (!RectTools.ToLocalPoint(track, data.Position, data.PressCamera, out var point)) return float.NaN;
        var rect = track.Rect;
        var inside = point - rect.Position;
        var place = IsUpright ? inside.y / rect.height : inside.x / rect.width;
        return IsBackward ? 1 - place : place;
    }
}
