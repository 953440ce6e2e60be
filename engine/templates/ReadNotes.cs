using System.Collections.Generic;

namespace Engine;

/// <summary>Logs what a bundle's content names and this program doesn't know: once, however many assets have it.</summary>
public sealed class ReadNotes(string bundle)
{
    readonly HashSet<string> _told = [];

    public void Skipped(string what)
    {
        lock (_told)
            if (!_told.Add(what)) return;
        Log.Warning($"{bundle}: {what} skipped");
    }
}
