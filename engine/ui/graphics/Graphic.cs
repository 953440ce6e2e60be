using System;
using Engine.Pointers;

namespace Engine.UI;

/// <summary>
/// Something that a canvas draws. Subclasses fill the mesh; it is built when the graphic is marked and kept in the rectangle's
/// local space, so that moving it costs no rebuild.
/// </summary>
public abstract partial class Graphic : UIComponent, ICanvasElement, IFading
{
    static readonly MeshBuilder s_builder = new();

    /// <summary>Raised whenever the vertices are marked. The listener may change the graphic again.</summary>
    public event Action? VerticesDirty;

    [Saved]
    public Color Color
    {
        get;
        set
        {
            if (field.Equals(value)) return;
            field = value;
            MarkVertices();
        }
    } = Color.White;

    /// <summary>The shared material, never a copy. Null means the default UI material.</summary>
    [Saved]
    public Material? Material
    {
        get;
        set
        {
            if (ReferenceEquals(field, value)) return;
            field = value;
            MarkMaterial();
        }
    }

    /// <summary>Whether the pointer can hit it.</summary>
    [Saved] public bool CatchesPointer { get; set; } = true;

    /// <summary>What the material shows as "_MainTex". With null it shows its own, or plain white.</summary>
    public virtual Texture? MainTexture => null;

    public float Alpha { get => Color.a; set => Color = Color with { a = value }; }

    /// <summary>The enabled canvas that draws it, or null.</summary>
    public Canvas? Canvas => Canvas.Of(Object);

    /// <summary>Has the mesh rebuilt in the next run of <see cref="CanvasRebuild"/>.</summary>
    public virtual void MarkVertices()
    {
        if (!IsOn) return;
        CanvasRebuild.MarkGraphics(this);
        Listeners.Tell(VerticesDirty, this);
    }

    /// <summary>Has the canvas's drawing refilled after a change of material or texture.</summary>
    public virtual void MarkMaterial()
    {
        if (IsOn) RectTransform.List?.MarkMoved();
    }

    /// <summary>Has the layout groups above run again, because the preferred size has changed.</summary>
    public virtual void MarkLayout()
    {
        if (IsOn) LayoutRebuild.Mark(RectTransform);
    }

    public void MarkAll()
    {
        MarkLayout();
        MarkVertices();
        MarkMaterial();
    }

    /// <summary>Puts the triangles into an empty builder.</summary>
    protected virtual void FillMesh(MeshBuilder mesh) => mesh.AddQuad(RectTransform.Rect, new(0, 0, 1, 1), Color);

    /// <summary>Whether a point of the screen inside the rectangle hits it.</summary>
    public virtual bool IsHit(Vector2 screenPoint, Camera? camera) => true;

    public virtual void Rebuild(CanvasRebuild.Step step)
    {
        if (step == CanvasRebuild.Step.Graphics && IsOn) BuildMesh();
    }

    public virtual void LayoutDone() { }
    public virtual void GraphicsDone() { }

    protected override void EnableStep()
    {
        CanvasList.Of(Owner)?.MarkTree();
        MarkAll();
    }

    protected override void DisableStep()
    {
        RectTransform.List?.MarkTree();
        CanvasRebuild.Forget(this);
        LayoutRebuild.Mark(RectTransform);
    }

    protected override void ResizedStep() => MarkVertices();

    void BuildMesh()
    {
        s_builder.Clear();
        var canvas = Canvas;
        BuiltFor = canvas ? canvas.Units : default;
        var asset = Asset;
        LacksAsset = !ReferenceEquals(asset, null) && !asset;
        FillMesh(s_builder);
        foreach (var component in Owner.ComponentList)
            if (component is MeshEffect { IsOn: true } effect) effect.Change(s_builder);
        Keep(s_builder);
        RectTransform.List?.MarkMoved();
    }
}
