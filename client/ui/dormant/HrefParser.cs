using System;
using System.Text;
using System.Text.RegularExpressions;

namespace EmojiUI;

/// <summary>Would take links. It is registered nowhere, and an <see cref="InlineText"/> has none.</summary>
sealed class HrefParser : IParser
{
    public int Hot { get; set; }

    public bool ParsetContent(InlineText text, StringBuilder builder, Match match, int matchIndex) => throw new NotImplementedException();
}
