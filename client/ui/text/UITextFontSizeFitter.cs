using System;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>Lowers a label's font size until its text should fit the label's height. It estimates with letters as wide as high.</summary>
public sealed class UITextFontSizeFitter : ScriptComponent
{
    const int Step = 2;

    public Label? text;
    public int minFontSize, maxFontSize;

    /// <summary>The result may lie one below the minimum, because the size falls in steps of two.</summary>
    [Message]
    public void Resize()
    {
        if (!text) return;
        var room = text.RectTransform.SizeDelta;
        var size = maxFontSize;
        while (size > minFontSize && EstimateHeight(text, size, room.x) > room.y) size -= Step;
        text.FontSize = size;
    }

    static float EstimateHeight(Label label, int size, float width)
    {
        var rows = 0f;
        var content = label.Text.AsSpan();
        foreach (var line in content.SplitAny('\r', '\n')) rows += MathF.Ceiling(size * content[line].Length / width);
        return (label.LineSpacing + size) * rows;
    }
}
