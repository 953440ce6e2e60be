using System;
using System.Collections.Generic;
using System.IO;
using SkiaSharp;

namespace Drawing;

/// <summary>One picture of the set. Sizes are in units of the screen; the file has two pixels for each, unless it is so soft that one will do.</summary>
/// <param name="border">What keeps its size when the picture is stretched: the same on all sides.</param>
sealed class Picture(string name, int width, int height, int border, Action<SKCanvas> draw)
{
    /// <summary>The scale that sample/art/pictures.txt sets.</summary>
    const int UsualScale = 2;

    public string Name => name;

    public int Scale { get; init; } = UsualScale;

    /// <summary>Also writes notes for the packer, if the picture needs other settings than those in sample/art/pictures.txt.</summary>
    public void Write(string folder)
    {
        WritePng(folder);
        var edge = border * Scale;
        var notes = "";
        if (Scale != UsualScale) notes += $"pixelsPerUnit = {100 * Scale}\n";
        if (border > 0) notes += $"border = {edge},{edge},{edge},{edge}\n";
        var file = Path.Combine(folder, name + ".png.txt");
        if (notes.Length > 0) File.WriteAllText(file, notes);
        else File.Delete(file);
    }

    public unsafe void WritePng(string folder)
    {
        Directory.CreateDirectory(folder);
        var info = new SKImageInfo(width * Scale, height * Scale, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var surface = SKSurface.Create(info);
        surface.Canvas.Scale(Scale);
        draw(surface.Canvas);
        var pixels = new uint[info.Width * info.Height];
        fixed (uint* first = pixels)
        {
            info = info.WithAlphaType(SKAlphaType.Unpremul);
            surface.ReadPixels(info, (nint)first, info.RowBytes, 0, 0);
            Spread(pixels, info.Width);
            using var map = new SKPixmap(info, (nint)first);
            using var png = map.Encode(SKPngEncoderOptions.Default);
            File.WriteAllBytes(Path.Combine(folder, name + ".png"), png!.ToArray());
        }
    }

    /// <summary>Gives transparent pixels the colour of what is next to them. They are seen between pixels, and would darken every edge.</summary>
    static void Spread(uint[] pixels, int width)
    {
        var reached = new bool[pixels.Length];
        var waiting = new Queue<int>();
        for (var i = 0; i < pixels.Length; i++)
            if (pixels[i] >> 24 > 8) Reach(i, pixels[i]);
        while (waiting.TryDequeue(out var at))
        {
            if (at % width > 0) Reach(at - 1, pixels[at]);
            if (at % width < width - 1) Reach(at + 1, pixels[at]);
            if (at >= width) Reach(at - width, pixels[at]);
            if (at < pixels.Length - width) Reach(at + width, pixels[at]);
        }

        void Reach(int pixel, uint color)
        {
            if (reached[pixel]) return;
            reached[pixel] = true;
            pixels[pixel] = color & 0xFFFFFF | pixels[pixel] & 0xFF000000;
            waiting.Enqueue(pixel);
        }
    }
}
