using System;
using System.Collections.Generic;
using Engine.Rendering;
using Engine.UI;

namespace Engine;

/// <summary>
/// Draws the graphics below it. The topmost canvas of a tree sizes and places its own rectangle so that it fills the screen or
/// its camera's picture; on a world canvas it stays as it is.
/// </summary>
public sealed partial class Canvas : Behaviour, INeedsRect
{
    /// <summary>The enabled canvases, in the order in which they were enabled.</summary>
    internal static readonly List<Canvas> On = [];

    /// <summary>Raised before the canvases are brought up to date for a picture.</summary>
    public static event Action? WillRender;

    [Saved("scaleFactor")] float _scaleFactor = 1;

    static Canvas() => Game.Ended += static () => WillRender = null;

    public Canvas() => List = new(this);

    internal CanvasList List { get; }

    /// <summary>What kind of canvas this is. Only the topmost canvas's value is used.</summary>
    [Saved] public CanvasSpace Space { get; set => Change(ref field, value); }

    /// <summary>The camera that shows a camera canvas. With null the canvas is drawn like an overlay.</summary>
    [Saved] public Camera? Camera { get; set => Change(ref field, value); }

    /// <summary>The distance between a camera canvas and its camera.</summary>
    [Saved] public float PlaneDistance { get; set => Change(ref field, value); } = 100;

    /// <summary>
    /// Gives a nested canvas its own place in the drawing order, outside all masks. Otherwise it is drawn among its parent's graphics.
    /// </summary>
    [Saved] public bool OwnSorting { get; set => Change(ref field, value); }

    [Saved] public int SortingLayer { get; set => Change(ref field, value); }

    /// <summary>Higher ones lie above lower ones.</summary>
    [Saved] public int SortingOrder { get; set => Change(ref field, value); }

    /// <summary>Pixels per unit. A <see cref="CanvasScale"/> on the same object overrides it.</summary>
    public float ScaleFactor
    {
        get => Root._scaleFactor;
        set
        {
            if (value > 0 && float.IsFinite(value)) Change(ref _scaleFactor, value);
        }
    }

    /// <summary>A sprite with this many pixels per unit is shown at one unit a pixel. Only the topmost canvas's value is used.</summary>
    [Saved] public float ReferencePixelsPerUnit { get; set => Change(ref field, value); } = 100;

    public RectTransform RectTransform { get { RequireAlive(); return (RectTransform)Owner.TransformField; } }

    /// <summary>The topmost canvas above it, which may be itself.</summary>
    public Canvas Root
    {
        get
        {
            RequireAlive();
            var root = this;
            for (var above = Above; above; above = above.Above) root = above;
            return root;
        }
    }

    public bool IsRoot => !Above;

    /// <summary>The canvas whose sorting its graphics have: itself or, for a nested one without own sorting, one above.</summary>
    public Canvas DrawnBy
    {
        get
        {
            RequireAlive();
            var canvas = this;
            while (!canvas.DrawsItself) canvas = canvas.Above!;
            return canvas;
        }
    }

    /// <summary>False when its graphics are drawn among those of the canvas above.</summary>
    internal bool DrawsItself => OwnSorting || IsRoot;

    /// <summary>The next canvas above its object.</summary>
    internal Canvas? Above => Nearest(Owner.TransformField.ParentField);

    /// <summary>Whether a canvas above it is disabled, which hides all canvases below.</summary>
    internal bool IsHidden
    {
        get
        {
            for (var above = Above; above; above = above.Above)
                if (!above.IsOn) return true;
            return false;
        }
    }

    /// <summary>The scale factor to use when no <see cref="CanvasScale"/> chooses one.</summary>
    internal float FixedScaleFactor => _scaleFactor;

    internal CanvasUnits Units
    {
        get
        {
            var root = Root;
            return new(root._scaleFactor, root.ReferencePixelsPerUnit);
        }
    }

    /// <summary>The size in pixels of what it covers.</summary>
    internal Vector2 PixelSize
    {
        get
        {
            var camera = ShowingCamera;
            return camera ? new(camera.PixelWidth, camera.PixelHeight) : new(Screen.Width, Screen.Height);
        }
    }

    /// <summary>Null for overlays, whose world units are pixels.</summary>
    internal Camera? ShowingCamera => Space == CanvasSpace.Overlay || !Camera ? null : Camera;

    internal bool IsOverlay => Space == CanvasSpace.Overlay || Space == CanvasSpace.Camera && !Camera;

    /// <summary>Brings layout, meshes and texts of all canvases up to date at once.</summary>
    public static void ForceUpdate() => CanvasRebuild.Run();

    /// <summary>The nearest canvas on or above an object; null if there is none or it is disabled.</summary>
    internal static Canvas? Of(SceneObject o)
    {
        var canvas = Nearest(o.TransformField);
        return canvas && canvas.IsOn ? canvas : null;
    }

    internal static void TellWillRender() => Listeners.Tell(WillRender);

    internal override void OnSwitchedOn()
    {
        On.Add(this);
        if (IsRoot) Place();
        LeaveTop();
        MarkTrees();
    }

    internal override void OnSwitchedOff()
    {
        On.Remove(this);
        MarkTrees();
        List.Withdraw();
    }

    internal override void OnRemoved()
    {
        s_placed.Remove(this);
        MarkTrees();
    }

    static Canvas? Nearest(Transform? from)
    {
        for (var t = from; t; t = t.ParentField)
            foreach (var component in t.Owner.ComponentList)
                if (component is Canvas canvas) return canvas;
        return null;
    }

    void Change<T>(ref T field, T value)
    {
        RequireAlive();
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        if (!IsOn) return;
        MarkTrees();
        if (IsRoot) Place();
    }

    /// <summary>Marks its own list and those of the canvases above, in one of which it is or was drawn.</summary>
    void MarkTrees()
    {
        List.MarkTree();
        for (var above = Above; above; above = above.Above) above.List.MarkTree();
    }
}
