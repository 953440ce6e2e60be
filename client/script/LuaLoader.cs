using System;
using System.IO;
using System.Linq;
using Engine;
using OrbFS;
using Scripting;

namespace Veltra.Framework.Lua;

/// <summary>Finds script files on the disk, by the search patterns and nowhere but below <see cref="Root"/>.</summary>
public sealed class LuaLoader : LuaFiles
{
    static LuaLoader() => Game.Ended += static () => Root = null;

    /// <summary>The folder that holds "Assets". Without one, no file is found.</summary>
    public static string? Root { get; set; }

    /// <summary>The host's own scripts are there even when the disk has none.</summary>
    public override byte[]? ReadFile(string fileName) => _FindFile(fileName) is var path && File.Exists(path) ? File.ReadAllBytes(path) : base.ReadFile(fileName);

    /// <summary>The full path of a script; a rooted name is not tested for being there.</summary>
    public static string? _FindFile(string fileName)
    {
        if (fileName == "") return "";
        if (Root is not { } root) return null;
        var name = WithoutEnding(fileName);
        if (Path.IsPathRooted(name)) return name.Contains('\0') ? null : SafePath.Inside(root, Path.GetRelativePath(root, name + ".lua"));
        return Instance.SearchPaths.Select(pattern => SafePath.Inside(root, GetAssetPath(pattern.Replace("?", name)))).FirstOrDefault(File.Exists);
    }

    /// <summary>The path from its first "Assets/" on, or with that put before it.</summary>
    public static string GetAssetPath(string fullPath) => OrbFSUtils.GetAssetPath(fullPath, noCheckRoot: true);
}
