using System.Text;
using System.Text.RegularExpressions;

namespace EmojiUI;

/// <summary>Replaces tags in the text of an <see cref="InlineText"/>.</summary>
interface IParser
{
    /// <summary>How many tags it has taken since the parsers were last sorted.</summary>
    int Hot { get; set; }

    /// <summary>Appends what is shown in place of the tag. False when the tag isn't for this parser.</summary>
    /// <param name="matchIndex">How many tags precede it in the text.</param>
    bool ParsetContent(InlineText text, StringBuilder builder, Match match, int matchIndex);
}
