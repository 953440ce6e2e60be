using System;
using System.IO;
using Microsoft.Win32.SafeHandles;

namespace Engine;

/// <summary>
/// The bytes of a file, or of an entry stored in an app package, read at any position from any thread.
/// Paths: a plain file, "PACKAGE!assets/x" or "jar:file://PACKAGE!/assets/x".
/// </summary>
public sealed partial class PackageFile : IDisposable
{
    readonly SafeFileHandle _handle;
    readonly long _start;

    PackageFile(SafeFileHandle handle, long start, long length)
    {
        _handle = handle;
        _start = start;
        Length = length;
    }

    public long Length { get; }

    internal DateTime LastWriteTime => File.GetLastWriteTimeUtc(_handle);

    /// <summary>Fills <paramref name="into"/> unless the file ends before. Returns the number of bytes read.</summary>
    public int Read(long position, Span<byte> into)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(position);
        into = into[..(int)Math.Clamp(Length - position, 0, into.Length)];
        int done = 0;
        while (done < into.Length)
        {
            int count = RandomAccess.Read(_handle, into[done..], _start + position + done);
            if (count == 0)
                break;
            done += count;
        }
        return done;
    }

    public void ReadExactly(long position, Span<byte> into)
    {
        if (Read(position, into) < into.Length)
            throw new EndOfStreamException($"{into.Length} bytes expected at {position}, the file has {Length}");
    }

    /// <summary>Reads into a new array. Checks the range before allocating, since the count may come from a damaged file.</summary>
    public byte[] ReadBytes(long position, long count)
    {
        if (position < 0 || count < 0 || count > Array.MaxLength || position > Length - count)
            throw new InvalidDataException($"expected {count} bytes at {position}, the file has {Length}");
        byte[] bytes = GC.AllocateUninitializedArray<byte>((int)count);
        ReadExactly(position, bytes);
        return bytes;
    }

    /// <summary>A stream over all bytes; closing it closes this file.</summary>
    public Stream AsStream() => new PackageStream(this);

    public void Dispose() => _handle.Dispose();
}
