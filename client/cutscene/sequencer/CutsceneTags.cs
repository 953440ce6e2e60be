using System;
using System.Collections.Generic;
using System.Globalization;

namespace Reel;

/// <summary>The tags of one play, such as "Miss" with 0 or 1. They decide which tracks take part.</summary>
public sealed class CutsceneTags
{
    public static readonly char[] seq = [',', ':'];

    public readonly Dictionary<string, int> keyValue = [];
    public string CutSceneTagId = "";
    public string CutScenePath = "";

    /// <summary>
    /// Whether the tags meet a condition such as "Miss:0,Hit:1". A tag that the play didn't set is treated as met, and a value that
    /// isn't a whole number as not met.
    /// </summary>
    public bool IsValidTag(string condition)
    {
        var pieces = condition.Split(seq, StringSplitOptions.RemoveEmptyEntries);
        for (var i = 0; i < pieces.Length; i += 2)
        {
            if (!keyValue.TryGetValue(pieces[i], out var value)) continue;
            var wanted = i + 1 < pieces.Length ? pieces[i + 1] : "";
            if (!int.TryParse(wanted, CultureInfo.InvariantCulture, out var number) || number != value) return false;
        }
        return true;
    }
}
