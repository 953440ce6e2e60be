using System;
using System.IO;
using System.Linq;
using Engine;
using OrbFS;
using Scripting;

namespace Veltra.Framework.Lua;

/// <summary>Finds script files on disk by the search patterns, and only below <see cref="Root"/>.</summary>
public sealed class LuaLoader : LuaFiles
{
    static LuaLoader() => Game.Ended += static () => Root = null;

    /// <summary>The folder that holds "Assets". Without one, no file is found.</summary>
    public static string? Root { get; set; }

    /// <summary>Falls back to the host's built-in scripts when the disk has no such file.</summary>
    public override byte[]? ReadFile(string fileName)
    {
        var path = _FindFile(fileName);
        return File.Exists(path) ? File.ReadAllBytes(path) : base.ReadFile(fileName);
    }

    /// <summary>The full path of a script, or null. For a rooted name it doesn't check that the file exists.</summary>
    public static string? _FindFile(string fileName)
    {
        if (fileName == "") return "";
        if (Root is not { } root) return null;
        var name = WithoutEnding(fileName);
        if (Path.IsPathRooted(name)) return name.Contains('\0') ? null : SafePath.Inside(root, Path.GetRelativePath(root, name + ".lua"));
        return Search(root, "?", name);
    }

    /// <summary>Looks in the folders of the search patterns, where the file's own ending takes the place of ".lua".</summary>
    public override byte[]? ReadData(string fileName) =>
        Root is { } root && Search(root, "?.lua", fileName) is { } path ? File.ReadAllBytes(path) : null;

    /// <summary>The path from its first "Assets/" on; a path without one gets it as a prefix.</summary>
    public static string GetAssetPath(string fullPath) => OrbFSUtils.GetAssetPath(fullPath, noCheckRoot: true);

    static string? Search(string root, string placeholder, string name) => Instance.SearchPaths
        .Select(pattern => SafePath.Inside(root, GetAssetPath(pattern.Replace(placeholder, name))))
        .FirstOrDefault(File.Exists);
}
