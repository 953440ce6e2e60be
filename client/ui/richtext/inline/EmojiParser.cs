using System;
using System.Text;
using System.Text.RegularExpressions;
using Engine;

namespace EmojiUI;

/// <summary>
/// Takes tags such as <c>[0#smile]</c>: the number of an atlas and the name of a picture. Digits make the room for it in the text, and
/// the label hides them.
/// </summary>
sealed class EmojiParser : IParser
{
    const string palceholder = "1";

    /// <summary>A zero-width space.</summary>
    const char LineMayEnd = '\u200b';

    public int Hot { get; set; }

    /// <summary>A tag without a picture leaves nothing in the text.</summary>
    public bool ParsetContent(InlineText text, StringBuilder builder, Match match, int matchIndex)
    {
        var id = match.Groups[1].Value;
        var name = match.Groups[2].Value;
        var atlasID = id == "" ? 0 : int.TryParse(id, out var number) ? number : -1;
        var manager = text.Manager;
        if (!manager || !manager.CanRendering(atlasID)) return true;
        if (manager.FindSpriteGroup(name, out var atlas) is not { spritegroups.Count: > 0 } group) return true;
        if (!manager.isRendering(atlas)) manager.PushRenderAtlas(atlas);

        var placeholder = SizeOfPlaceholder(text);
        var edge = Math.Min(group.size, Math.Max(placeholder.x, placeholder.y));
        var count = (int)Math.Round(edge / Math.Min(placeholder.x, placeholder.y));
        if (count <= 0) return true;
        // Otherwise pictures in a row would be one long word, which is broken anywhere, also between the digits of a picture.
        if (builder.Length > 0) builder.Append(LineMayEnd);
        builder.Insert(builder.Length, palceholder, count);
        text.AddFillData(new SpriteTagInfo(builder.Length * 4 - 1, matchIndex, count)
        {
            Tag = name, ID = atlasID, Size = new(edge, edge), uv = group.spritegroups[0].uv,
        });
        return true;
    }

    /// <summary>What the digit covers, in the units of the label.</summary>
    static Vector2 SizeOfPlaceholder(InlineText text)
    {
        var generator = text.LayoutGenerator;
        generator.Generate(palceholder, text.SettingsFor(text.RectTransform.Rect.Size));
        var corners = generator.Vertices;
        return (Vector2)(corners[1].Position - corners[3].Position) / text.PixelsPerUnit;
    }
}
