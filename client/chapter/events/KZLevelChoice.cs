/*
 * Gathers the rows whose pack key equals the step's key, opens the view made for that many, and
 * completes the step with the next event of the row chosen.
 */
using System;
using System.IO;
using System.Linq;

namespace KZ;

/// <summary>Lets the player choose among the two to four rows of a pack.</summary>
public sealed class KZLevelChoice : KZLevelEventBase
{
    protected override void OnInit()
    {
        // IDs are compared as text, so "10" comes before "9".
        var options = (SDLevelChoice.GetStrEleMap() ?? []).Values.Cast<SDLevelChoice>()
            .Where(row => row.ChoicePackID == sNextID)
            .OrderBy(static row => row.ID, StringComparer.Ordinal)
            .ToList();
        var view = options.Count switch
        {
            2 => UITypes._UI_LEVELEVENT_CHOICE2,
            3 => UITypes._UI_LEVELEVENT_CHOICE3,
            4 => UITypes._UI_LEVELEVENT_CHOICE4,
            _ => throw new InvalidDataException($"the pack has {options.Count} rows, not 2 to 4"),
        };
        OpenView<UIChoice>(view).Set(options, row => DoNext(row.NextType, row.NextID, row.PreEffect));
    }
}
