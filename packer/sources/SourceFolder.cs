using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.IO;
using System.Linq;

namespace Packer;

/// <summary>The folder of readable content. Lists its files in ordinal order, without hidden ones.</summary>
public sealed class SourceFolder(string root)
{
    readonly ConcurrentDictionary<string, bool> _listed = [];

    public string Root { get; } = root.Replace('\\', '/').TrimEnd('/');

    /// <summary>The outermost folders that <see cref="Files"/> was called for. Importers on several threads add to them.</summary>
    internal IEnumerable<string> Listed => _listed.Keys;

    /// <summary>All files below a sub-folder, as paths that start with the root.</summary>
    public IReadOnlyList<string> Files(string folder)
    {
        _listed[folder.Split('/')[0]] = true;
        string path = $"{Root}/{folder}";
        if (!Directory.Exists(path))
            return [];
        return Directory.EnumerateFiles(path, "*", SearchOption.AllDirectories)
            .Select(file => file.Replace('\\', '/'))
            .Where(file => !file[Root.Length..].Contains("/."))
            .Order(StringComparer.Ordinal)
            .ToArray();
    }

    /// <summary>The file of this name in the folder of another file or the nearest one above; null if there is none.</summary>
    public string? Nearest(string name, string file)
    {
        string folder = file;
        while (folder.Length > Root.Length)
        {
            folder = folder[..folder.LastIndexOf('/')];
            if (File.Exists($"{folder}/{name}")) return $"{folder}/{name}";
        }
        return null;
    }
}
