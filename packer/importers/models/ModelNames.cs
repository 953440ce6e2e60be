using System;
using System.Collections.Generic;

namespace Packer;

/// <summary>Makes names unique and fit for paths, keeping them as close as possible to those that the author gave.</summary>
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
