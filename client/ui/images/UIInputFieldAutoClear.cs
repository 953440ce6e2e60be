using Engine;
using Engine.Pointers;
using Engine.UI;

namespace KZ;

/// <summary>Empties an input field when it is tapped; the other mouse buttons leave it.</summary>
public sealed class UIInputFieldAutoClear : ScriptComponent, IPointerClick
{
    /// <summary>Emptied too.</summary>
    public Label? text;

    /// <summary>Without one, the field on this object.</summary>
    public InputField? inputField;

    public void OnPointerClick(PointerData data)
    {
        if (data.Button != KeyCode.MouseLeft) return;
        if (!inputField) inputField = Get<InputField>();
        if (inputField) inputField.Text = "";
        if (text) text.Text = "";
    }
}
