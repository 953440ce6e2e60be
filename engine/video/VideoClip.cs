using System;
using System.IO;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A movie that came in a bundle. It is held in memory as its file has it.</summary>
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

    void IPackedAsset.Decode(ReadOnlyMemory<byte> bytes) =>
        _movie = new(MemoryMarshal.TryGetArray(bytes, out var own) && own.Count == own.Array!.Length ? own.Array : bytes.ToArray());

    void IPackedAsset.Load(in AssetData data) { }

    /// <summary>Whoever plays it right now goes on.</summary>
    internal override void Release() => _movie = null;
}
