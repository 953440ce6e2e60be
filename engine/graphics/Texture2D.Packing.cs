using System;
using System.Linq;
using System.Runtime.InteropServices;

namespace Engine;

public sealed partial class Texture2D
{
    /// <summary>
    /// Packs textures into this one as an atlas, with padding pixels between them, and returns their rectangles from 0 to 1. The atlas
    /// grows up to the largest side; if that isn't enough, all textures are halved until they fit, and it throws when even one pixel
    /// each doesn't. A null texture gets a white pixel.
    /// </summary>
    public Rect[] Pack(Texture2D?[] textures, int padding = 0, int largest = 2048)
    {
        RequireAlive();
        if (padding is < 0 or > Picture.LargestSide || largest is < 1 or > Picture.LargestSide)
            throw new ArgumentException($"Textures can't be packed {padding} apart into {largest} x {largest} pixels");
        var sources = Array.ConvertAll(textures, static t => t ? t : White);
        int width = Math.Clamp(Width, 1, largest), height = Math.Clamp(Height, 1, largest), halvings = 0;
        var places = new (int X, int Y)[sources.Length];
        while (!Place(sources, places, width, height, padding, halvings))
        {
            if (width >= largest && height >= largest)
            {
                if (Array.TrueForAll(sources, s => Shrunk(s, halvings) == (1, 1)))
                    throw new ArgumentException($"{sources.Length} textures don't fit into {largest} x {largest} pixels, {padding} apart");
                halvings++;
            }
            else if (width <= height) width = Math.Min(width * 2, largest);
            else height = Math.Min(height * 2, largest);
        }
        Reset(width, height, TextureFormat.RGBA32, new byte[width * height * 4]);
        return [.. sources.Select((source, i) =>
        {
            var size = Shrunk(source, halvings);
            Copy(source, places[i].X, places[i].Y, size.Width, size.Height, halvings);
            var (x, y) = places[i];
            return new Rect((float)x / width, (float)y / height, (float)size.Width / width, (float)size.Height / height);
        })];
    }

    /// <summary>Lays the textures out in rows, the tallest first. False when they don't fit.</summary>
    static bool Place(Texture2D[] sources, (int X, int Y)[] places, int width, int height, int padding, int halvings)
    {
        int x = 0, y = 0, row = 0;
        foreach (var i in Enumerable.Range(0, sources.Length).OrderByDescending(i => sources[i].Height))
        {
            var size = Shrunk(sources[i], halvings);
            if (x + size.Width > width)
            {
                x = 0;
                y += row + padding;
                row = 0;
            }
            if (size.Width > width || y + size.Height > height) return false;
            places[i] = (x, y);
            x += size.Width + padding;
            row = Math.Max(row, size.Height);
        }
        return true;
    }

    static (int Width, int Height) Shrunk(Texture2D source, int halvings) =>
        (Math.Max(source.Width >> halvings, 1), Math.Max(source.Height >> halvings, 1));

    void Copy(Texture2D source, int x, int y, int width, int height, int halvings)
    {
        var from = source.GetPixels();
        var to = MemoryMarshal.Cast<byte, Color32>(Bytes);
        for (var row = 0; row < height; row++)
            for (var column = 0; column < width; column++)
                to[(y + row) * Width + x + column] = Average(from, source, column << halvings, row << halvings, 1 << halvings);
    }

    static Color32 Average(Color32[] pixels, Texture2D source, int left, int bottom, int side)
    {
        if (side == 1) return pixels[bottom * source.Width + left];
        int r = 0, g = 0, b = 0, a = 0, count = 0;
        for (var y = bottom; y < Math.Min(bottom + side, source.Height); y++)
            for (var x = left; x < Math.Min(left + side, source.Width); x++, count++)
            {
                var pixel = pixels[y * source.Width + x];
                r += pixel.r;
                g += pixel.g;
                b += pixel.b;
                a += pixel.a;
            }
        return new((byte)(r / count), (byte)(g / count), (byte)(b / count), (byte)(a / count));
    }
}
