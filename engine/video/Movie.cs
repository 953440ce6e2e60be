using System;
using System.Collections.Generic;
using System.IO;

namespace Engine;

/// <summary>
/// A parsed AVI file with JPEG pictures and uncompressed sound, whatever its extension. Several threads can read it at once, each
/// with a buffer of its own.
/// </summary>
sealed partial class Movie : IDisposable
{
    readonly PackageFile? _file;
    readonly byte[] _bytes;

    /// <summary>Throws <see cref="InvalidDataException"/> when the bytes aren't a movie, or a damaged one.</summary>
    public Movie(byte[] bytes)
    {
        _bytes = bytes;
        Read(bytes.Length);
    }

    /// <summary>Takes ownership of the file and streams from it. Throws like the other constructor.</summary>
    public Movie(PackageFile file)
    {
        _file = file;
        _bytes = [];
        try { Read(file.Length); }
        catch
        {
            file.Dispose();
            throw;
        }
    }

    public int Width { get; private set; }
    public int Height { get; private set; }

    /// <summary>The pictures that have data, at least one. Repeats of the picture before aren't listed.</summary>
    public List<MoviePicture> Pictures { get; } = [];

    /// <summary>In seconds, repeated pictures included.</summary>
    public double Length => TimeOf(_count);

    /// <summary>Null for a movie without sound.</summary>
    public SampleFormat? SoundFormat { get; private set; }

    /// <summary>The sound chunks in the file, in playing order.</summary>
    public List<(long Position, int Length)> Sound { get; } = [];

    /// <summary>When a picture is due, in seconds.</summary>
    public double TimeOf(int number) => number * _pictureTime;

    /// <summary>A slice of a movie in memory; a streamed one is read into the buffer, which grows as needed.</summary>
    public ReadOnlySpan<byte> Bytes(long position, int count, ref byte[] buffer)
    {
        if (_file is null) return _bytes.AsSpan((int)position, count);
        if (buffer.Length < count) buffer = new byte[Math.Max(count, buffer.Length * 2)];
        _file.ReadExactly(position, buffer.AsSpan(0, count));
        return buffer.AsSpan(0, count);
    }

    public void Dispose() => _file?.Dispose();
}
