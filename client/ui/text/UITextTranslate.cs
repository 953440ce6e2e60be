using Engine;
using Engine.UI;

namespace KZ;

/// <summary>Gives a label the dictionary's text, once, when it is created. With an unknown key the template's text stays.</summary>
public sealed class UITextTranslate : ScriptComponent
{
    public string? textKey;
    public Label? uiText;

    protected override void CreateStep()
    {
        if (!uiText)
        {
            Log.Line($"UITextTranslate text is null. gameObject: {Name}");
            return;
        }
        if (string.IsNullOrEmpty(textKey)) return;
        var text = UITextTranslateHelper.GetDictValue(textKey);
        if (text != "" && text != uiText.Text) uiText.Text = text;
    }
}
