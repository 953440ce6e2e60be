using System;
using System.Collections.Generic;
using System.IO;

namespace Engine;

/// <summary>
/// A movie as its file holds it: an AVI with JPEG pictures and plain samples. What it is called doesn't matter.
/// This file: what is in it. It can be read from several threads, each with a buffer of its own.
/// </summary>
sealed partial class Movie : IDisposable
{
    readonly PackageFile? _file;
    readonly byte[] _bytes;

    /// <summary>Throws <see cref="InvalidDataException"/> for what is no movie or a damaged one.</summary>
    public Movie(byte[] bytes)
    {
        _bytes = bytes;
        Read(bytes.Length);
    }

    /// <summary>Takes the file over and reads it piece by piece. Throws as the other one does.</summary>
    public Movie(PackageFile file)
    {
        (_file, _bytes) = (file, []);
        try { Read(file.Length); }
        catch
        {
            file.Dispose();
            throw;
        }
    }

    public int Width { get; private set; }
    public int Height { get; private set; }

    /// <summary>Those that bring something new, at least one.</summary>
    public List<MoviePicture> Pictures { get; } = [];

    /// <summary>Of all pictures together, in seconds.</summary>
    public double Length => TimeOf(_count);

    /// <summary>The format of the samples, as a wave file would tell it; null without sound.</summary>
    public SampleFormat? SoundFormat { get; private set; }

    /// <summary>Where the samples lie, in their order.</summary>
    public List<(long Position, int Length)> Sound { get; } = [];

    /// <summary>When a picture is due, in seconds.</summary>
    public double TimeOf(int number) => number * _pictureTime;

    /// <summary>Bytes in memory are given as they lie there, others are read into the buffer, which grows as needed.</summary>
    public ReadOnlySpan<byte> Bytes(long position, int count, ref byte[] buffer)
    {
        if (_file is null) return _bytes.AsSpan((int)position, count);
        if (buffer.Length < count) buffer = new byte[Math.Max(count, buffer.Length * 2)];
        _file.ReadExactly(position, buffer.AsSpan(0, count));
        return buffer.AsSpan(0, count);
    }

    public void Dispose() => _file?.Dispose();
}
