using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using System.Text;
using SkiaSharp;

namespace Engine;

public sealed partial class Font
{
    /// <summary>Letters are rasterised at four subpixel offsets, or their spacing would look uneven. Wide letters need only one.</summary>
    internal const int Shifts = 4;

    const int BlockSize = 256;

    /// <summary>Shows nothing, but a line may end there.</summary>
    const char ZeroWidthSpace = '\u200b';

    static readonly Letter[] s_unknown = new Letter[BlockSize];

    /// <summary>The cache of letters by code point. Blocks are allocated on first use; until then they share an empty one.</summary>
    readonly Letter[][] _letters = [.. Enumerable.Repeat(s_unknown, 0x110000 / BlockSize)];

    readonly List<LetterPicture> _pictures = [];

    internal IReadOnlyList<LetterPicture> Pictures => _pictures;

    SKFont Ruler => new(Typeface, Typeface.UnitsPerEm) { Hinting = SKFontHinting.None, LinearMetrics = true };

    /// <summary>Rasterises letters into the atlas ahead of time, so that a text that needs them appears without a delay.</summary>
    public void Prepare(string letters, float pixels = UI.Label.DefaultFontSize, UI.Label.Style style = default)
    {
        RequireAlive();
        var set = GlyphAtlas.SetOf(this, pixels, style);
        foreach (var character in letters.EnumerateRunes())
        {
            var letter = Find(character.Value);
            var end = letter.Glyph < 0 ? letter.Glyph : letter.Glyph + ShiftsOf(letter.Kind);
            for (var i = letter.Glyph; i < end; i++)
                if (i >= set.Glyphs.Length || !set.Glyphs[i].IsKnown) set.Draw(i);
        }
    }

    /// <summary>The cached letter, without a look-up in the font. Its kind is 0 if it isn't cached yet.</summary>
    internal ref readonly Letter Peek(int character) => ref _letters[(uint)character / BlockSize][(uint)character % BlockSize];

    internal ref readonly Letter Find(int character)
    {
        if (Peek(character).Kind != 0) return ref Peek(character);
        ref var block = ref _letters[character / BlockSize];
        if (ReferenceEquals(block, s_unknown)) block = new Letter[BlockSize];
        block[character % BlockSize] = Describe(character);
        return ref Peek(character);
    }

    Letter Describe(int character)
    {
        if (character == '\n') return new(0, -1, LetterKind.LineBreak);
        if (character == '\t')
        {
            var space = Find(' ');
            return space with { Advance = 4 * space.Advance };
        }
        if (character is >= 0xD800 and < 0xE000) return new(0, -1, LetterKind.Half);
        if (character == ZeroWidthSpace) return new(0, -1, LetterKind.Plain | LetterKind.Space);
        if (IsSilent(character)) return new(0, -1, LetterKind.Plain);

        var kind = LetterKind.Plain | (character == ' ' ? LetterKind.Space : IsWide(character) ? LetterKind.Wide : 0);
        var (typeface, glyph, advance) = Measure(character);
        if (glyph == 0 && !ReferenceEquals(this, Default)) (typeface, glyph, advance) = Default.Measure(character);
        if (glyph == 0)
        {
            typeface = null;
            advance = (kind & LetterKind.Wide) != 0 ? 1 : Rune.IsWhiteSpace(new(character)) ? 0.25f : 0.6f;
        }
        if (Rune.IsWhiteSpace(new(character))) return new(advance, -1, kind);

        var first = _pictures.Count;
        for (var i = 0; i < ShiftsOf(kind); i++) _pictures.Add(new(typeface, glyph, advance, (float)i / Shifts));
        return new(advance, first, kind);
    }

    (SKTypeface?, ushort Glyph, float Advance) Measure(int character)
    {
        using var ruler = Ruler;
        var glyph = ruler.GetGlyph(character);
        return glyph == 0 ? default : (Typeface, glyph, ruler.GetGlyphWidths([glyph])[0] / Typeface.UnitsPerEm);
    }

    static int ShiftsOf(LetterKind kind) => (kind & LetterKind.Wide) != 0 ? 1 : Shifts;

    /// <summary>Characters without width or picture: control and format characters, separators and variation selectors.</summary>
    static bool IsSilent(int character) =>
        CharUnicodeInfo.GetUnicodeCategory(character)
            is UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator
        || character is >= 0xFE00 and < 0xFE10 or >= 0xE0100 and < 0xE01F0;

    static bool IsWide(int character) => character
        is >= 0x2E80 and < 0xA4D0       // CJK radicals, kana, ideographs, Yi
        or >= 0xAC00 and < 0xD7B0       // Hangul syllables
        or >= 0xF900 and < 0xFB00       // compatibility ideographs
        or >= 0xFE30 and < 0xFE50       // compatibility forms
        or >= 0xFF00 and < 0xFF61       // full-width forms
        or >= 0xFFE0 and < 0xFFE7       // full-width signs
        or >= 0x20000 and < 0x40000;    // supplementary ideographs
}
