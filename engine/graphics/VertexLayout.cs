/*
 * Describes vertices to OpenGL: Set derives an attribute's component count and type from the C#
 * type, and SetUI calls it for position, colour and UV, packed in that order. The vertex buffer
 * must already be bound.
 */
using System;
using Engine.Rendering;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Tells the device how a vertex attribute is laid out in the bound buffer.</summary>
static unsafe class VertexLayout
{
    /// <summary>For a buffer of <see cref="UIVertex"/>.</summary>
    public static void SetUI()
    {
        Set<Vector3>((uint)VertexPart.Position, sizeof(UIVertex), 0);
        Set<Color32>((uint)VertexPart.Color, sizeof(UIVertex), sizeof(Vector3));
        Set<Vector2>((uint)VertexPart.UV, sizeof(UIVertex), sizeof(Vector3) + sizeof(Color32));
    }

    public static void Set<T>(uint part, int stride, int offset) where T : unmanaged
    {
        var bytes = typeof(T) == typeof(Color32);
        if (!bytes && typeof(T) != typeof(Vector2) && typeof(T) != typeof(Vector3) && typeof(T) != typeof(Vector4))
            throw new NotSupportedException($"Vertices are not made of {typeof(T)}");
        var gl = Device.GL;
        gl.EnableVertexAttribArray(part);
        // A Vector3 is 12 / 4 = 3 floats. Colours are four bytes and normalized, so 255 reaches
        // the shader as 1.
        var count = bytes ? 4 : sizeof(T) / sizeof(float);
        var type = bytes ? VertexAttribPointerType.UnsignedByte : VertexAttribPointerType.Float;
        gl.VertexAttribPointer(part, count, type, bytes, (uint)stride, (void*)offset);
    }
}
