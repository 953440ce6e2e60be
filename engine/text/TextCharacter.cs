namespace Engine.UI;

/// <summary>Where one UTF-16 unit of a text stands, in pixels.</summary>
public struct TextCharacter
{
    /// <summary>On the line's base, before the character.</summary>
    public Vector2 Position;

    /// <summary>0 for line breaks and markup.</summary>
    public float Advance;

    /// <summary>As its <see cref="Letter"/> says.</summary>
    internal int Glyph;
    internal bool IsWide;

    internal TextCharacter(in Letter letter, float advance) => (Advance, Glyph, IsWide) = (advance, letter.Glyph, (letter.Kind & LetterKind.Wide) != 0);
}
