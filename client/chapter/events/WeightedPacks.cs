using System;
using System.Collections.Generic;
using System.Linq;

namespace KZ;

/// <summary>Draws rows from the packs into which a table is divided. The table is grouped once, in its order.</summary>
sealed class WeightedPacks<T>(Func<T, string> packOf, Func<T, int> weightOf) where T : StaticDataBase
{
    object? _table;
    Dictionary<string, T[]> _packs = [];

    public void Clear()
    {
        _table = null;
        _packs = [];
    }

    /// <summary>One row of each listed pack, drawn by weight. A pack that is listed twice is drawn twice.</summary>
    public List<T> Draw(Dictionary<int, StaticDataBase>? table, string[] packIds)
    {
        List<T> drawn = [];
        if (table is null) return drawn;
        if (_table != table)
        {
            _packs = table.Values.Cast<T>().GroupBy(packOf).ToDictionary(static pack => pack.Key, static pack => pack.ToArray());
            _table = table;
        }

        var picker = KZElementRandom.weightGenerator;
        foreach (string id in packIds)
        {
            if (!_packs.TryGetValue(id, out var pack)) continue;
            picker.Reset();
            foreach (var (i, row) in pack.Index()) picker.AppendWeight(i, Math.Max(weightOf(row), 0));
            drawn.Add(pack[picker.RandomResult()]);
        }
        return drawn;
    }
}
