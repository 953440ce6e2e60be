using System;
using System.Linq;
using Packer;
using SkiaSharp;
using Tests.engine.sound;

namespace Tests.engine.video;

/// <summary>A movie of one second with ten pictures. The upper half of each has its own grey, and each has its own tone.</summary>
static class SampleMovie
{
    public const int Side = 16, Count = 10;

    const int SoundRate = 44_100;

    public static byte Grey(int picture) => (byte)(20 + 20 * picture);

    public static int Pitch(int picture) => 400 + 100 * picture;

    public static byte[] Write(bool sound = true, Action<byte[][]>? change = null)
    {
        var pictures = Enumerable.Range(0, Count).Select(Draw).ToArray();
        change?.Invoke(pictures);
        var samples = Enumerable.Range(0, sound ? SoundRate : 0)
            .Select(i => (short)(16_000 * Tone.At(Pitch(i * Count / SoundRate), i, SoundRate)));
        return AviWriter.Write(Side, Side, Count, pictures, [.. samples], 1, SoundRate);
    }

    static byte[] Draw(int picture)
    {
        using var bitmap = new SKBitmap(Side, Side);
        bitmap.Erase(SKColors.Black);
        bitmap.Erase(new SKColor(Grey(picture), Grey(picture), Grey(picture)), new SKRectI(0, 0, Side, Side / 2));
        return bitmap.Encode(SKEncodedImageFormat.Jpeg, 100).ToArray();
    }
}
