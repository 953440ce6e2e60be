using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;
using Engine.Rendering;

namespace Engine.UI;

/// <summary>
/// The graphics that one canvas draws, in the order of the tree. The tree is walked only after it has changed, the drawing is
/// filled only after something has moved or looks different.
/// </summary>
sealed partial class CanvasList(Canvas canvas)
{
    /// <summary>One graphic in drawing order. A mask's graphic has a second item, after its children, that erases the stencil.</summary>
    internal struct Item
    {
        public Graphic Graphic;
        public RectTransform Place;
        public int Scope;
        public StencilUse Stencil;

        /// <summary>What its rectangle covers of the world's xy plane when it was last filled.</summary>
        public Rect Area;
    }

    /// <summary>What applies to all graphics below an object with a group or mask.</summary>
    internal struct Scope
    {
        public int Parent;
        public CanvasGroup? Group;
        public RectMask? RectMask;
        public Graphic? Mask;
        public byte StencilLevel;

        public float Alpha;
        public bool CatchesPointer, Clipped, Limited;

        /// <summary>What the rectangle masks leave of the world's xy plane, if <see cref="Clipped"/>.</summary>
        public Rect Clip;

        /// <summary>What all masks leave of the canvas's plane, if <see cref="Limited"/>. Nothing outside can be seen.</summary>
        public Rect Limits;

        /// <summary>The clip and stencil state with which its graphics are drawn.</summary>
        public CanvasBatch Look;
    }

    static int s_arrivals;

    readonly List<Item> _items = [];
    readonly List<Scope> _scopes = [];
    bool _treeMarked = true, _moved = true, _listed;

    CanvasUnits _units;

    public Canvas Canvas => canvas;
    public CanvasDrawing Drawing { get; } = new();
    public Span<Item> Items => CollectionsMarshal.AsSpan(_items);
    public ReadOnlySpan<Scope> Scopes => CollectionsMarshal.AsSpan(_scopes);

    /// <summary>The list in which an object's graphics are drawn, or null.</summary>
    public static CanvasList? Of(SceneObject o)
    {
        var canvas = Canvas.Of(o);
        return canvas ? canvas.DrawnBy.List : null;
    }

    /// <summary>Runs before meshes are built: marks those built for another scale and those whose assets may have arrived.</summary>
    public static void PrepareAll()
    {
        for (var i = 0; i < Canvas.On.Count; i++) Canvas.On[i].List.Prepare();
        if (s_arrivals == AwaitedAssets.Arrivals) return;
        s_arrivals = AwaitedAssets.Arrivals;
        for (var i = 0; i < Canvas.On.Count; i++) Canvas.On[i].List.ShowArrived();
    }

    /// <summary>Brings the drawings of all canvases up to date.</summary>
    public static void UpdateAll()
    {
        for (var i = 0; i < Canvas.On.Count; i++) Canvas.On[i].List.Enter();
        for (var i = 0; i < Canvas.On.Count; i++) Canvas.On[i].List.Update();
        TellClipped();
    }

    /// <summary>Graphics, groups or masks were added, removed or reordered.</summary>
    public void MarkTree() => _treeMarked = true;

    /// <summary>Something has moved or looks different.</summary>
    public void MarkMoved() => _moved = true;

    /// <summary>Takes the drawing off the screen.</summary>
    public void Withdraw()
    {
        if (!_listed) return;
        CanvasDrawings.All.Remove(Drawing);
        _items.Clear();
        _listed = false;
        _treeMarked = true;
    }

    /// <summary>Moves this drawing after that of the canvas above, so that with equal sorting the nested canvas lies on top.</summary>
    void Follow(CanvasList above)
    {
        var all = CanvasDrawings.All;
        if (!_listed || all.IndexOf(above.Drawing) < all.IndexOf(Drawing)) return;
        all.Remove(Drawing);
        all.Add(Drawing);
        // Gathering makes the canvases nested in this one follow in turn.
        Gather();
    }

    void Prepare()
    {
        if (!canvas.DrawsItself) return;
        var gathers = _treeMarked;
        if (gathers) Gather();
        var units = canvas.Units;
        if (units == _units && !gathers) return;
        _units = units;
        foreach (ref var item in Items)
            if (item.Graphic.BuiltFor != units) CanvasRebuild.MarkGraphics(item.Graphic);
    }

