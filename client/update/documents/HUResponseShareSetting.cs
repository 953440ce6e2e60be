/*
 * Holds one text flag per channel and turns the flags into a list of channel names.
 */
using System.Collections.Generic;
using System.Linq;

namespace KZ;

/// <summary>The channels on which players may share pictures: those whose value is "1".</summary>
public sealed class HUResponseShareSetting
{
    public string wx = "", wxm = "", qq = "", qzone = "", wb = "", fb = "", line = "", inStory = "", inFeed = "";

    internal List<string> EnabledChannels()
    {
        (string Name, string Value)[] channels =
        [
            ("wx", wx), ("wxm", wxm), ("qq", qq), ("qzone", qzone), ("wb", wb),
            ("fb", fb), ("line", line), ("inStory", inStory), ("inFeed", inFeed),
        ];
        // The match is exact, so "true" doesn't count. Names keep the table's order: fb and wx at
        // "1" give wx, fb.
        return [.. channels.Where(static channel => channel.Value == "1").Select(static channel => channel.Name)];
    }
}
