/*
 * Turns a text with markup into consecutive runs, each with a single look. Split starts the work:
 * FindTags collects candidates in _tags, where Read checks the syntax and Pair matches closing
 * tags with opening ones. Split then walks the tags in text order, cuts the text at those that
 * count and lets Exchange change the current look. Tags stay in the result as runs of their own,
 * so a run's bounds are indices into the unchanged string. Both lists are reused, so a span taken
 * from Runs must not be kept past the next Split.
 */
using System;
using System.Collections.Frozen;
using System.Collections.Generic;
using System.Globalization;
using System.Runtime.InteropServices;

namespace Engine.UI;

/// <summary>Splits a text by its tags. Tags that are unknown, never closed or never opened stay text.</summary>
sealed class Markup
{
    /// <summary>Limits the sizes in tags, because players write markup too.</summary>
    public const float LargestSize = 300;

    /// <summary>
    /// The values index s_names and the open tags in FindTags, so the orders must match. Quad must
    /// come last, because NameOf stops there.
    /// </summary>
    enum TagName : byte { Bold, Italic, Size, Color, Quad }

    struct Tag
    {
        /// <summary>
        /// From the opening bracket to just past the closing one.
        /// </summary>
        public int First, End;
        public TagName Name;
        public bool Closes, Counts;

        /// <summary>Once paired, the index of the opening tag, in both tags. Until then, the enclosing open tag of the same name.</summary>
        public int Partner;

        /// <summary>The values that the tag sets. While it is open they hold the previous values, to be restored when it closes.</summary>
        public Label.Style Style;
        public Color32 Color;
        /// <summary>
        /// A negative size means that none was given. The width is a factor of the size.
        /// </summary>
        public float Size, Width;
    }

    /// <summary>
    /// GetAlternateLookup needs a comparer that can also compare spans, as the ordinal ones can.
    /// Names are thus found in any case without making a string.
    /// </summary>
    static readonly FrozenDictionary<string, Color32>.AlternateLookup<ReadOnlySpan<char>> s_colors = new Dictionary<string, Color32>
    {
        ["aqua"] = new(0, 255, 255), ["black"] = new(0, 0, 0), ["blue"] = new(0, 0, 255), ["brown"] = new(165, 42, 42),
        ["cyan"] = new(0, 255, 255), ["darkblue"] = new(0, 0, 160), ["fuchsia"] = new(255, 0, 255), ["gray"] = new(128, 128, 128),
        ["green"] = new(0, 128, 0), ["grey"] = new(128, 128, 128), ["lightblue"] = new(173, 216, 230), ["lime"] = new(0, 255, 0),
        ["magenta"] = new(255, 0, 255), ["maroon"] = new(128, 0, 0), ["navy"] = new(0, 0, 128), ["olive"] = new(128, 128, 0),
        ["orange"] = new(255, 165, 0), ["purple"] = new(128, 0, 128), ["red"] = new(255, 0, 0), ["silver"] = new(192, 192, 192),
        ["teal"] = new(0, 128, 128), ["white"] = new(255, 255, 255), ["yellow"] = new(255, 255, 0),
    }.ToFrozenDictionary(StringComparer.OrdinalIgnoreCase).GetAlternateLookup<ReadOnlySpan<char>>();

    static readonly string[] s_names = ["b", "i", "size", "color"];

    readonly List<Tag> _tags = [];
    readonly List<TextRun> _runs = [];

    /// <summary>The runs cover the whole text without gaps. There is always at least one.</summary>
    public ReadOnlySpan<TextRun> Runs => CollectionsMarshal.AsSpan(_runs);

    public void Split(string text, in TextSettings settings)
    {
        _tags.Clear();
        _runs.Clear();
        if (settings.Markup) FindTags(text, settings.Color.a);
        // Size -1 stands for the label's own size, which LineBreaker.SizeOf fills in, so best fit
        // can try many sizes without splitting again.
        var look = new TextRun { Size = -1, Style = settings.Style, Color = settings.Color };
        var tags = CollectionsMarshal.AsSpan(_tags);
        foreach (ref readonly var tag in tags)
        {
            // A skipped tag leaves look.First where it is, so its characters become part of the
            // next text run.
            if (!tag.Counts) continue;
            if (tag.First > look.First) _runs.Add(look with { End = tag.First });
            var kind = tag.Name == TagName.Quad ? RunKind.Box : RunKind.Tag;
            // Size 0 keeps a tag from adding to the height of its line. A box without a size takes
            // the surrounding one.
            var size = kind == RunKind.Tag ? 0 : tag.Size < 0 ? look.Size : tag.Size;
            _runs.Add(look with { First = tag.First, End = tag.End, Kind = kind, Size = size, Width = tag.Width });
            look.First = tag.End;
            // Both tags of a pair exchange with the opening one, which remembers the look to
            // restore.
            if (kind == RunKind.Tag) Exchange(ref look, ref tags[tag.Partner]);
        }
        // An empty text still gets one empty run, because LineBreaker reads the first run without
        // checking that it exists.
        if (text.Length > look.First || _runs.Count == 0) _runs.Add(look with { End = text.Length });
    }

    /// <summary>Swaps the tag's value with the current one. The first call opens the tag, the second closes it.</summary>
    static void Exchange(ref TextRun look, ref Tag tag)
    {
        switch (tag.Name)
        {
            case TagName.Size: (look.Size, tag.Size) = (tag.Size, look.Size); break;
            case TagName.Color: (look.Color, tag.Color) = (tag.Color, look.Color); break;
            default:
                // Only the tag's own bit changes, so bold and italic may overlap without nesting:
                // closing bold keeps an italic that was opened in between.
                var style = tag.Name == TagName.Bold ? Label.Style.Bold : Label.Style.Italic;
                (look.Style, tag.Style) = (look.Style & ~style | tag.Style & style, look.Style);
                break;
        }
    }

