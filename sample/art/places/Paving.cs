using System;
using SkiaSharp;
using static Drawing.Brush;

namespace Drawing;

/// <summary>A road of stones, seen a little from above: its rows grow higher towards the front, and its joints lean.</summary>
/// <param name="Joint">What is seen between the stones.</param>
/// <param name="Light">Where the sky is reflected on a stone's rear edge.</param>
record Paving(string Joint, string[] Stones, string Light)
{
    /// <summary>From the top of the picture down to this line.</summary>
    public const float Depth = 100;

    /// <summary>How far a joint leans to the side on its way down.</summary>
    const float Lean = 0.55f;

    static readonly float[] s_rows = [0, 11, 27, 48, 73, Depth];

    public void Draw(SKCanvas canvas, float width, int seed)
    {
        canvas.DrawRect(0, 0, width, Depth, Fill(Joint));
        for (var row = 0; row + 1 < s_rows.Length; row++)
        {
            float top = s_rows[row], bottom = s_rows[row + 1], length = 90 + (bottom - top) * 3.4f;
            // Stones fill the width exactly, so that the road repeats.
            var count = (int)MathF.Round(width / length);
            var number = row;
            canvas.Repeat(width, () =>
            {
                var chance = new Random(seed * 100 + number);
                float from = chance.Between(0, 40), first = from;
                for (var i = 0; i < count; i++)
                {
                    var to = i + 1 == count ? first + width : first + width * (i + 1) / count + chance.Between(-0.2f, 0.2f) * length;
                    Stone(canvas, chance, new(from, top, to, bottom));
                    from = to;
                }
            });
        }
        // The far side lies in the haze.
        canvas.DrawRect(0, 0, width, 40, new SKPaint().Falling(0, 40, (0, Color(Light, 0.3f)), (1, Color(Light, 0))));
    }

    void Stone(SKCanvas canvas, Random chance, SKRect place)
    {
        var size = place.Height;
        place.Inflate(-0.4f - size * 0.018f, -0.35f - size * 0.018f);
        var color = Color(chance.OneOf<string>(Stones));
        using var shape = new SKRoundRect(place, 1 + size * 0.07f);
        canvas.Save();
        canvas.Skew(-Lean, 0);
        canvas.DrawRoundRect(shape, new SKPaint { IsAntialias = true }.Falling(place.Top, place.Bottom, (0, Mix(color, Color(Light), 0.1f)), (0.3f, color), (1, Mix(color, Color(Joint), 0.2f))));
        canvas.Inside(shape, () =>
        {
            for (var i = 0; i < place.Width / 5; i++)
            {
                float x = chance.Between(place.Left, place.Right), y = chance.Between(place.Top, place.Bottom);
                canvas.DrawOval(x, y, chance.Between(2, 12), chance.Between(0.3f, size * 0.05f), Fill(chance.OneOf(Joint, Light), 0.08f));
            }
            if (chance.NextSingle() < 0.12f)
            {
                float x = chance.Between(place.Left + 5, place.Right - 5), middle = place.MidY;
                canvas.DrawPath(Path($"M{x} {place.Top}L{x + chance.Between(-5, 5)} {middle - size * 0.1f}L{x + chance.Between(-8, 8)} {middle + size * 0.15f}L{x + chance.Between(-5, 5)} {place.Bottom}"), Line(0.7f, Joint, 0.5f));
            }
        });
        canvas.DrawLine(place.Left + 2, place.Top + 0.6f, place.Right - 2, place.Top + 0.6f, Line(0.5f + size * 0.012f, Light, 0.28f));
        canvas.Restore();
    }

    static SKColor Mix(SKColor from, SKColor to, float share) => new(
        (byte)float.Lerp(from.Red, to.Red, share), (byte)float.Lerp(from.Green, to.Green, share), (byte)float.Lerp(from.Blue, to.Blue, share));
}
