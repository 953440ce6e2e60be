using System.Collections.Generic;
using Engine;
using KZ;

namespace EmojiText;

/// <summary>An icon or a link of a chat message, and where the label has laid it out.</summary>
public sealed class TagData
{
    const float ICON_SCALE = 1.25f;

    /// <summary>How much lower than the middle of its room an icon stands.</summary>
    const float IconDrop = 2;

    /// <param name="parameter">An icon's name, or "text=target" for a link.</param>
    /// <param name="size">The label's font size.</param>
    internal TagData(TagType type, string parameter, int size, Color32 linkColor)
    {
        Type = type;
        if (type == TagType.icon)
        {
            Id = parameter;
            Width = size * ICON_SCALE;
            Height = size * ICON_SCALE;
            PopulateText = $"<quad Size={size} Width={ICON_SCALE}>";
            Length = 1;
            return;
        }
        var equals = parameter.IndexOf('=');
        var text = equals < 0 ? parameter : parameter[..equals];
        var opening = $"<color=#{linkColor.r:X2}{linkColor.g:X2}{linkColor.b:X2}>";
        PopulateText = $"{opening}{text}</color>";
        FirstShown = opening.Length;
        Length = text.Length;
        Hyperlink = equals < 0 ? "" : parameter[(equals + 1)..];
    }

    internal TagType Type { get; }

    /// <summary>An icon's name.</summary>
    internal string Id { get; } = "";

    /// <summary>What a link leads to; empty when it leads nowhere.</summary>
    internal string Hyperlink { get; } = "";

    /// <summary>What replaces the tag in the converted text.</summary>
    internal string PopulateText { get; }

    /// <summary>The index of the first character in <see cref="PopulateText"/> that is seen.</summary>
    internal int FirstShown { get; }

    /// <summary>How many characters are seen.</summary>
    internal int Length { get; }

    /// <summary>The index of the first seen character in the converted text.</summary>
    internal int StartIndex { get; set; }

    internal float Width { get; }
    internal float Height { get; }

    /// <summary>False when the text is cut off before it.</summary>
    internal bool Valid { get; private set; }

    /// <summary>The lower left corner of an icon, measured from that of the label.</summary>
    internal Vector2 StartPosition { get; private set; }

    /// <summary>A box for each line of a link, measured from the label's lower left corner.</summary>
    internal List<Rect> Bounds { get; } = [];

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
