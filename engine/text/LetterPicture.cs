using SkiaSharp;

namespace Engine;

/// <summary>How a letter is drawn.</summary>
/// <param name="Typeface">Null draws a hollow box.</param>
/// <param name="Width">For size 1.</param>
/// <param name="Shift">The subpixel offset to the right, from 0 to 1.</param>
readonly record struct LetterPicture(SKTypeface? Typeface, ushort Glyph, float Width, float Shift);
