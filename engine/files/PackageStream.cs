/*
 * Turns sequential reads into positioned reads of a PackageFile, keeping the position here because
 * the file has none. The stream owns the file, so disposing it closes the handle.
 */
using System;
using System.IO;

namespace Engine;

/// <summary>A <see cref="PackageFile"/> for code that wants a stream.</summary>
sealed class PackageStream(PackageFile file) : Stream
{
    long _position;

    public override bool CanRead => true;

    public override bool CanSeek => true;

    public override bool CanWrite => false;

    public override long Length => file.Length;

    public override long Position
    {
        get => _position;
        // Goes through Seek, so that a negative position is refused here too.
        set => Seek(value, SeekOrigin.Begin);
    }

    public override int Read(Span<byte> buffer)
    {
        // Returns fewer bytes than asked near the end, and 0 at or past it.
        int count = file.Read(_position, buffer);
        _position += count;
        return count;
    }

    public override int Read(byte[] buffer, int offset, int count) => Read(buffer.AsSpan(offset, count));

    public override long Seek(long offset, SeekOrigin origin)
    {
        long target = offset + origin switch
        {
            SeekOrigin.Current => _position,
            SeekOrigin.End => Length,
            _ => 0,
        };
        // A position past the end is accepted: with 100 bytes, Seek(5, End) gives 105. A refused
        // seek leaves the position unchanged.
        return target >= 0 ? _position = target : throw new IOException($"Position {target} lies before the start");
    }

    public override void Flush()
    {
    }

    public override void SetLength(long value) => throw new NotSupportedException();

    public override void Write(byte[] buffer, int offset, int count) => throw new NotSupportedException();

    protected override void Dispose(bool disposing)
    {
        if (disposing)
            file.Dispose();
        base.Dispose(disposing);
    }
}
