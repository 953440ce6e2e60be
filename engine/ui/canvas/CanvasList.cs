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
    /// <summary>One graphic in the order of drawing. That of a mask comes again when all below it is drawn.</summary>
    internal struct Item
    {
        public Graphic Graphic;
        public RectTransform Place;
        public int Scope;
        public StencilUse Stencil;

        /// <summary>What its rectangle covers of the world's xy plane when it was last filled.</summary>
        public Rect Area;
    }

    /// <summary>What holds for all graphics below an object with a group or mask.</summary>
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

        /// <summary>How the masks have its graphics drawn.</summary>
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

    /// <summary>The list in which what hangs on an object is drawn.</summary>
    public static CanvasList? Of(SceneObject o)
    {
        var canvas = Canvas.Of(o);
        while (canvas && !canvas.DrawsItself) canvas = canvas.Above;
        return canvas ? canvas.List : null;
    }

    /// <summary>Before the meshes are built: finds those that came from elsewhere or were built for another scale.</summary>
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

    /// <summary>Graphics, groups or masks have come, gone or changed their order.</summary>
    public void MarkTree() => _treeMarked = true;

    /// <summary>Something has moved or looks different.</summary>
    public void MarkMoved() => _moved = true;

    /// <summary>Takes the drawing off the screen.</summary>
    public void Withdraw()
    {
        if (!_listed) return;
        CanvasDrawings.All.Remove(Drawing);
        _items.Clear();
        (_listed, _treeMarked) = (false, true);
    }

    /// <summary>With the same sorting a canvas lies over the one that it hangs on, whichever came first.</summary>
    void Follow(CanvasList above)
    {
        var all = CanvasDrawings.All;
        if (!_listed || all.IndexOf(above.Drawing) < all.IndexOf(Drawing)) return;
        all.Remove(Drawing);
        all.Add(Drawing);
        // Those that hang on it come along.
        Gather();
    }

    void Prepare()
    {
        if (!canvas.DrawsItself) return;
        var gathers = _treeMarked;
        if (gathers) Gather();
        if (canvas.Units is var units && units == _units && !gathers) return;
        _units = units;
        foreach (ref var item in Items)
            if (item.Graphic.BuiltFor != units) CanvasRebuild.MarkGraphics(item.Graphic);
    }

    /// <summary>Pictures, fonts and materials may have come with their bundle.</summary>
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
        (Drawing.Space, Drawing.Camera) = (root.IsOverlay ? CanvasSpace.Overlay : root.Space, root.Camera);
        (Drawing.Layer, Drawing.SortingLayer, Drawing.SortingOrder) = (canvas.Owner.Layer, canvas.SortingLayer, canvas.SortingOrder);
        if (!_moved && !GroupsAboveChanged() && !AssetsChanged()) return;
        // Reset first: whatever moves from now on counts again.
        _moved = false;
        Fill(root);
    }

    bool GroupsAboveChanged() => GroupsAbove() is var now && (now.Alpha != _scopes[0].Alpha || now.CatchesPointer != _scopes[0].CatchesPointer);

    /// <summary>Whether something that is drawn has been destroyed meanwhile.</summary>
    bool AssetsChanged()
    {
        foreach (ref readonly var batch in Drawing.Batches.AsSpan(0, Drawing.BatchCount))
            if (!batch.Texture || !batch.Material) return true;
        return false;
    }

    void Gather()
    {
        (_treeMarked, _moved) = (false, true);
        _items.Clear();
        _scopes.Clear();
        _scopes.Add(GroupsAbove());
        Gather(canvas.RectTransform, 0);
    }

    /// <summary>What the groups above a nested canvas leave of it. Masks end at a canvas with its own sorting.</summary>
    Scope GroupsAbove()
    {
        var scope = new Scope { Parent = -1, Alpha = 1, CatchesPointer = true };
        for (var t = canvas.RectTransform.ParentField; t; t = t.ParentField)
            foreach (var component in t.Owner.ComponentList)
            {
                if (component is not CanvasGroup { IsOn: true } group) continue;
                (scope.Alpha, scope.CatchesPointer) = (scope.Alpha * group.Alpha, scope.CatchesPointer && group.CatchesPointer);
                if (group.IgnoresGroupsAbove) return scope;
            }
        return scope;
    }

    void Gather(Transform t, int scope)
    {
        var o = t.Owner;
        if (!o.ActiveInSceneField) return;
        var (first, masked, rectMask) = (_items.Count, false, default(RectMask));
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
