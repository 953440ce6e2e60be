using System.Collections.Generic;
using Engine;
using Engine.UI;

/// <summary>Fits the label beside it, and the bubble behind it, to the label's text.</summary>
public sealed class TextChangeApplyBG : ScriptComponent
{
    /// <summary>Get the height of a text of several lines too, with <see cref="offset"/> added.</summary>
    public List<RectTransform?> needSet = [];

    public RectTransform? bg;
    public float offset;

    /// <summary>How much larger the bubble is than the text.</summary>
    public float bgOffset;

    /// <summary>A longer text is wrapped.</summary>
    public float maxWidth;

    /// <summary>The height of a text of one line.</summary>
    public float bestHeight;

    RectTransform? textRect;
    Label? msg;

    [Message]
    public void SetSize()
    {
        if (!msg) msg = Get<Label>();
        if (!msg) return;
        textRect = msg.RectTransform;
        var width = msg.PreferredWidth;
        if (width < maxWidth)
        {
            textRect.SizeDelta = new(width, bestHeight);
            if (bg) bg.SizeDelta = new(width + bgOffset, bestHeight);
            return;
        }
        textRect.SizeDelta = textRect.SizeDelta with { x = maxWidth };
        var height = msg.PreferredHeight;
        // The list may name the bubble and the label too, which have their own heights.
        foreach (var rect in needSet)
            if (rect) rect.SizeDelta = rect.SizeDelta with { y = offset + height + bgOffset };
        if (bg) bg.SizeDelta = new(maxWidth + bgOffset, height + bgOffset);
        textRect.SizeDelta = new(maxWidth, height);
    }
}
