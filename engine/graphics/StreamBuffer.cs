using System;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// Takes data that is used once. It is filled from front to back without waiting for draws that still read; only when it is
/// full does it begin anew in fresh memory.
/// </summary>
sealed unsafe class StreamBuffer(BufferTargetARB target, int size, int alignment)
{
    DeviceObject? _buffer;
    int _size = size, _at;

    public uint Name => _buffer!.Name;

    /// <summary>Where in the buffer the data now lies.</summary>
    public int Write<T>(ReadOnlySpan<T> data) where T : unmanaged
    {
        var bytes = MemoryMarshal.AsBytes(data);
        var gl = Device.GL;
        if (_buffer is not { IsAlive: true }) (_buffer, _at) = (new(DeviceObject.Kind.Buffer, gl.GenBuffer()), int.MaxValue);
        gl.BindBuffer(target, _buffer.Name);
        if (_at > _size - bytes.Length)
        {
            while (_size < bytes.Length) _size *= 2;
            gl.BufferData(target, (nuint)_size, null, BufferUsageARB.StreamDraw);
            _at = 0;
        }
        var place = gl.MapBufferRange(target, _at, (nuint)bytes.Length, MapBufferAccessMask.WriteBit | MapBufferAccessMask.InvalidateRangeBit | MapBufferAccessMask.UnsynchronizedBit);
        bytes.CopyTo(new(place, bytes.Length));
        gl.UnmapBuffer(target);
        var start = _at;
        _at += (bytes.Length + alignment - 1) / alignment * alignment;
        return start;
    }
}
