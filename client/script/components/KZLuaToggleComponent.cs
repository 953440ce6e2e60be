using System;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>
/// Tells a script which of several toggles was switched on. The template wires the change event of the toggle on the same object.
/// </summary>
public sealed class KZLuaToggleComponent : ScriptComponent
{
    public int toggleIndex;
    public Action<int>? onClickWithInt;

    Toggle? _toggle;

    protected override void CreateStep() => _toggle = Get<Toggle>();

    [Message]
    public void OnToggleValueChanged()
    {
        if (_toggle != null && _toggle.Value) onClickWithInt?.Invoke(toggleIndex);
    }
}
