using SkiaSharp;

namespace Engine;

/// <summary>How a letter is drawn.</summary>
/// <param name="Typeface">None draws a hollow box.</param>
/// <param name="Width">For size 1.</param>
/// <param name="Shift">How far from the left of a pixel it begins.</param>
readonly record struct LetterPicture(SKTypeface? Typeface, ushort Glyph, float Width, float Shift);
