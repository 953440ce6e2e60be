using System.Collections.Generic;

namespace KZ;

/// <summary>A row class's memory of its table: a look-up compares one counter in place of hashing the table's name.</summary>
struct TableCache<TKey> where TKey : notnull
{
    Dictionary<TKey, StaticDataBase>? _rows;

    /// <summary>What <see cref="StaticDataManager.Changes"/> was when the rows were fetched; 0 when they may not be kept.</summary>
    int _asOf;

    public StaticDataBase? Row(string table, TKey key) => Rows(table) is { } rows && key is not null && rows.TryGetValue(key, out var row) ? row : null;

    public Dictionary<TKey, StaticDataBase>? Rows(string table) => _asOf == StaticDataManager.Changes ? _rows : Fetch(table);

    Dictionary<TKey, StaticDataBase>? Fetch(string table)
    {
        var manager = StaticDataManager.Required;
        _rows = (Dictionary<TKey, StaticDataBase>?)(typeof(TKey) == typeof(int) ? (object?)manager.GetIntTable(table) : manager.GetStrTable(table));
        _asOf = _rows is null || manager.IsGoing ? 0 : StaticDataManager.Changes;
        return _rows;
    }
}
