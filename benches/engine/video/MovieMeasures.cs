/*
 * Compares showing the pictures of a movie in a texture with decoding the same JPEG files alone.
 * The constructor draws eight pictures, keeps their files for the peer and writes them into an AVI
 * for the player. Show and DecodeAlone both walk through the pictures by _next, which wraps after
 * the last one.
 */
using System;
using System.Linq;
using Engine;
using Packer;
using SkiaSharp;

namespace Bench.engine.video;

/// <summary>Pictures of a movie, one after another as fast as they come. The size is their width.</summary>
public sealed unsafe class MovieMeasures : MeasuredGame
{
    const int Count = 8;

    readonly byte[][] _files;
    readonly byte[] _pixels;
    readonly MoviePictures _pictures;
    readonly Texture2D _texture = new(1, 1);
    readonly SKImageInfo _layout;
    int _next;

    public MovieMeasures(int width)
    {
        // Sixteen to nine, in whole pixels: 640 gives 360 and 1280 gives 720. It has to be set
        // before the pictures are drawn, as Draw reads it.
        _layout = new(width, width * 9 / 16, SKColorType.Rgba8888, SKAlphaType.Opaque);
        _pixels = new byte[_layout.BytesSize];
        _files = [.. Enumerable.Range(0, Count).Select(Draw)];
        _pictures = new(new Movie(AviWriter.Write(_layout.Width, _layout.Height, 1, _files, [])));
    }

    [Measure("pictures of a movie, 640 x 360", Peer = nameof(DecodeAlone), Size = 640, Target = 1.2, TargetBytes = 0)]
    public void ShowSmall() => Show();

    [Measure("pictures of a movie, 1280 x 720", Peer = nameof(DecodeAlone), Size = 1280, Target = 1.2, TargetBytes = 0)]
    public void ShowLarge() => Show();

    void Show()
    {
        // After the last picture the count is back at 0, so the movie has to start over before its
        // first picture is asked for again.
        if (_next == 0) _pictures.Restart();
        _pictures.Show(_texture, _next, _next + 1, waits: true);
        _next = (_next + 1) % Count;
    }

    public void DecodeAlone()
    {
        using var data = SKData.CreateCopy(_files[_next]);
        using var codec = SKCodec.Create(data);
        // The codec writes through a bare pointer, so the array is pinned and has the full size of
        // the layout, 921,600 bytes at 640 x 360.
        fixed (byte* first = _pixels) codec.GetPixels(_layout, (nint)first);
        _next = (_next + 1) % Count;
    }

    /// <summary>Rich ones, with as many bytes as those of a film.</summary>
    byte[] Draw(int number)
    {
        using var surface = SKSurface.Create(_layout);
        // The number is the seed of the noise, so the eight pictures differ.
        using var clouds = SKShader.CreatePerlinNoiseTurbulence(0.02f, 0.03f, 4, number);
        using var paint = new SKPaint { Shader = clouds };
        surface.Canvas.DrawPaint(paint);
        using var image = surface.Snapshot();
        using var file = image.Encode(SKEncodedImageFormat.Jpeg, 80);
        return file.ToArray();
    }
}
