using System;
using Engine.Pointers;
using Engine.UI;

namespace Engine;

/// <summary>
/// The transform of a flat object: a rectangle anchored to two points of its parent's rectangle. Saved values read back exactly
/// as they were set; everything else is derived from them. y points up.
/// </summary>
public sealed partial class RectTransform : Transform, IAnchored, ICanvasElement
{
    public enum Axis { Horizontal, Vertical }

    static readonly Vector2 s_middle = new(0.5f, 0.5f), s_defaultSize = new(100, 100);

    Vector2 _anchorMin = s_middle, _anchorMax = s_middle, _pivot = s_middle, _sizeDelta = s_defaultSize, _size = s_defaultSize, _place;
    float _depth;
    bool _reported;

    static RectTransform() => Game.Ended += static () => DrivenAgain = null;

    /// <summary>Raised when other code resizes a rectangle that a layout group places. The next layout pass undoes the change.</summary>
    public static event Action<RectTransform>? DrivenAgain;

    /// <summary>The anchor of the lower left corner in the parent's rectangle, from 0, 0 (lower left) to 1, 1 (upper right).</summary>
    [Saved] public Vector2 AnchorMin { get { RequireAlive(); return _anchorMin; } set => Set(ref _anchorMin, value); }

    /// <summary>The anchor of the upper right corner.</summary>
    [Saved] public Vector2 AnchorMax { get { RequireAlive(); return _anchorMax; } set => Set(ref _anchorMax, value); }

    /// <summary>The point of the rectangle that is placed, and about which it turns.</summary>
    [Saved]
    public Vector2 Pivot
    {
        get { RequireAlive(); return _pivot; }
        set
        {
            var before = _pivot;
            Set(ref _pivot, value);
            if (before.Equals(_pivot)) return;
            // Meshes are built around the pivot.
            for (var i = 0; i < Owner.ComponentList.Count; i++)
                if (Owner.ComponentList[i] is Graphic graphic) graphic.MarkVertices();
        }
    }

    /// <summary>How much larger it is than the space between its anchors; its size where they are one point.</summary>
    [Saved] public Vector2 SizeDelta { get { RequireAlive(); return _sizeDelta; } set => Set(ref _sizeDelta, value); }

    /// <summary>How far the pivot lies from its place between the anchors.</summary>
    public Vector2 AnchoredPosition { get { RequireAlive(); return _place; } set => Set(ref _place, value); }

    /// <summary><see cref="AnchoredPosition"/> with the local z.</summary>
    public Vector3 AnchoredPosition3D
    {
        get { RequireAlive(); return new(_place.x, _place.y, _depth); }
        set
        {
            RequireAlive();
            if (!IsUsable(value)) return;
            _place = value;
            _depth = value.z;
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

    public override Vector3 LocalScale
    {
        get => base.LocalScale;
        set
        {
            if (IsUsable(value)) base.LocalScale = value;
        }
    }

    /// <summary>In its own space, around the pivot.</summary>
    public Rect Rect { get { RequireAlive(); return new(-_pivot.x * _size.x, -_pivot.y * _size.y, _size.x, _size.y); } }

    Rect ParentRect => ParentField is RectTransform parent ? parent.Rect : default;

    /// <summary>Where the pivot would lie in the parent's space without <see cref="AnchoredPosition"/>.</summary>
    Vector2 AnchorPoint
    {
        get
        {
            var parent = ParentRect;
            return parent.Position + Vector2.Scale(parent.Size, _anchorMin + Vector2.Scale(_anchorMax - _anchorMin, _pivot));
        }
    }

    void ICanvasElement.Rebuild(CanvasRebuild.Step step)
    {
        if (step == CanvasRebuild.Step.Layout) LayoutRebuild.LayOut(this);
    }

    protected internal override void OnMoved() => List?.MarkMoved();

    protected internal override void OnParentChanged()
    {
        base.OnParentChanged();
        List?.MarkTree();
        Arrange();
        // Pending layout changes were marked on the old parent's groups, so mark them again here.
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
    /// Recomputes the size. A new size is passed on to the children, then to the layout group that places this rectangle (unless
    /// that group set it), then to the object's components. Those may change the tree and this size again.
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

    /// <summary>Refuses NaN and infinity, which would take everything below it off the screen for good. Logs once.</summary>
    bool IsUsable(Vector3 value)
    {
        if (float.IsFinite(value.x + value.y + value.z)) return true;
        if (!_reported) Log.Error($"'{Owner.Path}': expected a place or size, found {value}; it stays as it was");
        _reported = true;
        return false;
    }
}
