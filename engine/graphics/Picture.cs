using System;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Decodes and encodes picture files. Files begin with their top row and textures with the lowest, so the rows are flipped.
/// </summary>
static class Picture
{
    /// <summary>Larger pictures are refused before any memory is allocated.</summary>
    public const int LargestSide = 16384, MostPixels = 1 << 26;

    /// <summary>
    /// Returns RGBA bytes, not premultiplied. Null, with the reason in <paramref name="fault"/>, for a file that is no picture.
    /// </summary>
    public static byte[]? Decode(ReadOnlySpan<byte> file, out int width, out int height, out string? fault)
    {
        using var codec = Open(file, out width, out height, out fault);
        if (codec is null) return null;
        var pixels = new byte[width * height * 4];
        var result = Read(codec, pixels);
        if (result != SKCodecResult.Success)
        {
            fault = $"damaged picture: {result}";
            return null;
        }
        Turn(pixels, width * 4);
        return pixels;
    }

    /// <summary>The size, for which only the file's head is read. False, with the reason in <paramref name="fault"/>, for no picture.</summary>
    public static bool Measure(ReadOnlySpan<byte> file, out int width, out int height, out string? fault)
    {
        using var codec = Open(file, out width, out height, out fault);
        return codec is not null;
    }

    public static bool Fits(int width, int height) =>
        width is > 0 and <= LargestSide && height is > 0 and <= LargestSide && (long)width * height <= MostPixels;

    public static unsafe byte[] Encode(ReadOnlySpan<byte> pixels, int width, int height)
    {
        var turned = pixels.ToArray();
        Turn(turned, width * 4);
        fixed (byte* first = turned)
        {
            using var map = new SKPixmap(Layout(width, height), (nint)first);
            using var file = map.Encode(SKPngEncoderOptions.Default);
            return file?.ToArray() ?? throw new InvalidOperationException($"{width} x {height} pixels can't be written as a picture");
        }
    }

    static SKCodec? Open(ReadOnlySpan<byte> file, out int width, out int height, out string? fault)
    {
        width = height = 0;
        fault = null;
        using var data = SKData.CreateCopy(file);
        var codec = SKCodec.Create(new SKMemoryStream(data), out var found);
        if (codec is null)
        {
            fault = file.IsEmpty ? "the file is empty" : $"no picture: {found}";
            return null;
        }
        (width, height) = (codec.Info.Width, codec.Info.Height);
        if (Fits(width, height)) return codec;
        codec.Dispose();
        fault = $"expected at most {LargestSide} pixels a side and {MostPixels} in all, found {width} x {height}";
        return null;
    }

    static unsafe SKCodecResult Read(SKCodec codec, byte[] pixels)
    {
        fixed (byte* first = pixels) return codec.GetPixels(Layout(codec.Info.Width, codec.Info.Height), (nint)first);
    }

    static SKImageInfo Layout(int width, int height) => new(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul);

    static void Turn(Span<byte> pixels, int row)
    {
        Span<byte> kept = new byte[row];
        for (int low = 0, high = pixels.Length - row; low < high; low += row, high -= row)
        {
            pixels.Slice(low, row).CopyTo(kept);
            pixels.Slice(high, row).CopyTo(pixels[low..]);
            kept.CopyTo(pixels[high..]);
        }
    }
}
