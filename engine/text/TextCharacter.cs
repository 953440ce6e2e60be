namespace Engine.UI;

/// <summary>The position of one UTF-16 unit of a text, in pixels.</summary>
public struct TextCharacter
{
    /// <summary>On the baseline, at the character's left.</summary>
    public Vector2 Position;

    /// <summary>0 for line breaks and markup.</summary>
    public float Advance;

    /// <summary>Copied from its <see cref="Letter"/>.</summary>
    internal int Glyph;
    internal bool IsWide;

    internal TextCharacter(in Letter letter, float advance)
    {
        Advance = advance;
        Glyph = letter.Glyph;
        IsWide = (letter.Kind & LetterKind.Wide) != 0;
    }
}
