/*
 * Checks a pack's design tables cell by cell before the package is laid out. Run picks the tables
 * that the schema knows and makes one instance for each, since the keys and unknown columns seen
 * so far belong to a single file. ReadRows then walks the JSON once with a forward-only reader,
 * which ReadCells and WhyUnreadable get by reference, while CheckKey judges the row names.
 * Findings go to the pack's errors and warnings, so one run can report several before Pack.Make
 * throws.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.IO;
using System.Linq;
using System.Reflection;
using System.Text;
using System.Text.Json;
using Engine;
using KZ;

namespace Packer;

/// <summary>
/// Reads a design table as the game will. What would cost the game the table or a row is an error; what it would ignore is a warning.
/// </summary>
sealed class TableCheck
{
    readonly Pack _pack;
    readonly IReadOnlySet<string> _assets;
    readonly string _file, _table;
    readonly byte[] _text;
    readonly bool _hasIntKeys;
    readonly Dictionary<string, PropertyInfo> _columns;

    /// <summary>The rows so far: their keys as the game reads them, and as they are written.</summary>
    readonly Dictionary<object, string> _keys = [];

    /// <summary>The positions of the cells that belong to no column, by their names.</summary>
    readonly Dictionary<string, List<long>> _strangers = [];

    TableCheck(Pack pack, IReadOnlySet<string> assets, string file, bool hasIntKeys)
    {
        _pack = pack;
        _assets = assets;
        _file = file;
        _table = Path.GetFileNameWithoutExtension(file);
        // ReadAllText drops a byte order mark, which Utf8JsonReader would reject. The reader's
        // offsets count bytes in this array, so LineAt must use the same one.
        _text = Encoding.UTF8.GetBytes(File.ReadAllText(file));
        _hasIntKeys = hasIntKeys;
        var row = StaticDataHelper.GetInsByHashId(StaticDataBase.BKDRHash(_table))!;
        _columns = row.GetType().GetProperties().ToDictionary(column => column.Name);
    }

    /// <param name="assets">The paths in the asset map.</param>
    public static void Run(Pack pack, IReadOnlySet<string> assets)
    {
        var tables = StaticDataHelper.Catalogue().ToDictionary(table => table.Name, table => table.IntKeys);
        foreach (string file in pack.Tables.Where(file => Path.GetFileName(file) != BundleRules.FileName))
        {
            string name = Path.GetFileNameWithoutExtension(file);
            if (!tables.TryGetValue(name, out bool hasIntKeys))
                pack.Warnings.Add(file, 1, $"the schema has no table {name}{NameHint.For(name, tables.Keys)}");
            else if (pack.ReadJson(file, JsonValueKind.Object) != null)
                new TableCheck(pack, assets, file, hasIntKeys).ReadRows();
        }
    }

    void ReadRows()
    {
        var json = new Utf8JsonReader(_text);
        // Steps onto the root's opening brace; the loop ends at the closing one, which is no
        // property name.
        json.Read();
        while (json.Read() && json.TokenType == JsonTokenType.PropertyName)
        {
            string row = json.GetString()!;
            CheckKey(row, json.TokenStartIndex);
            json.Read();
            if (json.TokenType == JsonTokenType.StartObject) ReadCells(row, ref json);
            else _pack.Errors.Add(_file, LineAt(json.TokenStartIndex), $"row \"{row}\" is not an object of cells");
            // Passes over an array that stands where a row should. After ReadCells the reader is
            // on the row's closing brace, and this does nothing.
            json.Skip();
        }
        // An unknown column gets one warning, at its first cell, however many rows have it.
        foreach (var (name, places) in _strangers)
        {
            string others = places.Count > 1 ? $" ({places.Count} rows have it)" : "";
            _pack.Warnings.Add(_file, LineAt(places[0]), $"{_table} has no column {name}{NameHint.For(name, _columns.Keys)}{others}");
        }
    }

    /// <summary>
    /// Keys are compared as the game reads them: with whole-number keys, "7" and "07" both become
    /// 7, which is an error, while "7" twice is only a warning. Text keys collide only when they
    /// are written alike.
    /// </summary>
    void CheckKey(string row, long at)
    {
        object key = row;
        if (_hasIntKeys)
        {
            if (!int.TryParse(row, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number))
            {
                _pack.Errors.Add(_file, LineAt(at), $"row \"{row}\": the keys of {_table} are whole numbers");
                return;
            }
            key = number;
        }
        if (_keys.TryAdd(key, row)) return;
        if (_keys[key] == row) _pack.Warnings.Add(_file, LineAt(at), $"{_table} has the row \"{row}\" twice; the later one counts");
        else _pack.Errors.Add(_file, LineAt(at), $"rows \"{_keys[key]}\" and \"{row}\" have the same key");
    }

    void ReadCells(string row, ref Utf8JsonReader json)
    {
        while (json.Read() && json.TokenType == JsonTokenType.PropertyName)
        {
            string name = json.GetString()!;
            long at = json.TokenStartIndex;
            json.Read();
            if (!_columns.TryGetValue(name, out var column))
            {
                if (!_strangers.TryGetValue(name, out var places)) _strangers[name] = places = [];
                places.Add(at);
            }
            else if (WhyUnreadable(column, ref json) is { } reason)
                _pack.Errors.Add(_file, LineAt(at), $"row \"{row}\", column {name}: {reason}");
            else if (column.IsDefined(typeof(AssetPathAttribute)) && LeadsNowhere(Cells.Text(ref json)))
                _pack.Warnings.Add(_file, LineAt(at), $"row \"{row}\", column {name}: no asset lies at \"{Cells.Text(ref json)}\"");
            // Steps over a nested object or array, so that the names inside it aren't taken for
            // columns of this row.
            json.Skip();
        }
    }

    /// <summary>
    /// Reads the cell only to see whether that throws, and drops the value. A column that is
    /// neither text nor int is read as a float.
    /// </summary>
    static string? WhyUnreadable(PropertyInfo column, ref Utf8JsonReader cell)
    {
        bool isText = column.PropertyType == typeof(string);
        try
        {
            if (isText) Cells.Text(ref cell);
            else if (column.PropertyType == typeof(int)) Cells.Int(ref cell);
            else Cells.Float(ref cell);
            return null;
        }
        catch (Exception e) when (e is FormatException or OverflowException)
        {
            return $"expected a {(isText ? "text" : "number")}, found {Encoding.UTF8.GetString(cell.ValueSpan)}";
        }
    }

    bool LeadsNowhere(string path) => !SDHelper.GetSDIsZeroString(path) && !_assets.Contains(ResourcesLoad.GetMappedPath(path));

    int LineAt(long offset) => _text.AsSpan(0, (int)offset).Count((byte)'\n') + 1;
}
