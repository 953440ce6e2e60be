using System;

namespace Engine;

/// <summary>What the layout of a text asks of a character.</summary>
/// <param name="Advance">The way to the next one, for size 1.</param>
/// <param name="Glyph">The number of its picture in each <see cref="GlyphSet"/>, -1 when there is nothing to see.</param>
readonly record struct Letter(float Advance, int Glyph, LetterKind Kind);

/// <summary>None: not looked up yet.</summary>
[Flags]
enum LetterKind : byte
{
    /// <summary>It only stands in its line.</summary>
    Plain = 1,

    /// <summary>A line may end after it, and takes no room for it then.</summary>
    Space = 2,

    /// <summary>Chinese and its relatives: a line may end before and after it.</summary>
    Wide = 4,

    LineBreak = 8,

    /// <summary>One half of a character.</summary>
    Half = 16,
}
