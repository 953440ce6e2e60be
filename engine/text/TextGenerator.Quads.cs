/*
 * Turns the line breaker's result into vertices in pixels. PlaceQuads sets the pen at the start of
 * each line and hands the line over in pieces, one per run, to PlaceRun, which picks the glyphs
 * and has missing ones drawn. PlaceCharacters writes the quads and advances the shared _pen, so
 * pieces must come in text order. AlignGlyphs may then move the finished quads. Lines and advances
 * are converted in place, so this may run only once after each LineBreaker.Break.
 */
using System;
using System.Runtime.CompilerServices;
using Engine.Rendering;

namespace Engine.UI;

public sealed partial class TextGenerator
{
    /// <summary>
    /// Character i owns the four vertices from i * 4. The array may be longer than what is in use.
    /// </summary>
    UIVertex[] _vertices = new UIVertex[4];

    /// <summary>The position of the next character.</summary>
    Vector2 _pen;

    void PlaceQuads()
    {
        var characters = _breaker.Characters.Length;
        var font = _breaker.Font;
        // Nothing is copied to the new array, because each quad in use is written again below.
        if (_vertices.Length < characters * 4) _vertices = new UIVertex[Math.Max(characters * 4, _vertices.Length * 2)];
        var extents = _settings.Extents;
        var pivot = _settings.Pivot;
        var scale = _settings.Scale;
        var (across, down) = FreeRoom;
        // The upper edge of the text, y up from the pivot. With extents of 100, pivot 0.5, height
        // 40 and middle alignment it is 50 - 60 * 0.5 = 20, so the text reaches from 20 to -20.
        var top = (1 - pivot.y) * extents.y - (extents.y - _breaker.Height) * down;
        var run = 0;
        for (var i = 0; i < _breaker.LineCount; i++)
        {
            ref var line = ref _breaker.Lines[i];
            line.Top = (top - line.Top) * scale;
            line.Height *= scale;
            _pen.x = (extents.x * (across - pivot.x) - line.Width * across) * scale;
            // The baseline lies below the top by the ascent's share of the height. It is rounded
            // so that glyphs sit on whole pixels.
            _pen.y = MathF.Round(line.Top - line.Height * font.Ascent / (font.Ascent + font.Descent));
            var end = EndOf(i);
            // A line may hold several runs and a run may span several lines, so each piece ends at
            // whichever ends first. The run index only grows, as the characters come in order.
            for (var first = line.First; first < end; first = Math.Min(end, _breaker.Runs[run].End))
            {
                while (_breaker.Runs[run].End <= first) run++;
                PlaceRun(_breaker.Runs[run], first, Math.Min(end, _breaker.Runs[run].End));
            }
        }
        // The end gets an empty quad where the pen stopped; after a final line break that is the
        // start of the empty last line.
        PlaceCharacters(characters - 1, characters, default, default, default);
        if (_settings.AlignsGlyphs) AlignGlyphs();
    }

    /// <summary>Which part of the free room lies to the left of a line, and above the text.</summary>
    (float Across, float Down) FreeRoom => ((int)_settings.Alignment % 3 / 2f, (int)_settings.Alignment / 3 / 2f);

    int EndOf(int line) => line + 1 < _breaker.LineCount ? _breaker.Lines[line + 1].First : _breaker.End;

    void PlaceRun(in TextRun run, int first, int end)
    {
        var scale = _settings.Scale;
        var size = _breaker.SizeOf(run);
        if (run.Kind == RunKind.Box && first == run.First)
        {
            // The advance is still unscaled here; PlaceCharacters scales it when it places the
            // box.
            var box = new Glyph(_breaker.Characters[first].Advance * scale, size * scale);
            first = PlaceCharacters(first, first + 1, default, box, run.Color);
        }
        // Tags, and the rest of a box's characters, get quads without area, which keeps vertex
        // indices in step with the text.
        if (run.Kind != RunKind.Text) PlaceCharacters(first, end, default, default, run.Color);
        else
        {
            var set = GlyphAtlas.SetOf(_breaker.Font, size * scale, run.Style);
            // Each stop leaves _pen at the missing letter, so NumberOf gives the same number
            // again. Draw must make that glyph known, or the loop would not end.
            while ((first = PlaceCharacters(first, end, set.Glyphs, default, run.Color)) < end)
                set.Draw(NumberOf(_breaker.Characters[first], _pen.x, out _));
        }
    }

