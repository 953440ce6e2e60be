using SkiaSharp;
using static Drawing.Brush;

namespace Drawing;

/// <summary>Capitals of size 112 from the outlines in lettering.json, so that no font has to be installed.</summary>
static class Lettering
{
    /// <summary>With its middle at x = 0 and its baseline at y = 0.</summary>
    public static SKPath Of(string word, float gap)
    {
        var letters = Sources.Read("lettering.json");
        using var line = new SKPathBuilder();
        float x = 0;
        foreach (var letter in word)
        {
            line.AddPath(Path((string)letters[$"{letter}"]!["outline"]!), x, 0);
            x += (float)letters[$"{letter}"]!["advance"]! + gap;
        }
        var path = line.Detach();
        path.Offset(-path.TightBounds.MidX, 0);
        return path;
    }
}
