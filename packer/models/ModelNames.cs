using System;
using System.Collections.Generic;

namespace Packer;

/// <summary>Gives each of several things a name of its own that can stand in paths, near the one that its author gave it.</summary>
sealed class ModelNames
{
    readonly HashSet<string> _given = new(StringComparer.OrdinalIgnoreCase);

    public string Give(string? wanted, string otherwise)
    {
        var name = string.IsNullOrWhiteSpace(wanted) ? otherwise : string.Join('_', wanted.Trim().Split('/', '\\', ':', '[', ']'));
        var free = name;
        for (var number = 2; !_given.Add(free); number++) free = $"{name} {number}";
        return free;
    }
}