    /// <summary>
    /// Stops at the first letter that isn't in the atlas and returns its index. It makes no calls, which doubles its speed.
    /// </summary>
    /// <param name="blank">The glyph for characters without a picture.</param>
    int PlaceCharacters(int first, int end, ReadOnlySpan<Glyph> glyphs, in Glyph blank, Color32 color)
    {
        var scale = _settings.Scale;
        var pen = _pen;
        var characters = _breaker.Characters;
        var i = first;
        for (; i < end; i++)
        {
            ref var character = ref characters[i];
            var number = NumberOf(character, pen.x, out var left);
            // A negative number means no picture and takes the blank. Stopping before anything is
            // written keeps the advance from being scaled twice on the next call.
            if (number >= glyphs.Length || number >= 0 && !glyphs[number].IsKnown) break;
            PlaceQuad(_vertices.AsSpan(i * 4, 4), left, pen.y, number < 0 ? ref blank : ref glyphs[number], color);
            character.Position = new(left, pen.y);
            character.Advance *= scale;
            // The pen keeps its fraction, so rounding the quads doesn't add up along the line.
            pen.x += character.Advance;
        }
        _pen = pen;
        return i;
    }

    /// <summary>
    /// The glyph number for a pen position. Quads begin at whole pixels; narrow letters have a glyph for each quarter pixel.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static int NumberOf(in TextCharacter character, float pen, out float left)
    {
        // Rounds to the nearest step. With four shifts, pen 10.3 gives 10.425, so pixel 10 and
        // shift 1; pen 10.9 gives 11.025, so pixel 11 and shift 0.
        var place = pen + (character.IsWide ? 0.5f : 0.5f / Font.Shifts);
        left = MathF.Floor(place);
        // Adding a shift to -1 could yield the number of a real glyph.
        if (character.IsWide || character.Glyph < 0) return character.Glyph;
        return character.Glyph + float.ConvertToIntegerNative<int>((place - left) * Font.Shifts);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static void PlaceQuad(Span<UIVertex> corners, float x, float y, in Glyph glyph, Color32 color)
    {
        var (left, top, right, bottom) = (x + glyph.Left, y + glyph.Top, x + glyph.Right, y + glyph.Bottom);
        var (from, to) = (glyph.From, glyph.To);
        corners[0] = new() { Position = new(left, top, 0), Color = color, UV = from };
        corners[1] = new() { Position = new(right, top, 0), Color = color, UV = new(to.x, from.y) };
        corners[2] = new() { Position = new(right, bottom, 0), Color = color, UV = to };
        corners[3] = new() { Position = new(left, bottom, 0), Color = color, UV = new(from.x, to.y) };
    }

    /// <summary>Aligns by the glyphs' visible bounds: each line by itself horizontally, the whole text vertically.</summary>
    void AlignGlyphs()
    {
        var size = _settings.Extents * _settings.Scale;
        var pivot = _settings.Pivot;
        var (across, down) = FreeRoom;
        // The bounds start inverted, so they stay so when nothing visible is found.
        var (lowest, highest) = (float.MaxValue, float.MinValue);
        for (var i = 0; i < _breaker.LineCount; i++)
        {
            var (first, end) = (_breaker.Lines[i].First, EndOf(i));
            var (left, right) = (float.MaxValue, float.MinValue);
            for (var corner = first * 4; corner < end * 4; corner += 4)
            {
                var (from, to) = (_vertices[corner].Position, _vertices[corner + 2].Position);
                // Quads without width, such as those of tags, would distort the bounds.
                if (from.x == to.x) continue;
                (left, right) = (Math.Min(left, from.x), Math.Max(right, to.x));
                (lowest, highest) = (Math.Min(lowest, to.y), Math.Max(highest, from.y));
            }
            if (left <= right)
            {
                var isLast = i == _breaker.LineCount - 1;
                // With centered text and pivot 0.5 the target is 0. Glyphs from -42 to 36 have
                // their middle at -3, so the line moves by 3.
                var shift = MathF.Round(size.x * (across - pivot.x) - Maths.Lerp(left, right, across));
                // The last line takes the quad of the text's end along.
                Move(first, isLast ? end + 1 : end, new(shift, 0));
            }
        }
        if (lowest > highest) return;
        var up = MathF.Round(size.y * (1 - pivot.y - down) - Maths.Lerp(highest, lowest, down));
        Move(0, _breaker.End + 1, new(0, up));
        // Keeps the line tops in step with the moved characters.
        foreach (ref var line in _breaker.Lines) line.Top += up;
    }

    void Move(int first, int end, Vector2 way)
    {
        foreach (ref var character in _breaker.Characters[first..end]) character.Position += way;
        foreach (ref var corner in _vertices.AsSpan(first * 4, (end - first) * 4)) corner.Position += (Vector3)way;
    }
}
