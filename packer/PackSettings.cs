using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;

namespace Packer;

/// <summary>The game's settings: lines <c>key = value</c> in any number of files.</summary>
public sealed class PackSettings
{
    record Setting(string Value, string File, int Line);

    readonly SortedDictionary<string, Setting> _settings = new(StringComparer.Ordinal);
    readonly PackErrors _errors;

    internal PackSettings(SourceFolder source, PackErrors errors)
    {
        _errors = errors;
        foreach (string file in source.Files("settings"))
            foreach (var (number, line) in TextLines.Read(file))
                Read(file, number, line);
    }

    internal IEnumerable<(string Key, string Value)> All => _settings.Select(pair => (pair.Key, pair.Value.Value));

    public string Get(string key, string otherwise = "") => _settings.TryGetValue(key, out var found) ? found.Value : otherwise;

    /// <summary>A whole number from 1 to <paramref name="most"/>; anything else is an error at the setting's line.</summary>
    public int Number(string key, int otherwise, int most)
    {
        if (!_settings.TryGetValue(key, out var found)) return otherwise;
        if (int.TryParse(found.Value, NumberStyles.None, CultureInfo.InvariantCulture, out int number) && number > 0 && number <= most)
            return number;
        Refuse(key, $"expected a whole number from 1 to {most}, found \"{found.Value}\"");
        return otherwise;
    }

    /// <summary>Reports something wrong with a setting where it is set.</summary>
    public void Refuse(string key, string reason)
    {
        var found = _settings[key];
        _errors.Add(found.File, found.Line, $"\"{key}\": {reason}");
    }

    void Read(string file, int number, string line)
    {
        int equals = line.IndexOf('=');
        if (equals <= 0)
        {
            _errors.Add(file, number, $"expected \"key = value\", found \"{line}\"");
            return;
        }
        string key = line[..equals].TrimEnd(), value = line[(equals + 1)..].TrimStart();
        if (_settings.TryGetValue(key, out var first) && first.Value != value)
            _errors.Add(file, number, $"\"{key}\" is \"{value}\" here and \"{first.Value}\" at {first.File}:{first.Line}");
        else
            _settings.TryAdd(key, new Setting(value, file, number));
    }
}
