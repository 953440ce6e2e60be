using System;

namespace Modelling;

/// <summary>The colours that the whole cast shares. A colour is a number 0xRRGGBB.</summary>
static class Colors
{
    public const int White = 0xFFFFFF, Ink = 0x2B1D24, Skin = 0xFBD2AC, Cheek = 0xF59F88, Gullet = 0x7A2C3A;
    public const int Gold = 0xF2C260, Brass = 0xC58F3A, Wood = 0xA9764A, Leather = 0x7A4C33, Sole = 0x4E3126, Ivory = 0xFAF3DC;
    public const int Red = 0xEE5F3E, DarkRed = 0xBE422E, Moss = 0x86A247, PaleMoss = 0xB2CC62;
    public const int Flame = 0xFFCF7A, PaleFlame = 0xFFF3C8, Ember = 0xF7953F, Cold = 0x63DDA6, PaleCold = 0xD9FFE3;

    public static int Mix(int from, int to, float share)
    {
        return Channel(16) | Channel(8) | Channel(0);

        int Channel(int shift) => (int)MathF.Round(float.Lerp(from >> shift & 255, to >> shift & 255, Math.Clamp(share, 0, 1))) << shift;
    }

    /// <summary>The colour in the shade, which is violet at night.</summary>
    public static int Shaded(int color, float share = 0.3f) => Mix(color, 0x2A1F45, share);

    public static int Paled(int color, float share = 0.25f) => Mix(color, 0xFFF6E4, share);
}
