using System;
using System.Collections.Generic;
using System.Text;
using Engine;
using KZ;

namespace EmojiText;

/// <summary>An icon or a link of a chat message, and where the label has laid it out.</summary>
public sealed class TagData
{
    /// <summary>The template of icons and of the lines under links.</summary>
    internal const string ImagePath = "BundleResources/UI/Prefabs/Chat/Cell/Image";

    const float ICON_SCALE = 1.25f;

    /// <summary>How much lower than the middle of its room an icon is placed.</summary>
    const float IconDrop = 2;

    /// <summary>The boxes of a link. Most labels only measure their text and need none.</summary>
    List<Rect>? _bounds;

    /// <summary>Takes a tag over and appends what is shown in its place.</summary>
    /// <param name="parameter">An icon's name, or "text=target" for a link.</param>
    /// <param name="size">The label's font size.</param>
    internal TagData(TagType type, ReadOnlySpan<char> parameter, int size, Color32 linkColor, StringBuilder text)
    {
        Type = type;
        if (type == TagType.icon)
        {
            Id = parameter.ToString();
            Width = size * ICON_SCALE;
            Height = size * ICON_SCALE;
            StartIndex = text.Length;
            Length = 1;
            text.Append($"<quad Size={size} Width={ICON_SCALE}>");
            return;
        }
        var equals = parameter.IndexOf('=');
        Length = equals < 0 ? parameter.Length : equals;
        if (Length == 0) return;
        if (equals >= 0) Hyperlink = parameter[(equals + 1)..].ToString();
        text.Append($"<color=#{linkColor.r:X2}{linkColor.g:X2}{linkColor.b:X2}>");
        StartIndex = text.Length;
        text.Append(parameter[..Length]).Append("</color>");
    }

    internal TagType Type { get; }

    /// <summary>An icon's name.</summary>
    internal string Id { get; } = "";

    internal string GetIconPath => "BundleResources/UI/ChatIcon/" + Id;

    /// <summary>The template of the object that shows the icon or catches clicks on the link.</summary>
    internal string GetPrefabPath => Type switch
    {
        TagType.icon => ImagePath,
        TagType.hyperlink => "BundleResources/UI/Prefabs/Chat/Cell/HyperlinkImage",
        _ => "",
    };

    /// <summary>What a link leads to; empty when it leads nowhere.</summary>
    internal string Hyperlink { get; } = "";

    /// <summary>Where it begins in the converted text, and how many characters are seen of it. An empty link has none.</summary>
    internal int StartIndex { get; }
    internal int Length { get; }

    internal float Width { get; }
    internal float Height { get; }

    /// <summary>False when the text is cut off before it.</summary>
    internal bool Valid { get; private set; }

    /// <summary>The lower left corner of an icon, measured from that of the label.</summary>
    internal Vector2 StartPosition { get; private set; }

    /// <summary>A box for each line of a link, measured from the label's lower left corner.</summary>
    internal List<Rect> Bounds => _bounds ??= [];

    /// <summary>Finds its place in the text that the label has laid out.</summary>
    internal void Measure(EmojiText label)
    {
        var corner = label.RectTransform.Rect.Position;
        if (Type == TagType.icon)
        {
            var room = label.BoxOf(StartIndex);
            Valid = room is not null;
            if (room is { } box) StartPosition = box.Position - corner - new Vector2(0, (Height - box.height) / 2 + IconDrop);
            return;
        }
        Bounds.Clear();
        label.AddLineBoxes(StartIndex, Length, Bounds);
        for (var i = 0; i < Bounds.Count; i++) Bounds[i] = new(Bounds[i].Position - corner, Bounds[i].Size);
        Valid = Bounds.Count > 0;
    }
}
