using System.Collections.Generic;

namespace KZ;

/// <summary>A row class's cached reference to its table: a look-up compares one counter instead of hashing the table's name.</summary>
struct TableCache<TKey> where TKey : notnull
{
    Dictionary<TKey, StaticDataBase>? _rows;

    /// <summary>The value of <see cref="StaticDataManager.Changes"/> when the rows were fetched; 0 when they must not be cached.</summary>
    int _asOf;

    public StaticDataBase? Row(string table, TKey key) =>
        Rows(table) is { } rows && key is not null && rows.TryGetValue(key, out var row) ? row : null;

    public Dictionary<TKey, StaticDataBase>? Rows(string table) => _asOf == StaticDataManager.Changes ? _rows : Fetch(table);

    Dictionary<TKey, StaticDataBase>? Fetch(string table)
    {
        var manager = StaticDataManager.Required;
        object? rows = typeof(TKey) == typeof(int) ? manager.GetIntTable(table) : manager.GetStrTable(table);
        _rows = (Dictionary<TKey, StaticDataBase>?)rows;
        _asOf = _rows is null || manager.IsGoing ? 0 : StaticDataManager.Changes;
        return _rows;
    }
}
