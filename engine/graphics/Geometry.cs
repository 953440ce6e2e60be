using System;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Vertices and triangles that stay on the device. Each vertex attribute has its own buffer and can be replaced alone.</summary>
sealed unsafe class Geometry
{
    readonly DeviceObject?[] _parts = new DeviceObject?[Enum.GetValues<VertexPart>().Length];
    DeviceObject? _array, _indices;

    /// <summary>False at first and after the window was closed: everything must be set then.</summary>
    public bool IsAlive => _array is { IsAlive: true };

    /// <summary>Uploads one vertex attribute; an empty span disables it.</summary>
    public void Set<T>(VertexPart part, ReadOnlySpan<T> values) where T : unmanaged
    {
        Bind();
        ref var buffer = ref _parts[(int)part];
        if (values.IsEmpty)
        {
            Device.GL.DisableVertexAttribArray((uint)part);
            return;
        }
        Fill(BufferTargetARB.ArrayBuffer, ref buffer, values);
        VertexLayout.Set<T>((uint)part, sizeof(T), 0);
    }

    public void SetIndices(ReadOnlySpan<int> indices)
    {
        Bind();
        Fill(BufferTargetARB.ElementArrayBuffer, ref _indices, indices);
    }

    public void Draw(int firstIndex, int count)
    {
        Bind();
        Device.GL.DrawElements(PrimitiveType.Triangles, (uint)count, DrawElementsType.UnsignedInt, (void*)(firstIndex * sizeof(int)));
    }

    public void Free()
    {
        _array?.Free();
        _indices?.Free();
        foreach (var part in _parts) part?.Free();
        Array.Clear(_parts);
        _array = _indices = null;
    }

    void Bind()
    {
        if (!IsAlive)
        {
            Array.Clear(_parts);
            _array = new(DeviceObject.Kind.VertexArray, Device.GL.GenVertexArray());
            _indices = null;
        }
        Device.BindVertexArray(_array!.Name);
    }

    static void Fill<T>(BufferTargetARB target, ref DeviceObject? buffer, ReadOnlySpan<T> values) where T : unmanaged
    {
        var gl = Device.GL;
        buffer ??= new(DeviceObject.Kind.Buffer, gl.GenBuffer());
        gl.BindBuffer(target, buffer.Name);
        gl.BufferData(target, MemoryMarshal.AsBytes(values), BufferUsageARB.StaticDraw);
    }
}
