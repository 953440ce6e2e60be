using System;
using System.Collections.Generic;
using System.Globalization;
using System.Text;
using System.Text.Json;
using Engine;

namespace KZ;

/// <summary>The rows of one table, in the order of its JSON text. Only the map for the table's kind of key is filled.</summary>
sealed class TableRows
{
    readonly string _name;

    /// <summary>
    /// The spelling of int keys that are written unusually, such as "+7" or "007". The same spelling again replaces the row; another
    /// spelling of the same number is an error.
    /// </summary>
    Dictionary<int, string>? _oddNames;

    public Dictionary<int, StaticDataBase> ByInt { get; } = [];
    public Dictionary<string, StaticDataBase> ByText { get; } = [];

    /// <summary>Throws at the first error in the text.</summary>
    public TableRows(string name, ReadOnlySpan<byte> utf8, bool intKeys)
    {
        _name = name;
        uint hash = StaticDataBase.BKDRHash(name);
        if (StaticDataHelper.GetInsByHashId(hash) is null) throw new FormatException("the schema has no such table");

        var json = new Utf8JsonReader(utf8.StartsWith(Encoding.UTF8.Preamble) ? utf8[Encoding.UTF8.Preamble.Length..] : utf8);
        if (!json.Read() || json.TokenType != JsonTokenType.StartObject) throw new FormatException("a table is one object of rows");
        while (json.Read() && json.TokenType == JsonTokenType.PropertyName)
        {
            string key = json.GetString()!;
            var row = StaticDataHelper.GetInsByHashId(hash)!;
            Fill(row, key, ref json);
            if (intKeys) AddByInt(key, row);
            else if (!ByText.TryAdd(key, row)) Replace(ByText, key, row);
        }
        json.Read(); // throws when anything follows the table
    }

    static void Fill(StaticDataBase row, string key, ref Utf8JsonReader json)
    {
        if (!json.Read() || json.TokenType != JsonTokenType.StartObject)
            throw new FormatException($"row \"{key}\" is not an object of cells");
        try
        {
            row.Load(ref json);
        }
        catch (Exception fault) when (fault is FormatException or OverflowException)
        {
            throw new FormatException($"row \"{key}\": {fault.Message}", fault);
        }
    }

    void AddByInt(string name, StaticDataBase row)
    {
        if (!int.TryParse(name, NumberStyles.Integer, CultureInfo.InvariantCulture, out int key)) return;
        if (ByInt.TryAdd(key, row))
        {
            if (!IsUsual(name, key)) (_oddNames ??= [])[key] = name;
            return;
        }
        string earlier = _oddNames?.GetValueOrDefault(key) ?? key.ToString(CultureInfo.InvariantCulture);
        if (name != earlier) throw new FormatException($"rows \"{earlier}\" and \"{name}\" have the same key");
        Replace(ByInt, key, row);
    }

    static bool IsUsual(string name, int key)
    {
        Span<char> usual = stackalloc char[11];
        return key.TryFormat(usual, out int length, provider: CultureInfo.InvariantCulture) && usual[..length].SequenceEqual(name);
    }

    void Replace<TKey>(Dictionary<TKey, StaticDataBase> rows, TKey key, StaticDataBase row) where TKey : notnull
    {
        Log.Warning($"Table {_name} has the row \"{key}\" twice; the later one counts");
        rows[key] = row;
    }
}