    /// <summary>Called after a bundle has loaded, which may have brought missing pictures, fonts and materials.</summary>
    void ShowArrived()
    {
        _moved = true;
        for (var i = 0; i < _items.Count; i++)
            if (_items[i].Graphic.LacksAsset) _items[i].Graphic.MarkAll();
    }

    /// <summary>Puts the drawing on the screen, unless the canvas is drawn by another or not at all.</summary>
    void Enter()
    {
        if (!canvas.DrawsItself || canvas.IsHidden)
        {
            Withdraw();
            return;
        }
        if (!_listed)
        {
            CanvasDrawings.All.Add(Drawing);
            _listed = _treeMarked = true;
        }
        if (_treeMarked) Gather();
    }

    void Update()
    {
        if (!_listed) return;
        var root = canvas.Root;
        Drawing.Space = root.IsOverlay ? CanvasSpace.Overlay : root.Space;
        Drawing.Camera = root.Camera;
        Drawing.Layer = canvas.Owner.Layer;
        Drawing.SortingLayer = canvas.SortingLayer;
        Drawing.SortingOrder = canvas.SortingOrder;
        if (!_moved && !GroupsAboveChanged() && !AssetsChanged()) return;
        // Reset before filling, so that a move during the fill marks the list again.
        _moved = false;
        Fill(root);
    }

    bool GroupsAboveChanged()
    {
        var now = GroupsAbove();
        return now.Alpha != _scopes[0].Alpha || now.CatchesPointer != _scopes[0].CatchesPointer;
    }

    /// <summary>Whether a texture or material of the drawing has been destroyed.</summary>
    bool AssetsChanged()
    {
        foreach (ref readonly var batch in Drawing.Batches.AsSpan(0, Drawing.BatchCount))
            if (!batch.Texture || !batch.Material) return true;
        return false;
    }

    void Gather()
    {
        _treeMarked = false;
        _moved = true;
        _items.Clear();
        _scopes.Clear();
        _scopes.Add(GroupsAbove());
        Gather(canvas.RectTransform, 0);
    }

    /// <summary>The combined effect of the groups above a nested canvas. Masks don't reach into a canvas with its own sorting.</summary>
    Scope GroupsAbove()
    {
        var scope = new Scope { Parent = -1, Alpha = 1, CatchesPointer = true };
        for (var t = canvas.RectTransform.ParentField; t; t = t.ParentField)
            foreach (var component in t.Owner.ComponentList)
            {
                if (component is not CanvasGroup { IsOn: true } group) continue;
                scope.Alpha *= group.Alpha;
                scope.CatchesPointer &= group.CatchesPointer;
                if (group.IgnoresGroupsAbove) return scope;
            }
        return scope;
    }

    void Gather(Transform t, int scope)
    {
        var o = t.Owner;
        if (!o.ActiveInSceneField) return;
        var first = _items.Count;
        var masked = false;
        RectMask? rectMask = null;
        foreach (var component in o.ComponentList)
        {
            if (component is Canvas other && !ReferenceEquals(o, canvas.Owner) && (other.DrawsItself || !other.IsOn))
            {
                other.List.Follow(this);
                _items.RemoveRange(first, _items.Count - first);
                return;
            }
            if (!component.IsOn) continue;
            if (component is Graphic graphic) _items.Add(new() { Graphic = graphic, Place = (RectTransform)t });
            else if (component is CanvasGroup group) scope = Open(new() { Parent = scope, Group = group });
            else if (component is RectMask found) rectMask = found;
            else if (component is Mask) masked = true;
        }
        t.List = this;
        for (var i = first; i < _items.Count; i++) Items[i].Scope = scope;
        masked &= _items.Count > first;
        if (masked)
        {
            scope = Open(new() { Parent = scope, Mask = _items[first].Graphic });
            Items[first].Stencil = StencilUse.Write;
        }
        if (rectMask) scope = Open(new() { Parent = scope, RectMask = rectMask });
        foreach (var child in t.ChildList) Gather(child, scope);
        if (masked) _items.Add(_items[first] with { Stencil = StencilUse.Erase });
    }

    int Open(Scope scope)
    {
        scope.StencilLevel = (byte)(_scopes[scope.Parent].StencilLevel + (scope.Mask ? 1 : 0));
        _scopes.Add(scope);
        return _scopes.Count - 1;
    }
}
