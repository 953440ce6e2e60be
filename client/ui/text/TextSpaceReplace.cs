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

    /// <summary>Setting the text calls this again, which then finds no space.</summary>
    void Replace()
    {
        if (text!.Text.Contains(' ')) text.Text = text.Text.Replace(' ', Non_Breaking_Space);
    }
}
