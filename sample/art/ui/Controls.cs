/*
 * Holds the pictures of buttons, switches, sliders and small marks, each as a name, a size and an
 * action that paints it. The buttons share Pill and differ only in how far they are sunk, how much
 * they shine and their four colours. The other shapes are built in layers, with a dark and larger
 * form first and a lighter and smaller one on top, so that a rim is left between them.
 */
using SkiaSharp;
using static Drawing.Brush;

namespace Drawing;

/// <summary>What is pressed, pulled and switched.</summary>
static class Controls
{
    /// <summary>
    /// Both pressed buttons are sunk by 3 and shine less than their raised forms; the disabled one
    /// stays raised but is dull.
    /// </summary>
    public static readonly Picture[] All =
    [
        new("Button", 64, 62, 30, canvas => Pill(canvas, 0, 0.8f, "#FFC874", "#F2923A", "#D9662A", "#9C3814")),
        new("ButtonPressed", 64, 62, 30, canvas => Pill(canvas, 3, 0.25f, "#E98A3A", "#E07A33", "#CC5C25", "#7E2C12")),
        new("ButtonDisabled", 64, 62, 30, canvas => Pill(canvas, 0, 0.22f, "#5A648F", "#4C557F", "#414970", "#2A3054")),
        new("NightButton", 64, 62, 30, canvas => Pill(canvas, 0, 0.45f, "#3D4890", "#2B3470", "#212859", "#12163A")),
        new("NightButtonPressed", 64, 62, 30, canvas => Pill(canvas, 3, 0.15f, "#262E63", "#222A5A", "#1C224E", "#0E1230")),
        new("Check", 32, 32, 0, Check),
        new("Dot", 24, 24, 0, Dot),
        new("Track", 36, 32, 15, Track),
        new("Fill", 36, 32, 15, Filling),
        new("Handle", 36, 36, 0, Handle),
        new("Arrow", 24, 24, 0, Arrow),
        new("Cross", 24, 24, 0, canvas => canvas.DrawPath(Path("M5 5L19 19M19 5L5 19"), Line(3, Glow))),
    ];

    /// <summary>The places of both sides in the description of a skill.</summary>
    public static readonly Picture[] Places =
    [
        new("PlaceOther", 16, 16, 0, canvas => canvas.DrawCircle(8, 8, 5, Fill("#4A5280"))),
        new("PlaceFriend", 16, 16, 0, canvas => Place(canvas, "#FFE0A0", "#F2923A")),
        new("PlaceEnemy", 16, 16, 0, canvas => Place(canvas, "#C8FFE4", "#3CB884")),
    ];

    /// <summary>
    /// The light sits up and to the left of the middle, at 7, 6 instead of 8, 8, which makes the
    /// disc look round.
    /// </summary>
    static void Place(SKCanvas canvas, string light, string face) =>
        canvas.DrawCircle(8, 8, 7, new SKPaint { IsAntialias = true }.Shining(7, 6, 9, (0, Color(light)), (1, Color(face))));

    /// <summary>A lit face on a darker edge, which it sinks into when it is pressed.</summary>
    static void Pill(SKCanvas canvas, float sunk, float shine, string light, string face, string low, string edge)
    {
        canvas.DrawRoundRect(Round(0, 0, 64, 62, 31), Fill(Night, 0.45f));
        // Sinking moves only the upper side. The lower one stays at 61, so the button keeps its
        // footing.
        canvas.DrawRoundRect(Round(1, 1 + sunk, 62, 60 - sunk, 30), Fill(edge));
        // The face ends at 57 when raised and at 59 when sunk by 3, so the visible lip below it
        // shrinks from 4 to 2.
        var top = Round(1, 1 + sunk, 62, 56 - sunk / 3, 28);
        // The two equal stops around the middle leave a plain band there between the lighter top
        // and the darker foot.
        canvas.DrawRoundRect(top, new SKPaint { IsAntialias = true }.Falling(1 + sunk, 57, (0, Color(light)), (0.45f, Color(face)), (0.55f, Color(face)), (1, Color(low))));
        canvas.Inside(top, () =>
        {
            // The light comes from above and runs along the upper edge.
            canvas.DrawRoundRect(Round(2, 2 + sunk, 60, 54, 27), Line(1.6f, "#FFFFFF").Falling(2 + sunk, 34, (0, Color("#FFF6DC", shine)), (1, Color("#FFF6DC", 0))));
            // The outline reaches down to 71, far below the face, so the clip leaves its blurred
            // shadow only at the top and the sides, as in a hollow.
            if (sunk > 0) canvas.DrawRoundRect(Round(-1, 1, 66, 70, 31), Line(6, Bark, 0.5f).Soft(2.5f));
        });
    }

