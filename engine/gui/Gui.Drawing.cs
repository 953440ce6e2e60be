/*
 * Draws the GUI's text, panels and fills as textured quads, which all end in DrawQuad, where the
 * Gui.Color tint is multiplied in. Depth isn't used, so what is drawn later covers what came
 * before, and the order of calls matters: outline before letters, background before edges.
 */
using System;

namespace Engine;

public static partial class Gui
{
    static readonly Rect s_whole = new(0, 0, 1, 1);
    static readonly (int, int)[] s_sides = [(-1, 0), (1, 0), (0, -1), (0, 1)];

    static void DrawText(Rect place, GuiText text, GuiStyle style)
    {
        // An anchor value of 5 gives 5 % 3 / 2 = 1 and 5 / 3 / 2 = 0.5: flush right, halfway down.
        var (across, down) = ((int)style.Anchor % 3 / 2f, (int)style.Anchor / 3 / 2f);
        var picture = text.Picture;
        var y = MathF.Floor(place.y + (place.height - text.Size.y) * down);
        for (var i = 0; i < text.Widths.Count; i++, y += text.LineHeight)
        {
            var width = text.Widths[i];
            if (width == 0) continue;
            // The letters begin Border pixels inside the picture, hence the step back.
            var x = MathF.Floor(place.x + (place.width - width) * across) - GuiText.Border;
            var line = new Rect(x, y, width + 2 * GuiText.Border, text.LineHeight);
            // The texture's top row comes first; the negative height flips it.
            var height = (float)text.LineHeight / picture.Height;
            var part = new Rect(0, (i + 1f) * text.LineHeight / picture.Height, line.width / picture.Width, -height);
            // Four copies, each shifted by a pixel, form the outline; it fades with the text's own
            // alpha.
            foreach (var (right, up) in s_sides)
                DrawQuad(new(line.x + right, line.y + up, line.width, line.height), part, picture, GuiSkin.Outline * style.Color.a);
            DrawQuad(line, part, picture, style.Color);
        }
    }

    static void DrawPanel(Rect place, Color color)
    {
        Fill(place, color);
        Fill(new(place.x, place.y, place.width, 1), GuiSkin.Edge);
        Fill(new(place.x, place.YMax - 1, place.width, 1), GuiSkin.Edge);
        // The sides leave out the corners: the edge colour is translucent, and drawn twice it
        // would show brighter there.
        Fill(new(place.x, place.y + 1, 1, place.height - 2), GuiSkin.Edge);
        Fill(new(place.XMax - 1, place.y + 1, 1, place.height - 2), GuiSkin.Edge);
    }

    static void Fill(Rect place, Color color) => DrawQuad(place, s_whole, Texture2D.White, color);

    /// <param name="part">What is shown of the texture, counted from its lower left.</param>
    static void DrawQuad(Rect place, Rect part, Texture texture, Color color)
    {
        StreamedQuads.Use(DefaultMaterials.Gui, texture, null, new() { Depth = DepthUse.None });
        // Edges are rounded, not sizes, so rectangles that share an edge meet without a gap.
        var (left, top, right, bottom) = (Pixel(place.x), Pixel(place.y), Pixel(place.XMax), Pixel(place.YMax));
        StreamedQuads.Fill(StreamedQuads.Add(1),
            new(left, bottom, 0), new(left, top, 0), new(right, top, 0), new(right, bottom, 0),
            part.Min, part.Max, color * Color);

        static float Pixel(float place) => MathF.Floor(place + 0.5f);
    }
}
