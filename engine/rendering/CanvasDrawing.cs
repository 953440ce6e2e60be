using System.Collections.Generic;

namespace Engine.Rendering;

/// <summary>A vertex of what a canvas draws, in world space.</summary>
public struct UIVertex
{
    public Vector3 Position;
    public Color32 Color;
    public Vector2 UV;
}

public enum CanvasSpace : byte { Overlay, Camera, World }

/// <summary>
/// What a batch does with stencil level n: Write turns n - 1 into n, Test draws only where the stencil is n,
/// Erase turns n back into n - 1.
/// </summary>
public enum StencilUse : byte { None, Write, Test, Erase }

/// <summary>Triangles of one material and texture.</summary>
public struct CanvasBatch
{
    public Material Material;
    public Texture Texture;
    public int FirstIndex, IndexCount;
    public bool Clipped;

    /// <summary>The clip rectangle in world space: minimum x and y, then maximum x and y.</summary>
    public Vector4 Clip;

    public StencilUse Stencil;
    public byte StencilLevel;
}

/// <summary>What one canvas draws: a root canvas or one with its own sorting.</summary>
public sealed class CanvasDrawing
{
    public CanvasSpace Space;
    public Camera? Camera;
    public int Layer, SortingLayer, SortingOrder;
    public UIVertex[] Vertices = [];
    public int VertexCount;
    public int[] Indices = [];
    public int IndexCount;
    public CanvasBatch[] Batches = [];
    public int BatchCount;

    /// <summary>Rises when vertices or indices change.</summary>
    public int Version;
}

/// <summary>The canvases that are to be drawn.</summary>
public static class CanvasDrawings
{
    public static readonly List<CanvasDrawing> All = [];

    /// <summary>Brings the lists up to date: once a frame, and before a camera renders outside the frame's own drawing.</summary>
    [FramePart(Phase.Layout)]
    public static void Update()
    {
        if (UI.CanvasRebuild.IsRunning) return;
        Canvas.TellWillRender();
        Canvas.PlaceAll();
        UI.CanvasList.PrepareAll();
        UI.CanvasRebuild.Run();
        UI.CanvasList.UpdateAll();
    }
}
