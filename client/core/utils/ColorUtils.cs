using System;
using Engine;

namespace KZ;

/// <summary>Colours as the text RRGGBBAA.</summary>
public static class ColorUtils
{
    public static string ColorToHex(Color color) => $"{Level(color.r):X2}{Level(color.g):X2}{Level(color.b):X2}{Level(color.a):X2}";

    /// <summary>Needs all eight digits, and ignores what follows them.</summary>
    public static Color HexToColor(string hex)
    {
        byte[] levels = Convert.FromHexString(hex.AsSpan(0, 8));
        return new Color32(levels[0], levels[1], levels[2], levels[3]);
    }

    static int Level(float channel) => (int)MathF.Round(Math.Clamp(channel, 0, 1) * 255);
}
