using System.Linq;
using SkiaSharp;
using static Drawing.Brush;

namespace Drawing;

/// <summary>
/// The four pictures that all effects are made of. They have no colour of their own, and a clear margin, because some materials squeeze
/// them and repeat their edge.
/// </summary>
static class Shapes
{
    const string White = "#FFFFFF";
    const int Size = 128;
    const float Middle = Size / 2f;

    public static Picture[] All =>
    [
        new("Dot", Size, Size, 0, Dot) { Scale = 1 },
        new("Spark", Size, Size, 0, Spark),
        new("Ring", Size, Size, 0, Ring),
        new("Puff", Size, Size, 0, Puff),
    ];

    /// <summary>A solid core in a wide halo.</summary>
    static void Dot(SKCanvas canvas) =>
        Disc(canvas, Middle, Middle, 58, (0, 1), (0.16f, 1), (0.3f, 0.72f), (0.45f, 0.4f), (0.62f, 0.17f), (0.8f, 0.05f), (1, 0));

    /// <summary>A star with four points. Stretched along its way it is a needle.</summary>
    static void Spark(SKCanvas canvas)
    {
        var star = Path("M64 3 C66 56 72 62 125 64 C72 66 66 72 64 125 C62 72 56 66 3 64 C56 62 62 56 64 3Z");
        Disc(canvas, Middle, Middle, 50, (0, 0.9f), (0.3f, 0.48f), (0.62f, 0.14f), (1, 0));
        canvas.DrawPath(star, Fill(White).Shining(Middle, Middle, 61, Stops((0, 1), (0.2f, 0.95f), (0.5f, 0.75f), (1, 0.7f))));
    }

    /// <summary>Sharp outside and soft inside: a shock wave or a bubble. Heavier below, which reads as nearer when flattened.</summary>
    static void Ring(SKCanvas canvas)
    {
        Disc(canvas, Middle, Middle, 60, (0, 0), (0.55f, 0.02f), (0.76f, 0.16f), (0.88f, 0.45f), (0.92f, 0.5f), (0.96f, 0.15f), (1, 0));
        var rim = Path("M8 64 a56 56 0 1 0 112 0 a56 56 0 1 0 -112 0Z M11 62.4 a53 53 0 1 1 106 0 a53 53 0 1 1 -106 0Z");
        canvas.DrawPath(rim, Fill(White).Soft(0.5f).Falling(8, 120, Stops((0, 0.3f), (0.6f, 0.9f), (1, 1))));
    }

    /// <summary>A cloud lit from above. Its opacity is a height that falls towards the edge, by which the shader wears it away.</summary>
    static void Puff(SKCanvas canvas)
    {
        (float X, float Y, float Radius)[] lobes =
            [(56, 46, 38), (89, 50, 24), (27, 68, 22), (101, 75, 21), (50, 84, 30), (79, 86, 28), (66, 66, 30)];
        canvas.DrawPaint(Fill(White).Falling(20, 112, (0, Color(White)), (0.45f, Color("#E0E0E0")), (1, Color("#989898"))));
        foreach (var (x, y, radius) in lobes[2..^1])
        {
            var crest = Fill(White).Soft(1.5f).Falling(y - radius * 0.8f, y + radius * 0.3f, Stops((0, 0.75f), (1, 0)));
            canvas.DrawCircle(x, y, radius * 0.8f, crest);
        }
        canvas.SaveLayer(new SKPaint { BlendMode = SKBlendMode.DstIn });
        foreach (var (x, y, radius) in lobes) Disc(canvas, x, y, radius, (0, 0.92f), (0.4f, 0.76f), (0.75f, 0.4f), (1, 0));
        canvas.Restore();
    }

    static void Disc(SKCanvas canvas, float x, float y, float radius, params (float At, float Opacity)[] stops) =>
        canvas.DrawCircle(x, y, radius, Fill(White).Shining(x, y, radius, Stops(stops)));

    static (float, SKColor)[] Stops(params (float At, float Opacity)[] stops) => [.. stops.Select(s => (s.At, Color(White, s.Opacity)))];
}
