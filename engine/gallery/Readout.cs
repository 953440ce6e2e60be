using Engine.UI;

namespace Engine;

/// <summary>Writes the value of a wired event into the label beside it.</summary>
public sealed class Readout : Component
{
    [Message] public void Show(object? value) => Get<Label>()!.Text = value is float number ? number.ToString("0.##") : $"{value}";
}
