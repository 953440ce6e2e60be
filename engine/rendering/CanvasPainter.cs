/*
 * Paints canvases through OpenGL, from a device copy of each canvas's vertices and indices.
 * Overlays are sorted and painted onto the screen picture without a depth test, while canvases in
 * the scene reach Draw through a camera's draw list, with one. Either way, Draw first lets Update
 * refresh the copy if the canvas's Version has moved on, then issues one indexed draw for each
 * batch and shader pass. CanvasDrawings.Update has to run earlier in the frame, or the batches are
 * out of date.
 */
using System;
using System.Collections.Generic;
using System.Runtime.CompilerServices;
using Engine.Rendering;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Draws the canvases' batches. Their vertices stay on the device and are uploaded again only after a change.</summary>
static unsafe class CanvasPainter
{
    /// <summary>
    /// The device side of one canvas. The three objects are made together, so the array's state
    /// stands for all of them.
    /// </summary>
    sealed class Copy
    {
        public DeviceObject? Array, Vertices, Indices;
        /// <summary>
        /// The canvas version that was uploaded last.
        /// </summary>
        public int Version;
        public readonly PropertyBlock Values = new();
    }

    static readonly PropertyId s_mainTexture = "_MainTex", s_clip = "_ClipRect";
    /// <summary>
    /// Keys are held weakly, so a copy doesn't keep its canvas alive.
    /// </summary>
    static readonly ConditionalWeakTable<CanvasDrawing, Copy> s_copies = [];
    /// <summary>
    /// Filled by Sort and emptied once drawn; kept as a field to reuse its storage.
    /// </summary>
    static readonly List<CanvasDrawing> s_overlays = [];

    static CanvasPainter() => Game.Ended += CanvasDrawings.All.Clear;

    /// <summary>Whether a camera shows a canvas that stands in the scene.</summary>
    public static bool Shows(CanvasDrawing canvas, Camera camera) =>
        canvas.Space != CanvasSpace.Overlay && canvas is { BatchCount: > 0, VertexCount: > 0 } && camera.CullingMask.Contains(canvas.Layer)
        && (canvas.Space == CanvasSpace.World || ReferenceEquals(canvas.Camera, camera));

    /// <summary>Draws the overlay canvases: one pixel for each unit, the lower left corner at 0, 0.</summary>
    [FramePart(Phase.Overlay)]
    static void DrawOverlays()
    {
        if (!Device.IsOpen) return;
        Sort();
        if (s_overlays.Count == 0) return;
        var before = Device.Context;
        Device.SetTarget(ScreenPicture.Texture);
        ref var values = ref Device.Values;
        var projection = Matrix4x4.Orthographic(0, Screen.Width, 0, Screen.Height, -1, 1);
        // Flattens z, so that nothing is clipped by the near or far plane.
        projection.m22 = 0;
        // The vertices are already in screen units, so the projection alone serves as
        // view-projection.
        values.View = Matrix4x4.Identity;
        values.Projection = projection;
        values.ViewProjection = projection;
        foreach (var canvas in s_overlays) Draw(canvas, DepthUse.None);
        s_overlays.Clear();
        Device.Restore(before);
    }

    /// <summary>Lists the overlays by sorting layer and order. The sort is stable.</summary>
    static void Sort()
    {
        foreach (var canvas in CanvasDrawings.All)
        {
            if (canvas.Space != CanvasSpace.Overlay || canvas.BatchCount == 0) continue;
            // Walks back only past canvases that are strictly above. With orders 0, 5, 5 in the
            // list, a new 0 passes both fives and lands at index 1, behind the older 0.
            var place = s_overlays.Count;
            while (place > 0 && IsAbove(s_overlays[place - 1], canvas)) place--;
            s_overlays.Insert(place, canvas);
        }

        static bool IsAbove(CanvasDrawing a, CanvasDrawing b) =>
            a.SortingLayer != b.SortingLayer ? a.SortingLayer > b.SortingLayer : a.SortingOrder > b.SortingOrder;
    }

    public static void Draw(CanvasDrawing canvas, DepthUse depth)
    {
        var copy = s_copies.GetOrCreateValue(canvas);
        Update(copy, canvas);
        foreach (ref readonly var batch in canvas.Batches.AsSpan(0, canvas.BatchCount))
        {
            var o = new ObjectValues { Stencil = new(batch.Stencil, batch.StencilLevel), Depth = depth };
            // All batches of the canvas share this block; without clearing, one batch's texture or
            // clip rectangle would leak into the next.
            copy.Values.Clear();
            // White stands for a graphic without a texture, and must not override its material's texture.
            var usesMaterialTexture = batch.Texture == Texture2D.White && batch.Material && batch.Material.MainTexture;
            if (!usesMaterialTexture) copy.Values.SetTexture(s_mainTexture, batch.Texture);
            if (batch.Clipped) copy.Values.SetVector(s_clip, batch.Clip);
            foreach (var pass in Shader.PassesOf(batch.Material))
            {
                if (!Device.Use(batch.Material, pass, copy.Values, DrawKind.Mesh, o)) continue;
                Device.BindVertexArray(copy.Array!.Name);
                // With an element buffer bound, OpenGL takes this pointer as a byte offset into
                // it: first index 6 gives 24.
                var offset = (void*)(batch.FirstIndex * sizeof(int));
                Device.GL.DrawElements(PrimitiveType.Triangles, (uint)batch.IndexCount, DrawElementsType.UnsignedInt, offset);
            }
        }
    }

    static void Update(Copy copy, CanvasDrawing canvas)
    {
        var gl = Device.GL;
        // False on first use and when the device object is no longer alive; then everything is
        // made and uploaded anew, whatever the version.
        var made = copy.Array is { IsAlive: true };
        if (made && copy.Version == canvas.Version) return;
        if (!made)
        {
            copy.Array = new(DeviceObject.Kind.VertexArray, gl.GenVertexArray());
            copy.Vertices = new(DeviceObject.Kind.Buffer, gl.GenBuffer());
            copy.Indices = new(DeviceObject.Kind.Buffer, gl.GenBuffer());
        }
        copy.Version = canvas.Version;
        Device.BindVertexArray(copy.Array!.Name);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, copy.Vertices!.Name);
        // The arrays may be longer than what is in use, so only the counted part is sent.
        gl.BufferData<UIVertex>(BufferTargetARB.ArrayBuffer, canvas.Vertices.AsSpan(0, canvas.VertexCount), BufferUsageARB.DynamicDraw);
        // The vertex array remembers the layout together with the buffer bound at that moment, so
        // this is needed once per array and only after the vertex buffer is bound.
        if (!made) VertexLayout.SetUI();
        // This binding is stored in the bound vertex array, which is why Draw binds nothing but
        // the array.
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, copy.Indices!.Name);
        gl.BufferData<int>(BufferTargetARB.ElementArrayBuffer, canvas.Indices.AsSpan(0, canvas.IndexCount), BufferUsageARB.DynamicDraw);
    }
}
