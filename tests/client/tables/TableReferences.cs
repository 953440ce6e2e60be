/*
 * Gathers references that lead nowhere in Missing, so that a check goes on past the first one and
 * can report them together. Expect looks up ids, and ExpectPicture loads sprites.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using KZ;

namespace Tests;

/// <summary>Base of the tests that look for ids and paths in the sample's tables that lead nowhere.</summary>
public abstract class TableReferences
{
    protected List<string> Missing { get; } = [];

    protected static List<T> Rows<T>(IEnumerable<KeyValuePair<int, StaticDataBase>>? rows) =>
        [.. rows!.Select(static row => row.Value).Cast<T>()];
    protected static List<T> Rows<T>(IEnumerable<KeyValuePair<string, StaticDataBase>>? rows) =>
        [.. rows!.Select(static row => row.Value).Cast<T>()];

    /// <param name="cells">Lists of ids.</param>
    protected void Expect<T>(object owner, Func<string, T?> find, params ReadOnlySpan<string> cells) where T : StaticDataBase
    {
        // A cell that counts as zero, such as "0" or an empty one, means no reference and is
        // skipped; others are split into their ids.
        foreach (var cell in cells)
            foreach (var id in SDHelper.GetSDIsZeroString(cell) ? [] : ConvertHelper.AToStrArray(cell))
                if (find(id) is null) Missing.Add($"{owner}: {typeof(T).Name} {id}");
    }

    protected void ExpectPicture(object owner, string? path)
    {
        // An engine object converts to bool, false meaning that nothing was loaded.
        if (!ResourcesLoad.LoadObject(path, typeof(Sprite))) Missing.Add($"{owner}: the picture {path}");
    }
}