    void FindTags(string text, byte alpha)
    {
        // For each paired name, the index in _tags of the innermost open tag, or -1.
        Span<int> open = [-1, -1, -1, -1];
        for (var first = text.IndexOf('<'); first >= 0;)
        {
            // With no bracket left, IndexOfAny gives -1 and end equals first. If another opening
            // bracket comes first, this one is text and the search resumes at the other.
            var end = text.AsSpan(first + 1).IndexOfAny('<', '>') + first + 1;
            if (end == first) return;
            var tag = new Tag { First = first, End = end + 1, Style = Label.Style.BoldItalic, Size = -1, Width = 1 };
            if (text[end] == '>' && Read(text.AsSpan(first + 1, end - first - 1), ref tag))
            {
                // Tag colors fade with the label: alpha 128 in a label of alpha 128 becomes 128 *
                // 128 / 255 = 64.
                tag.Color.a = (byte)(tag.Color.a * alpha / 255);
                Pair(ref tag, open);
                _tags.Add(tag);
            }
            first = text.IndexOf('<', end);
        }
    }

    /// <summary>A closing tag belongs to the nearest open one of its name.</summary>
    void Pair(ref Tag tag, Span<int> open)
    {
        if (tag.Name == TagName.Quad)
        {
            tag.Counts = true;
            return;
        }
        ref var nearest = ref open[(int)tag.Name];
        tag.Partner = nearest;
        // The caller adds the tag only after this, so Count is the index it will get.
        if (!tag.Closes) nearest = _tags.Count;
        else if (nearest >= 0)
        {
            ref var opening = ref CollectionsMarshal.AsSpan(_tags)[nearest];
            // The opening tag becomes its own partner, and the enclosing tag of that name is the
            // nearest again. Of two opened and one closed, only the inner pair counts.
            tag.Counts = opening.Counts = true;
            (opening.Partner, nearest) = (nearest, opening.Partner);
        }
    }

    /// <param name="inside">The text between the brackets.</param>
    static bool Read(ReadOnlySpan<char> inside, ref Tag tag)
    {
        tag.Closes = inside.StartsWith('/');
        // In a closing tag an equals sign stays part of the name, which then matches none and is
        // rejected in the Quad case.
        var equals = tag.Closes ? -1 : inside.IndexOf('=');
        tag.Name = NameOf(tag.Closes ? inside[1..] : equals < 0 ? inside : inside[..equals]);
        return tag.Name switch
        {
            TagName.Quad => !tag.Closes && ReadBox(inside, ref tag),
            TagName.Size when !tag.Closes => equals >= 0 && ReadSize(inside[(equals + 1)..], ref tag.Size),
            TagName.Color when !tag.Closes => equals >= 0 && ReadColor(inside[(equals + 1)..], out tag.Color),
            _ => equals < 0,
        };
    }

    /// <summary>Returns <see cref="TagName.Quad"/> for any name but b, i, size and color; <see cref="ReadBox"/> checks it.</summary>
    static TagName NameOf(ReadOnlySpan<char> name)
    {
        // The bound is tested first, since s_names has no entry for Quad.
        var known = TagName.Bold;
        while (known < TagName.Quad && !name.Equals(s_names[(int)known], StringComparison.OrdinalIgnoreCase)) known++;
        return known;
    }

    static bool ReadBox(ReadOnlySpan<char> inside, ref Tag tag)
    {
        const string Quad = "quad";
        inside = inside.TrimEnd('/');
        if (!inside.StartsWith(Quad, StringComparison.OrdinalIgnoreCase)) return false;
        if (inside.Length > Quad.Length && inside[Quad.Length] != ' ') return false;
        // Each round reads one attribute. From "quad size = 20 width=2" it takes the word before
        // the sign, "size", and the value "20", then goes on with " width=2".
        for (int equals; (equals = inside.IndexOf('=')) >= 0;)
        {
            var name = inside[..equals].TrimEnd();
            name = name[(name.LastIndexOf(' ') + 1)..];
            inside = inside[(equals + 1)..].TrimStart();
            var space = inside.IndexOf(' ');
            var end = space >= 0 ? space : inside.Length;
            // The result is ignored: an unreadable value keeps the default, and the box still
            // counts.
            if (name.Equals("size", StringComparison.OrdinalIgnoreCase)) ReadSize(inside[..end], ref tag.Size);
            else if (name.Equals("width", StringComparison.OrdinalIgnoreCase)) ReadSize(inside[..end], ref tag.Width);
            inside = inside[end..];
        }
        return true;
    }

    static bool ReadSize(ReadOnlySpan<char> text, ref float size)
    {
        // The negated comparison also rejects NaN. Negative numbers must fail because they mean
        // "no size"; 1e9 passes and becomes 300.
        if (!float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) || !(number >= 0)) return false;
        size = Math.Min(number, LargestSize);
        return true;
    }

    static bool ReadColor(ReadOnlySpan<char> text, out Color32 color)
    {
        // What can't be read as hexadecimal is looked up as a name. If that fails too, the whole
        // tag stays text.
        if (ValueText.ReadHex(text) is not { } hex) return s_colors.TryGetValue(text, out color);
        color = hex;
        return true;
    }
}
