using System;
using System.IO;

namespace Engine;

/// <summary>A picture in a bundle: three bytes of sampler settings, then the unchanged PNG or JPEG file.</summary>
public static class PackedPicture
{
    const int Header = 3;

    public static byte[] Write(ReadOnlySpan<byte> file, TextureWrap wrap, TextureFilter filter, bool mipMaps) =>
        [(byte)wrap, (byte)filter, mipMaps ? (byte)1 : (byte)0, .. file];

    /// <summary>Throws <see cref="InvalidDataException"/> for a file that is no picture or too large.</summary>
    public static (int Width, int Height) SizeOf(ReadOnlySpan<byte> file)
    {
        if (Picture.Decode(file, out var width, out var height, out var fault) is null) throw new InvalidDataException(fault);
        return (width, height);
    }

    /// <summary>Reads all but the pixels.</summary>
    internal static void Read(ReadOnlySpan<byte> bytes, Texture2D texture)
    {
        Check(bytes);
        if (!Picture.Measure(bytes[Header..], out var width, out var height, out var fault)) throw new InvalidDataException(fault);
        texture.Reset(width, height, TextureFormat.RGBA32, null, bytes[2] != 0);
        texture.Wrap = (TextureWrap)bytes[0];
        texture.Filter = (TextureFilter)bytes[1];
    }

    /// <summary>Only the pixels, as <see cref="TextureFormat.RGBA32"/>.</summary>
    internal static byte[] Decode(ReadOnlySpan<byte> bytes)
    {
        Check(bytes);
        return Picture.Decode(bytes[Header..], out _, out _, out var fault) ?? throw new InvalidDataException(fault);
    }

    static void Check(ReadOnlySpan<byte> bytes)
    {
        if (bytes.Length < Header) throw new InvalidDataException($"expected a picture, found {bytes.Length} bytes");
    }
}
