using System;
using System.IO;
using System.Linq;
using System.Text.Json.Nodes;
using SkiaSharp;
using static Drawing.Brush;

namespace Drawing;

/// <summary>
/// Icons of skills, effects, items and places on a map. Each entry of battle-icons.json names an outline, which is in the same file, and
/// a colour.
/// </summary>
static class BattleIcons
{
    const float Field = 512;

    static readonly JsonObject s_source = Sources.Read("battle-icons.json");

    /// <param name="set">The name of a list in the file.</param>
    /// <param name="roundness">The radius of the corners as a share of the size: 0.5 makes a disc.</param>
    public static Picture[] Tiles(string set, int size, float roundness = 0.18f) =>
        Draw(set, size, (canvas, icon) => DrawTile(canvas, icon, size, roundness));

    /// <summary>Without a ground, since they are shown in a bag's places.</summary>
    public static Picture[] Things(string set) => Draw(set, 64, DrawThing);

    static Picture[] Draw(string set, int size, Action<SKCanvas, JsonNode> draw)
    {
        var icons = s_source[set]!.AsObject();
        foreach (var (name, icon) in icons)
            if (s_source["outlines"]![(string)icon![0]!] is null)
                throw new InvalidDataException($"battle-icons.json: {set} {name}: there is no outline \"{icon[0]}\"");
        return [.. icons.Select(entry => new Picture(entry.Key, size, size, 0, canvas => draw(canvas, entry.Value!)))];
    }

    static void DrawTile(SKCanvas canvas, JsonNode icon, float size, float roundness)
    {
        var color = Color((string)icon[1]!);
        var tile = Round(1, 1, size - 2, size - 2, size * roundness);
        canvas.DrawRoundRect(tile, new SKPaint { IsAntialias = true }.Shining(size * 0.5f, size * 0.38f, size * 0.8f,
            (0, Mix(color, SKColors.White, 0.15f)), (0.5f, color), (1, Mix(color, Color(Night), 0.7f))));
        canvas.Inside(tile, () => DrawOutline(canvas, icon, size * 0.14f, size * 0.72f, Fill(Night, 0.55f).Soft(size * 0.025f), drop: size * 0.025f));
        DrawOutline(canvas, icon, size * 0.14f, size * 0.72f, Fill(Letters));
        canvas.DrawRoundRect(tile, Line(size * 0.03f, Night, 0.8f));
    }

    static void DrawThing(SKCanvas canvas, JsonNode icon)
    {
        var color = Color((string)icon[1]!);
        var rim = Line(44, Night);
        DrawOutline(canvas, icon, 5, 54, rim);
        DrawOutline(canvas, icon, 5, 54, new SKPaint { IsAntialias = true }.Falling(0, Field, (0, Mix(color, SKColors.White, 0.45f)), (1, color)));
    }

    static void DrawOutline(SKCanvas canvas, JsonNode icon, float margin, float size, SKPaint paint, float drop = 0)
    {
        using var outline = Path((string)s_source["outlines"]![(string)icon[0]!]!);
        canvas.Save();
        canvas.Translate(margin, margin + drop);
        canvas.Scale(size / Field);
        canvas.DrawPath(outline, paint);
        canvas.Restore();
    }

    static SKColor Mix(SKColor from, SKColor to, float share) => new(
        (byte)(from.Red + (to.Red - from.Red) * share), (byte)(from.Green + (to.Green - from.Green) * share),
        (byte)(from.Blue + (to.Blue - from.Blue) * share));
}
