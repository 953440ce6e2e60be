using Engine;
using Engine.UI;

/// <summary>Copies a label's text to the clipboard when a button is clicked.</summary>
public sealed class CopyToClipBoard : ScriptComponent
{
    public Label? text;

    /// <summary>Without one, the button beside this component.</summary>
    public Button? btn;

    protected override void StartStep()
    {
        if (!btn) btn = Get<Button>();
        if (btn) btn.Clicked.Add(Copy);
    }

    void Copy()
    {
        if (text) Application.Clipboard = text.Text;
    }
}
