using System;
using Engine.Rendering;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// Collects quads that are drawn once, such as sprites and particles. Whoever draws the same material one after another adds
/// to the same batch, which then is a single draw.
/// </summary>
static unsafe class StreamedQuads
{
    static UIVertex[] s_vertices = new UIVertex[1024];
    static int s_count;

    static readonly StreamBuffer s_buffer = new(BufferTargetARB.ArrayBuffer, 1 << 20, sizeof(UIVertex));
    static DeviceObject? s_array, s_indices;
    static int s_quads;

    /// <summary>Quads that were added since the last draw.</summary>
    public static int Count => s_count / 4;

    /// <summary>Room for the corners of so many more quads, each lower left, upper left, upper right, lower right. Valid until the next call.</summary>
    public static Span<UIVertex> Add(int quads)
    {
        var needed = s_count + quads * 4;
        if (needed > s_vertices.Length) Array.Resize(ref s_vertices, Math.Max(needed, s_vertices.Length * 2));
        var room = s_vertices.AsSpan(s_count, quads * 4);
        s_count = needed;
        return room;
    }

    /// <summary>Draws what was added with all passes of a material.</summary>
    public static void Draw(Material? material, PropertyBlock? block, in ObjectValues o)
    {
        var count = s_count;
        s_count = 0;
        if (count == 0 || !Device.IsOpen) return;
        var passes = material ? material.Shader.Passes : Shader.Error.Passes;
        Prepare(count / 4);
        var first = s_buffer.Write<UIVertex>(s_vertices.AsSpan(0, count)) / sizeof(UIVertex);
        foreach (var pass in passes)
            if (Device.Use(material, pass, block, DrawKind.Mesh, o))
                Device.GL.DrawElementsBaseVertex(PrimitiveType.Triangles, (uint)(count / 4 * 6), DrawElementsType.UnsignedInt, null, first);
    }

    static void Prepare(int quads)
    {
        if (s_array is not { IsAlive: true })
        {
            s_array = new(DeviceObject.Kind.VertexArray, Device.GL.GenVertexArray());
            s_indices = new(DeviceObject.Kind.Buffer, Device.GL.GenBuffer());
            s_quads = 0;
            Device.BindVertexArray(s_array.Name);
            // Makes the buffer, whose layout the array then remembers.
            s_buffer.Write<UIVertex>(s_vertices.AsSpan(0, 4));
            VertexLayout.SetUI();
        }
        Device.BindVertexArray(s_array.Name);
        if (quads > s_quads) MakeIndices(s_quads = Math.Max(quads, Math.Max(s_quads * 2, 256)));
    }

    static void MakeIndices(int quads)
    {
        var indices = new int[quads * 6];
        ReadOnlySpan<int> corners = [0, 1, 2, 0, 2, 3];
        for (var i = 0; i < indices.Length; i++) indices[i] = i / 6 * 4 + corners[i % 6];
        Device.GL.BindBuffer(BufferTargetARB.ElementArrayBuffer, s_indices!.Name);
        Device.GL.BufferData<int>(BufferTargetARB.ElementArrayBuffer, indices, BufferUsageARB.StaticDraw);
    }
}
