using System;
using Engine.Pointers;
using Engine.UI;

namespace Engine;

/// <summary>
/// The place of something flat: a rectangle that hangs on two points of its parent's. What is stored reads back exactly as it
/// was set, everything else follows from it. y points up.
/// </summary>
public sealed partial class RectTransform : Transform, IAnchored, ICanvasElement
{
    public enum Axis { Horizontal, Vertical }

    static readonly Vector2 s_middle = new(0.5f, 0.5f), s_usual = new(100, 100);

    Vector2 _anchorMin = s_middle, _anchorMax = s_middle, _pivot = s_middle, _sizeDelta = s_usual, _size = s_usual, _place;
    float _depth;
    bool _reported;

    static RectTransform() => Game.Ended += static () => DrivenAgain = null;

    /// <summary>Raised when something else has changed a rectangle that a layout group places; the next layout puts it right.</summary>
    public static event Action<RectTransform>? DrivenAgain;

    /// <summary>Where the lower left corner hangs in the parent's rectangle, from 0, 0 in its lower left to 1, 1.</summary>
    [Saved] public Vector2 AnchorMin { get { RequireAlive(); return _anchorMin; } set => Set(ref _anchorMin, value); }

    /// <summary>Where the upper right corner hangs.</summary>
    [Saved] public Vector2 AnchorMax { get { RequireAlive(); return _anchorMax; } set => Set(ref _anchorMax, value); }

    /// <summary>The point of the rectangle that is placed, and about which it turns.</summary>
    [Saved] public Vector2 Pivot { get { RequireAlive(); return _pivot; } set => Set(ref _pivot, value); }

    /// <summary>How much larger it is than the space between its anchors; its size where they are one point.</summary>
    [Saved] public Vector2 SizeDelta { get { RequireAlive(); return _sizeDelta; } set => Set(ref _sizeDelta, value); }

    /// <summary>How far the pivot lies from its place between the anchors.</summary>
    public Vector2 AnchoredPosition { get { RequireAlive(); return _place; } set => Set(ref _place, value); }

    /// <summary>The same with the local z.</summary>
    public Vector3 AnchoredPosition3D
    {
        get { RequireAlive(); return new(_place.x, _place.y, _depth); }
        set
        {
            RequireAlive();
            if (!IsUsable(value)) return;
            (_place, _depth) = (value, value.z);
            MarkMoved();
        }
    }

    Vector3 IAnchored.AnchoredPosition { get => AnchoredPosition3D; set => AnchoredPosition3D = value; }

    public override Vector3 LocalPosition
    {
        get { RequireAlive(); return (Vector3)(AnchorPoint + _place) with { z = _depth }; }
        set => AnchoredPosition3D = value - (Vector3)AnchorPoint;
    }

    internal override Vector3 OwnPosition { get => AnchoredPosition3D; set => AnchoredPosition3D = value; }

    public override Vector3 LocalScale { get => base.LocalScale; set { if (IsUsable(value)) base.LocalScale = value; } }

    /// <summary>In its own space, around the pivot.</summary>
    public Rect Rect { get { RequireAlive(); return new(-_pivot.x * _size.x, -_pivot.y * _size.y, _size.x, _size.y); } }

    Rect ParentRect => ParentField is RectTransform parent ? parent.Rect : default;

    /// <summary>Where the pivot would lie in the parent's space without <see cref="AnchoredPosition"/>.</summary>
    Vector2 AnchorPoint => ParentRect is var parent ? parent.Position + Vector2.Scale(parent.Size, _anchorMin + Vector2.Scale(_anchorMax - _anchorMin, _pivot)) : default;

    void ICanvasElement.Rebuild(CanvasRebuild.Step step)
    {
        if (step == CanvasRebuild.Step.Layout) LayoutRebuild.LayOut(this, true);
    }

    protected internal override void OnMoved() => List?.MarkMoved();

    protected internal override void OnParentChanged()
    {
        base.OnParentChanged();
        List?.MarkTree();
        Arrange();
        // What has changed here was waiting for the groups that it has left.
        LayoutRebuild.Mark(this);
        UIComponent.Tell(Owner, UIComponent.Notice.Parent);
        CanvasGroup.Tell(this);
    }

    protected internal override void OnChildrenChanged()
    {
        base.OnChildrenChanged();
        UIComponent.Tell(Owner, UIComponent.Notice.Children);
    }

    protected internal override void OnChildActivityChanged(Transform child) => OnChildrenChanged();

    void Set(ref Vector2 member, Vector2 value)
    {
        RequireAlive();
        if (member.Equals(value) || !IsUsable(value)) return;
        member = value;
        Arrange();
    }

    /// <summary>
    /// Finds the size anew and passes a new one on: first to all below, then to the group that places it, unless that has
    /// driven it there, then to the components that want to know. They may change the tree and this very size.
    /// </summary>
    void Arrange(bool driven = false)
    {
        MarkMoved();
        var size = Vector2.Scale(ParentRect.Size, _anchorMax - _anchorMin) + _sizeDelta;
        if (_size.Equals(size)) return;
        _size = size;
        for (var i = 0; i < ChildList.Count; i++)
            if (ChildList[i] is RectTransform child && !child._anchorMin.Equals(child._anchorMax)) child.Arrange();
        if (!driven && LayoutRebuild.MarkPlacing(this)) Listeners.Tell(DrivenAgain, this);
        UIComponent.Tell(Owner, UIComponent.Notice.Size);
    }

    /// <summary>A value that is no number or endless would take everything below it off the screen for good.</summary>
    bool IsUsable(Vector3 value)
    {
        if (float.IsFinite(value.x + value.y + value.z)) return true;
        if (!_reported) Log.Error($"'{Owner.Path}': expected a place or size, found {value}; it stays as it was");
        _reported = true;
        return false;
    }
}
