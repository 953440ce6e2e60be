using System;
using Engine.Rendering;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// Draws quads that are rebuilt each frame, such as sprites, lines and particles. They are batched until something else is drawn or
/// the view changes: consecutive quads with the same material, texture and settings become a single draw call.
/// </summary>
static unsafe class StreamedQuads
{
    static readonly PropertyId s_mainTexture = "_MainTex";
    static readonly PropertyBlock s_values = new();
    static readonly StreamBuffer s_buffer = new(BufferTargetARB.ArrayBuffer, 1 << 20, sizeof(UIVertex));

    static UIVertex[] s_vertices = new UIVertex[1024];
    static int s_count;
    static Material? s_material;
    static Texture? s_texture;
    static PropertyBlock? s_block;
    static ObjectValues s_object = new();

    static DeviceObject? s_array, s_indices;
    static int s_quads;

    static StreamedQuads() => Game.Ended += static () =>
    {
        s_count = 0;
        s_material = null;
        s_texture = null;
        s_block = null;
        s_object = new();
    };

    /// <summary>Sets the material and values for the quads that are added next.</summary>
    /// <param name="texture">Replaces the material's main texture, unless it is null.</param>
    public static void Use(Material? material, Texture? texture, PropertyBlock? block, in ObjectValues o)
    {
        if (block is { IsEmpty: true }) block = null;
        var sameLook = ReferenceEquals(s_material, material) && ReferenceEquals(s_texture, texture) && s_object.LooksLike(o);
        if (sameLook && block is null && s_block is null) return;
        Flush();
        s_material = material;
        s_texture = texture;
        s_block = block;
        s_object = o;
    }

    /// <summary>
    /// Returns room for four vertices a quad, in world space: lower left, upper left, upper right, lower right. Fill it before the next
    /// call.
    /// </summary>
    public static Span<UIVertex> Add(int quads)
    {
        var needed = s_count + quads * 4;
        if (needed > s_vertices.Length) Array.Resize(ref s_vertices, Math.Max(needed, s_vertices.Length * 2));
        var room = s_vertices.AsSpan(s_count, quads * 4);
        s_count = needed;
        return room;
    }

    /// <summary>
    /// Fills the vertices of one quad. <paramref name="from"/> and <paramref name="to"/> are the texture coordinates of its lower left
    /// and upper right corner.
    /// </summary>
    public static void Fill(
        Span<UIVertex> corners, Vector3 lowerLeft, Vector3 upperLeft, Vector3 upperRight, Vector3 lowerRight,
        Vector2 from, Vector2 to, Color32 color)
    {
        corners[0] = new() { Position = lowerLeft, Color = color, UV = from };
        corners[1] = new() { Position = upperLeft, Color = color, UV = new(from.x, to.y) };
        corners[2] = new() { Position = upperRight, Color = color, UV = to };
        corners[3] = new() { Position = lowerRight, Color = color, UV = new(to.x, from.y) };
    }

    /// <summary>Draws the pending quads. <see cref="Device"/> calls it before any change of state that would affect them.</summary>
    public static void Flush()
    {
        if (s_count == 0) return;
        var count = s_count;
        s_count = 0;
        if (!Device.IsOpen) return;
        Prepare(count / 4);
        var first = s_buffer.Write<UIVertex>(s_vertices.AsSpan(0, count)) / sizeof(UIVertex);
        var values = s_block;
        if (s_texture)
        {
            if (s_block is null) s_values.Clear();
            else s_values.CopyFrom(s_block);
            s_values.SetTexture(s_mainTexture, s_texture);
            values = s_values;
        }
        foreach (var pass in Shader.PassesOf(s_material))
        {
            if (!Device.Use(s_material, pass, values, DrawKind.Mesh, s_object)) continue;
            Device.BindVertexArray(s_array!.Name);
            Device.GL.DrawElementsBaseVertex(PrimitiveType.Triangles, (uint)(count / 4 * 6), DrawElementsType.UnsignedInt, null, first);
        }
    }

    static void Prepare(int quads)
    {
        if (s_array is not { IsAlive: true })
        {
            s_array = new(DeviceObject.Kind.VertexArray, Device.GL.GenVertexArray());
            s_indices = new(DeviceObject.Kind.Buffer, Device.GL.GenBuffer());
            s_quads = 0;
            Device.BindVertexArray(s_array.Name);
            // The first write creates and binds the buffer, whose layout the vertex array then records.
            s_buffer.Write<UIVertex>(s_vertices.AsSpan(0, 4));
            VertexLayout.SetUI();
        }
        if (quads <= s_quads) return;
        s_quads = Math.Max(quads, Math.Max(s_quads * 2, 256));
        MakeIndices(s_quads);
    }

    static void MakeIndices(int quads)
    {
        var indices = new int[quads * 6];
        ReadOnlySpan<int> corners = [0, 1, 2, 0, 2, 3];
        for (var i = 0; i < indices.Length; i++) indices[i] = i / 6 * 4 + corners[i % 6];
        Device.BindVertexArray(s_array!.Name);
        Device.GL.BindBuffer(BufferTargetARB.ElementArrayBuffer, s_indices!.Name);
        Device.GL.BufferData<int>(BufferTargetARB.ElementArrayBuffer, indices, BufferUsageARB.StaticDraw);
    }
}
