/*
 * Copies a text into a builder piece by piece: plain stretches go over unchanged, and each tag
 * goes to the parsers, which append what stands in its place.
 */
using System.Collections.Generic;
using System.Text;
using System.Text.RegularExpressions;
using KZ;

namespace EmojiUI;

/// <summary>Finds the tags of a text and hands them to the parsers.</summary>
sealed class ParserTransmit
{
    const string ParsetLeft = @"\[", ParsetRight = @"\]";

    /// <summary>Once a parser has taken more tags than this, the busiest goes first.</summary>
    const int hot = 100;

    /// <summary>
    /// In "[0#smile]" the groups are "0" and "smile". The number may be negative or empty, and the
    /// name ends at the first closing bracket.
    /// </summary>
    [Lasting("the same in every run")]
    static readonly Regex _tagRegex =
        new($@"{ParsetLeft}(\-{{0,1}}\d{{0,}})#(.+?){ParsetRight}", RegexOptions.Singleline | RegexOptions.NonBacktracking);

    readonly List<IParser> _parsers = [new EmojiParser()];

    [Lasting("keeps nothing of a text")]
    public static readonly ParserTransmit mIns = new();

    public void DoParse(InlineText text, StringBuilder builder, string content)
    {
        var (end, matchIndex) = (0, 0);
        foreach (Match match in _tagRegex.Matches(content))
        {
            builder.Append(content, end, match.Index - end);
            end = match.Index + match.Length;
            // A parser is asked even when an earlier one took the tag. If none appends anything,
            // the tag is missing from the result.
            foreach (var parser in _parsers)
                if (parser.ParsetContent(text, builder, match, matchIndex)) parser.Hot++;
            matchIndex++;
        }
        builder.Append(content, end, content.Length - end);
        // Hot is reset below, so the count covers a single text.
        if (_parsers.Exists(parser => parser.Hot > hot)) _parsers.Sort((a, b) => b.Hot.CompareTo(a.Hot));
        foreach (var parser in _parsers) parser.Hot = 0;
    }

    public void AddParser(IParser parser) => _parsers.Add(parser);

    public bool RemoveParser(IParser parser) => _parsers.Remove(parser);
}
