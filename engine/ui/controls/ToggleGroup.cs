using System.Collections.Generic;
using Engine.Pointers;

namespace Engine.UI;

/// <summary>Keeps all but one of its toggles off, including inactive ones.</summary>
public sealed class ToggleGroup : UIComponent
{
    readonly List<Toggle> _toggles = [];

    /// <summary>Whether the one that is on can be switched off.</summary>
    [Saved] public bool AllowsNone { get; set; }

    /// <summary>A joining toggle is switched off if another one is on already.</summary>
    internal void Join(Toggle toggle)
    {
        if (_toggles.Contains(toggle)) return;
        _toggles.Add(toggle);
        if (toggle.Value && HasOtherOn(toggle)) toggle.Set(false, true);
    }

    internal void Leave(Toggle toggle) => _toggles.Remove(toggle);

    internal bool LetsGo(Toggle toggle) => AllowsNone || HasOtherOn(toggle);

    /// <summary>Also adds the toggle to the group: it may be switched before its object was ever active.</summary>
    internal void SwitchOffOthers(Toggle on, bool tell)
    {
        if (!_toggles.Contains(on)) _toggles.Add(on);
        foreach (var toggle in _toggles.ToArray())
            if (toggle != on) toggle.Set(false, tell);
    }

    bool HasOtherOn(Toggle toggle) => _toggles.Exists(other => other != toggle && other.Value);
}