    static void Check(SKCanvas canvas)
    {
        using var path = Path("M6.5 17 L13 23.5 L25.5 9");
        // The dark line is 2.6 wider than the bright one, which leaves a rim of 1.3 on both sides.
        canvas.DrawPath(path, Line(8, Night, 0.45f));
        canvas.DrawPath(path, Line(5.4f, Lantern).Falling(7, 26, (0, Color("#FFE9B8")), (1, Color("#F7963A"))));
    }

    static void Dot(SKCanvas canvas)
    {
        canvas.DrawCircle(12, 12, 10.5f, Fill(Night, 0.45f));
        // The smaller disc leaves a dark ring of 1.3 around it.
        canvas.DrawCircle(12, 12, 9.2f, new SKPaint { IsAntialias = true }.Shining(10, 8, 14, (0, Color("#FFF0C4")), (0.45f, Color("#FBB257")), (1, Color("#D8622A"))));
    }

    static void Track(SKCanvas canvas)
    {
        // Dark above and light below, the reverse of a button, so that the groove looks cut in.
        canvas.DrawRoundRect(Round(0.5f, 0.5f, 35, 31, 15.5f), new SKPaint { IsAntialias = true }.Falling(0, 32, (0, Color(Night)), (0.5f, Color("#1A2148")), (1, Color("#7A89D4", 0.6f))));
        var hollow = Round(2, 2, 32, 28, 14);
        canvas.DrawRoundRect(hollow, Fill("#0F1330"));
        // Only the top of this outline lies near the hollow, whose lower side is at 30 while the
        // outline runs at 40. The shadow therefore falls from above.
        canvas.Inside(hollow, () => canvas.DrawRoundRect(Round(-1, 0, 38, 40, 16), Line(6, "#04061A", 0.7f).Soft(2.4f)));
    }

    static void Filling(SKCanvas canvas)
    {
        // Half a unit smaller on all sides than the hollow in Track, on a picture of the same
        // size. Keep the two in step when either changes.
        var shape = Round(2.5f, 2.5f, 31, 27, 13.5f);
        canvas.DrawRoundRect(shape, new SKPaint { IsAntialias = true }.Falling(2, 30, (0, Color("#FFD084")), (0.45f, Color("#F99C40")), (0.55f, Color("#F99C40")), (1, Color("#D9602A"))));
        canvas.Inside(shape, () => canvas.DrawRoundRect(Round(3.7f, 3.7f, 28.6f, 24.6f, 12.3f), Line(2, "#FFFFFF").Falling(4, 18, (0, Color("#FFF6DC", 0.85f)), (1, Color("#FFF6DC", 0)))));
    }

    static void Handle(SKCanvas canvas)
    {
        canvas.DrawCircle(18, 19.2f, 16, Fill(Night, 0.5f).Soft(1));
        canvas.DrawCircle(18, 18, 15.5f, Fill("#A4461C"));
        // The face sits 0.6 higher than the brown disc and is 0.7 smaller, so the edge is 0.1
        // thick at the top and 1.3 at the bottom.
        canvas.DrawCircle(18, 17.4f, 14.8f, new SKPaint { IsAntialias = true }.Falling(3, 32, (0, Color("#FFF8E6")), (0.5f, Color("#FFE2AE")), (1, Color("#F2AE62"))));
        // The gradient runs from dark to light here, which turns the small disc into a dent.
        canvas.DrawCircle(18, 17.4f, 4.4f, new SKPaint { IsAntialias = true }.Falling(13, 22, (0, Color("#D2622A")), (1, Color("#FFB65C"))));
    }

    static void Arrow(SKCanvas canvas)
    {
        using var path = Path("M5.5 9 L12 15.5 L18.5 9");
        // The chevron points down, since y grows downwards; this line leaves a rim of 1.2 around
        // the next.
        canvas.DrawPath(path, Line(6, Night, 0.4f));
        canvas.DrawPath(path, Line(3.6f, Glow).Falling(7, 17, (0, Color("#FFE9B8")), (1, Color("#F7A24A"))));
    }
}
