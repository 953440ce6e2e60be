using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Scripting;

/// <summary>
/// Finds script files. The most recently created object is the <see cref="Instance"/>. This base class finds only the built-in scripts.
/// </summary>
public class LuaFiles
{
    public const string Folder = "LuaHost";
    public const string StartScript = "HostStart.lua";

    static LuaFiles? s_instance;

    readonly List<string> _searchPaths = [];

    static LuaFiles() => Game.Ended += Drop;

    public LuaFiles() => s_instance = this;

    public static LuaFiles Instance => s_instance ?? new LuaFiles();

    /// <summary>Patterns with "?" where the module's path goes.</summary>
    public IReadOnlyList<string> SearchPaths => _searchPaths;

    public static void Drop() => s_instance = null;

    /// <summary>Appends the pattern, unless it is there already.</summary>
    public void AddSearchPath(string pattern)
    {
        if (!_searchPaths.Contains(pattern)) _searchPaths.Add(pattern);
    }

    /// <summary>Null when there is no such file.</summary>
    public virtual byte[]? ReadFile(string fileName) => BaseScripts.All.GetValueOrDefault(WithoutEnding(fileName) + ".lua");

    /// <summary>A file that isn't a script, by its name with its ending. Null when there is no such file.</summary>
    public virtual byte[]? ReadData(string fileName) => null;

    /// <summary>A line for each place that was tried, as <c>require</c> lists them.</summary>
    public virtual string NotFoundText(string fileName) =>
        string.Concat(_searchPaths.Select(pattern => $"\n\tno file '{pattern.Replace("?", WithoutEnding(fileName))}'"));

    protected static string WithoutEnding(string fileName) =>
        fileName.EndsWith(".lua", StringComparison.Ordinal) ? fileName[..^4] : fileName;
}
