using System;
using System.Collections.Generic;
using System.Linq;
using Veltra.Collections;

namespace Veltra.Framework;

/// <summary>Where the script host looks for scripts besides its own folders: patterns with a "?" for the module's path.</summary>
public sealed class VeltraSetting : ISetting
{
    const string PatternEnd = "/?.lua";

    ObservableList<string?> _luaSearchPaths = [];
    string? _luaConfigPath, _luaThriftPath;
    [NonSerialized] List<string>? _allSearchPaths;

    public string? luaConfigPath
    {
        get => _luaConfigPath;
        set => Change(ref _luaConfigPath, value);
    }

    public string? luaThriftPath
    {
        get => _luaThriftPath;
        set => Change(ref _luaThriftPath, value);
    }

    public void Initialize()
    {
        _luaSearchPaths ??= [];
        _luaSearchPaths.onChanged += () => SettingManager.SetDirty(this);
    }

    /// <summary>The list itself, not a copy: changing it changes the setting.</summary>
    public ObservableList<string?> GetSearchPaths() => _luaSearchPaths;

    public void InitAllSearchPaths() => _allSearchPaths =
    [
        .. from path in _luaSearchPaths.Concat([_luaConfigPath, _luaThriftPath])
           where !string.IsNullOrEmpty(path)
           select _AdjustPath(path),
    ];

    /// <summary>The folders of all patterns as of the last <see cref="InitAllSearchPaths"/>; null before the first.</summary>
    public List<string>? GetAllSearchPaths() => _allSearchPaths;

    static string _AdjustPath(string path)
    {
        var at = path.IndexOf(PatternEnd, StringComparison.Ordinal);
        return at >= 0 ? path.Remove(at, PatternEnd.Length) : path;
    }

    void Change(ref string? path, string? value)
    {
        path = value;
        SettingManager.SetDirty(this);
    }
}
