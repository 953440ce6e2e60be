using System;
using System.IO;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A movie asset from a bundle. It stays encoded in memory.</summary>
public sealed class VideoClip : EngineObject, IPackedAsset
{
    Movie? _movie;

    public int Width => Movie.Width;
    public int Height => Movie.Height;

    /// <summary>In seconds.</summary>
    public float Length => (float)Movie.Length;

    internal Movie Movie { get { RequireAlive(); return _movie!; } }

    /// <summary>Throws <see cref="InvalidDataException"/>, with the reason, for a file that can't be played.</summary>
    public static void Check(byte[] file) => _ = new MoviePictures(new Movie(file));

    void IPackedAsset.Decode(ReadOnlyMemory<byte> bytes)
    {
        var isWholeArray = MemoryMarshal.TryGetArray(bytes, out var segment) && segment.Count == segment.Array!.Length;
        _movie = new(isWholeArray ? segment.Array! : bytes.ToArray());
    }

    void IPackedAsset.Load(in AssetData data) { }

    /// <summary>A player that is playing the clip keeps the movie and plays on.</summary>
    internal override void Release() => _movie = null;
}
