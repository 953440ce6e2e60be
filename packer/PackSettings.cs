/*
 * Gathers the pairs from the files in the settings folder into one table when it is constructed,
 * and answers lookups from that table afterwards. Each value is kept with its file and line, so
 * that an error can point to where it was written. Problems go to the shared PackErrors without
 * stopping the reading; Pack.Make throws later.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;

namespace Packer;

/// <summary>The game's settings: lines <c>key = value</c> in any number of files.</summary>
public sealed class PackSettings
{
    internal const string Folder = "settings";

    record Setting(string Value, string File, int Line);

    readonly SortedDictionary<string, Setting> _settings = new(StringComparer.Ordinal);
    readonly PackErrors _errors;

    internal PackSettings(SourceFolder source, PackErrors errors)
    {
        _errors = errors;
        foreach (string file in source.Files(Folder))
            foreach (var (number, key, value) in TextLines.ReadPairs(file, errors))
                Add(key, new Setting(value, file, number));
    }

    internal IEnumerable<(string Key, string Value)> All => _settings.Select(pair => (pair.Key, pair.Value.Value));

    public string Get(string key, string otherwise = "") => _settings.TryGetValue(key, out var found) ? found.Value : otherwise;

    /// <summary>A whole number from 1 to <paramref name="most"/>; anything else is an error at the setting's line.</summary>
    public int Number(string key, int otherwise, int most)
    {
        if (!_settings.TryGetValue(key, out var found)) return otherwise;
        // NumberStyles.None takes digits only, so "+5" and "1,000" are refused, as is a number too
        // big for an int. The fallback isn't held to the range.
        if (int.TryParse(found.Value, NumberStyles.None, CultureInfo.InvariantCulture, out int number) && number > 0 && number <= most)
            return number;
        Refuse(key, $"expected a whole number from 1 to {most}, found \"{found.Value}\"");
        return otherwise;
    }

    /// <summary>Reports an error at the line where the setting is set.</summary>
    public void Refuse(string key, string reason)
    {
        // The key must be set, since the indexer throws for a missing one.
        var found = _settings[key];
        _errors.Add(found.File, found.Line, $"\"{key}\": {reason}");
    }

    void Add(string key, Setting setting)
    {
        // The first value read stays. Repeating it is harmless; a different one is an error at the
        // later place.
        if (_settings.TryAdd(key, setting)) return;
        var first = _settings[key];
        if (first.Value == setting.Value) return;
        var reason = $"\"{key}\" is \"{setting.Value}\" here and \"{first.Value}\" at {first.File}:{first.Line}";
        _errors.Add(setting.File, setting.Line, reason);
    }
}
