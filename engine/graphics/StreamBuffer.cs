using System;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// A device buffer for data that is used once. It is filled from front to back without waiting for earlier draws; when it is full, it
/// gets fresh memory and starts again.
/// </summary>
sealed unsafe class StreamBuffer(BufferTargetARB target, int size, int alignment)
{
    DeviceObject? _buffer;
    int _size = size, _at;

    public uint Name => _buffer!.Name;

    /// <summary>Appends the data and returns its offset in bytes.</summary>
    public int Write<T>(ReadOnlySpan<T> data) where T : unmanaged
    {
        var bytes = MemoryMarshal.AsBytes(data);
        var gl = Device.GL;
        if (_buffer is not { IsAlive: true })
        {
            _buffer = new(DeviceObject.Kind.Buffer, gl.GenBuffer());
            _at = int.MaxValue;
        }
        gl.BindBuffer(target, _buffer.Name);
        if (_at > _size - bytes.Length)
        {
            while (_size < bytes.Length) _size *= 2;
            gl.BufferData(target, (nuint)_size, null, BufferUsageARB.StreamDraw);
            _at = 0;
        }
        const MapBufferAccessMask access =
            MapBufferAccessMask.WriteBit | MapBufferAccessMask.InvalidateRangeBit | MapBufferAccessMask.UnsynchronizedBit;
        var place = gl.MapBufferRange(target, _at, (nuint)bytes.Length, access);
        bytes.CopyTo(new(place, bytes.Length));
        gl.UnmapBuffer(target);
        var start = _at;
        _at += (bytes.Length + alignment - 1) / alignment * alignment;
        return start;
    }
}
