using Engine;
using Engine.UI;

/// <summary>Makes the spaces of the label beside it non-breaking, so that lines only break where the text says.</summary>
public sealed class TextSpaceReplace : ScriptComponent
{
    const char Non_Breaking_Space = (char)160;

    Label? text;

    protected override void CreateStep()
    {
        text = Get<Label>();
        if (!text) return;
        text.VerticesDirty += Replace;
        Replace();
    }

    protected override void DestroyStep()
    {
        if (text) text.VerticesDirty -= Replace;
    }

    /// <summary>
    /// Spaces inside tags stay, or the label would show the tags as text. Setting the text calls this again, which then replaces nothing.
    /// </summary>
    void Replace()
    {
        if (!text!.Text.Contains(' ')) return;
        var letters = text.Text.ToCharArray();
        // No line may be cut off: the layout has to know all characters.
        var settings = text.SettingsFor(default) with { Vertical = Label.VerticalWrap.Overflow };
        text.LayoutGenerator.Generate(text.Text, settings);
        var characters = text.LayoutGenerator.Characters;
        for (var i = 0; i < letters.Length; i++)
            if (letters[i] == ' ' && characters[i].Advance > 0) letters[i] = Non_Breaking_Space;
        var replaced = new string(letters);
        if (replaced == text.Text) return;
        if (text is EmojiText.EmojiText rich) rich.ReplaceConverted(replaced);
        else text.Text = replaced;
    }
}
