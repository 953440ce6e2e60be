using System;
using System.Collections.Generic;

namespace KZ;

/// <summary>
/// Keeps a list's cells from being changed while one of them is made, filled or taken back. What the cell's hooks request is done in the
/// list's next step, so a hook that refills its own list can't run for ever.
/// </summary>
sealed class CellGuard
{
    readonly List<Action> _postponed = [];

    public bool IsAtCell { get; set; }

    /// <summary>Whether a change has to wait; it is then kept for <see cref="RunPostponed"/>.</summary>
    /// <param name="isOff">Whether the list is switched off. Its step, and so the change, runs when it is on again.</param>
    public bool Postpones(Action change, bool isOff = false)
    {
        if (!IsAtCell && !isOff) return false;
        if (_postponed.Count == 0 || !_postponed[^1].Equals(change)) _postponed.Add(change);
        return true;
    }

    public void RunPostponed()
    {
        if (_postponed.Count == 0) return;
        Action[] changes = [.. _postponed];
        _postponed.Clear();
        foreach (var change in changes) change();
    }
}
