using System;

namespace Engine;

/// <summary>What text layout needs to know of a character.</summary>
/// <param name="Advance">The distance to the next character, for size 1.</param>
/// <param name="Glyph">The number of its picture in each <see cref="GlyphSet"/>, -1 when there is nothing to see.</param>
readonly record struct Letter(float Advance, int Glyph, LetterKind Kind);

/// <summary>How a character affects line breaking. 0 means that it hasn't been looked up yet.</summary>
[Flags]
enum LetterKind : byte
{
    /// <summary>It needs no special handling beyond its advance.</summary>
    Plain = 1,

    /// <summary>A line may end after it, and takes no room for it then.</summary>
    Space = 2,

    /// <summary>A CJK character: a line may end before and after it.</summary>
    Wide = 4,

    LineBreak = 8,

    /// <summary>One half of a surrogate pair.</summary>
    Half = 16,
}
