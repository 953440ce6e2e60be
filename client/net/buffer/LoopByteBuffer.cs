using System;
using System.Buffers.Binary;
using System.Threading;

namespace Veltra.Framework.Buffer;

/// <summary>
/// A ring of bytes that grows when it is full, for one thread that writes and one that reads. Numbers are big-endian.
/// </summary>
public sealed class LoopByteBuffer(int capacity) : IByteBufferReader, IByteBufferWriter
{
    // Taken by the reader, and by the writer while it replaces the array. An ordinary write needs no lock: the reader sees the
    // bytes only after the write position has moved past them.
    readonly Lock _bufferLock = new();

    // One byte stays free, or a full ring would look like an empty one.
    byte[] _buffer = new byte[Math.Max(capacity, 4)];
    volatile int _readPos, _writePos;

    public int Count
    {
        get { lock (_bufferLock) return Waiting; }
    }

    public int Capacity => _buffer.Length;

    /// <summary>The bytes that can be written before the ring has to grow.</summary>
    public int AviliableSize
    {
        get { lock (_bufferLock) return _buffer.Length - 1 - Waiting; }
    }

    public int CurrentReadPos => _readPos;

    public int CurrentWritePos => _writePos;

    int Waiting
    {
        get
        {
            int count = _writePos - _readPos;
            return count < 0 ? count + _buffer.Length : count;
        }
    }

    /// <summary>Discards the unread bytes. No other thread may be reading or writing.</summary>
    public void Reset() => _readPos = _writePos = 0;

    public void ReadBytes(byte[] destination, int byteCount) => ReadBytes(destination, 0, byteCount);

    public void ReadBytes(byte[] destination, int destinationIndex, int byteCount)
    {
        if (byteCount > 0 && !TryRead(destination.AsSpan(destinationIndex, byteCount)))
            throw new InvalidOperationException($"SeekReadBytes has not enough bytes {byteCount}");
    }

    public int ReadInt()
    {
        Span<byte> bytes = stackalloc byte[4];
        return TryRead(bytes) ? BinaryPrimitives.ReadInt32BigEndian(bytes) : throw new BufferOutOfRangeException();
    }

    public short ReadShort()
    {
        Span<byte> bytes = stackalloc byte[2];
        return TryRead(bytes) ? BinaryPrimitives.ReadInt16BigEndian(bytes) : throw new BufferOutOfRangeException();
    }

    public byte ReadByte()
    {
        byte value = 0;
        return TryRead(new(ref value)) ? value : throw new BufferOutOfRangeException();
    }

    /// <summary>Advances the read position; doesn't check how many bytes are there.</summary>
    public void SeekRead(int count)
    {
        lock (_bufferLock) _readPos = After(_readPos, count);
    }

    public void WriteShort(short value)
    {
        Span<byte> bytes = stackalloc byte[2];
        BinaryPrimitives.WriteInt16BigEndian(bytes, value);
        WriteBytes(bytes);
    }

    public void WriteInt(int value)
    {
        Span<byte> bytes = stackalloc byte[4];
        BinaryPrimitives.WriteInt32BigEndian(bytes, value);
        WriteBytes(bytes);
    }

    public void WriteByte(byte value) => WriteBytes(new ReadOnlySpan<byte>(ref value));

    public void WriteBytes(byte[] source, int count) => WriteBytes(source.AsSpan(0, count));

    public void WriteBytes(byte[] source, int sourceIndex, int count) => WriteBytes(source.AsSpan(sourceIndex, count));

    public unsafe void WriteBytes(byte* source, int count) => WriteBytes(new ReadOnlySpan<byte>(source, count));

    public void WriteBytes(ReadOnlySpan<byte> source)
    {
        if (_buffer.Length - 1 - Waiting < source.Length) EnsureCapacity(source.Length);
        int head = Math.Min(source.Length, _buffer.Length - _writePos);
        source[..head].CopyTo(_buffer.AsSpan(_writePos));
        source[head..].CopyTo(_buffer);
        SeekWrite(source.Length);
    }

    /// <summary>Advances the write position; doesn't check the free space.</summary>
    public void SeekWrite(int count) => _writePos = After(_writePos, count);

    /// <summary>Grows by at least <paramref name="min"/> bytes and to no less than double.</summary>
    public void EnsureCapacity(int min)
    {
        lock (_bufferLock)
        {
            var larger = new byte[checked(Math.Max(_buffer.Length + min + 1, 2 * _buffer.Length))];
            if (_readPos <= _writePos)
            {
                _buffer.AsSpan(_readPos, _writePos - _readPos).CopyTo(larger.AsSpan(_readPos));
            }
            else
            {
                int head = _buffer.Length - _readPos;
                _buffer.AsSpan(_readPos).CopyTo(larger);
                _buffer.AsSpan(0, _writePos).CopyTo(larger.AsSpan(head));
                _readPos = 0;
                _writePos += head;
            }
            _buffer = larger;
        }
    }

    bool TryRead(Span<byte> destination)
    {
        lock (_bufferLock)
        {
            if (Waiting < destination.Length) return false;
            int head = Math.Min(destination.Length, _buffer.Length - _readPos);
            _buffer.AsSpan(_readPos, head).CopyTo(destination);
            _buffer.AsSpan(0, destination.Length - head).CopyTo(destination[head..]);
            _readPos = After(_readPos, destination.Length);
            return true;
        }
    }

    int After(int position, int count) => (int)((uint)(position + count) % (uint)_buffer.Length);
}
