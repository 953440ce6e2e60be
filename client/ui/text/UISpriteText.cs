/*
 * Lays out a string as a row of images, one for each character that has a sprite in the table
 * which OnInit builds from the configured pairs. Setting the text only stores it and invalidates
 * the view; UpdateView then places the letters in a container, the first child, at their native
 * size. Fit finally scales and shifts that container as a whole, so the letters' own positions
 * needn't know about size limits or alignment.
 */
using System.Collections.Generic;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>Shows a text with a picture for each character. Characters without one are left out.</summary>
public sealed class UISpriteText : UIBaseView
{
    public enum TextAlign { LEFT, CENTER, RIGHT }

    public CharSpritePair[] charSpritePairs = [];

    /// <summary>The height of the highest letter; 0 keeps the pictures' own size.</summary>
    public int fontHeight;

    /// <summary>A wider text is scaled down to it; 0 is no limit.</summary>
    public int maxWidth;

    /// <summary>The gap between two letters, and how much higher each one stands than the one before.</summary>
    public int padding, veticalPadding;

    public TextAlign textAlign;
    public string? mText = "";
    public Color fontColor = Color.White;

    readonly Dictionary<char, Sprite> _charSpriteDic = [];

    public string? text
    {
        get => mText;
        set
        {
            mText = value;
            InvalidView();
        }
    }

    public void SetText(string? text) => this.text = text;

    /// <summary>Colours the letters at once.</summary>
    public void SetFontColor(Color color)
    {
        // Kept as well, since UpdateView colours each letter from this field.
        fontColor = color;
        foreach (var letter in GetAllBelow<Image>()) letter.Color = color;
    }

    protected override void OnInit()
    {
        // Only the first character of letterChar counts, and of two pairs with the same one the
        // later wins.
        foreach (var pair in charSpritePairs)
            if (pair.letterChar != "" && pair.letterSprite) _charSpriteDic[pair.letterChar[0]] = pair.letterSprite;
    }

    protected override void UpdateView()
    {
        base.UpdateView();
        var container = (Transform.ChildCount > 0 ? Transform.GetChild(0).Object : EngineUtils.AddChild(Object, null)).Transform;
        container.Name = "SpritesContainer";
        var (width, count, highest) = (0, 0, 0);
        foreach (var character in mText ?? "")
        {
            if (!_charSpriteDic.TryGetValue(character, out var sprite)) continue;
            var letter = LetterAt(container, count);
            letter.Sprite = sprite;
            letter.Color = fontColor;
            letter.TakeNativeSize();
            var (letterWidth, letterHeight) = ((int)letter.NativeSize.x, (int)letter.NativeSize.y);
            // The x is the letter's middle: with widths 20 and 30 and a padding of 2, the letters
            // stand at 10 and 37, and width ends at 54.
            letter.Transform.LocalPosition = new(width + letterWidth / 2, count * veticalPadding, 0);
            highest = int.Max(highest, letterHeight);
            width += letterWidth + padding;
            count++;
        }
        // Letters are reused by index, so children from count on are left over from a longer text.
        EngineUtils.RemoveAllChildrenFrom(container.Object, false, count);
        // The last letter has no gap behind it: 54 becomes 52.
        Fit(container, width - padding, highest);
    }

    static Image LetterAt(Transform container, int index)
    {
        if (index < container.ChildCount) return (Image)EngineUtils.GetAddComponent(container.GetChild(index), typeof(Image))!;
        var letter = EngineUtils.AddChild(container.Object, null);
        letter.Name = "Letter";
        return letter.Add<Image>();
    }

    /// <summary>Scales and aligns the letters.</summary>
    void Fit(Transform container, int width, int highest)
    {
        var scale = highest > 0 && fontHeight > 0 ? (float)fontHeight / highest : 1;
        // This replaces the scale for the height: letters 60 high and 300 wide in all, with
        // fontHeight 30, get 0.5 and are 150 wide; a maxWidth of 100 makes that a third, and the
        // height 20.
        if (maxWidth > 0 && maxWidth < (int)(scale * width)) scale = (float)maxWidth / width;
        container.LocalScale = scale * Vector3.One;
        if (textAlign == TextAlign.LEFT) container.LocalPosition = Vector3.Zero;
        else if (textAlign == TextAlign.CENTER) container.LocalPosition = new(scale * (-width / 2), 0, 0);
        else if (textAlign == TextAlign.RIGHT) container.LocalPosition = new(scale * -width, 0, 0);
    }
}
