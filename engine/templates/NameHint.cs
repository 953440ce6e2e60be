using System;
using System.Collections.Generic;
using System.Linq;

namespace Engine;

/// <summary>Makes the end of an error message about an unknown name: what was probably meant.</summary>
public static class NameHint
{
    const int Few = 8;

    public static string For(string name, IEnumerable<string> known)
    {
        string[] names = [.. known.Distinct().Order(StringComparer.Ordinal)];
        if (names.Length <= Few) return names.Length == 0 ? "" : $"; there is {string.Join(", ", names)}";
        var nearest = names.MinBy(other => Distance(name, other))!;
        return Distance(name, nearest) <= 1 + name.Length / 4 ? $"; nearest is {nearest}" : "";
    }

    /// <summary>The edit distance: how many letters must be put in, left out or changed. Ignores case.</summary>
    static int Distance(string a, string b)
    {
        var row = Enumerable.Range(0, b.Length + 1).ToArray();
        for (var i = 1; i <= a.Length; i++)
        {
            var corner = row[0]++;
            for (var j = 1; j <= b.Length; j++)
            {
                var change = corner + (char.ToLowerInvariant(a[i - 1]) == char.ToLowerInvariant(b[j - 1]) ? 0 : 1);
                corner = row[j];
                row[j] = Math.Min(change, Math.Min(row[j], row[j - 1]) + 1);
            }
        }
        return row[^1];
    }
}
