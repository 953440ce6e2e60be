using System;
using System.Collections.Generic;
using System.Linq;
using System.Text.Json.Serialization;
using Engine;

namespace Nimbo;

/// <summary>
/// The files that go into one folder. An index uses only the list. The database of downloads uses a map by path, which is built from the
/// list on first use and written back to it for a save.
/// </summary>
public sealed class NimboFilePackage
{
    /// <summary>Updated only by <see cref="AddFile"/>.</summary>
    public int Count, totalSize;

    public string? filePackageAlias;

    /// <summary>Relative to the persistent folder.</summary>
    public string? filePackageDestDir;

    public List<NimboFile?>? nimboFileList;

    Dictionary<string, NimboFile>? _byPath;

    public NimboFilePackage(string alias)
    {
        filePackageAlias = alias;
        filePackageDestDir = "";
        nimboFileList = [];
        _byPath = [];
    }

    /// <summary>Sets no defaults: a deserialized package has only what its JSON holds.</summary>
    [JsonConstructor]
    NimboFilePackage() { }

    Dictionary<string, NimboFile> ByPath => _byPath is { Count: > 0 } ? _byPath : _byPath = MapOfList();

    public void AddFile(NimboFile file)
    {
        (nimboFileList ??= []).Add(file);
        totalSize += file.FileSize;
        Count = nimboFileList.Count;
    }

    /// <summary>Replaces a file with the same path.</summary>
    public void AddClientFile(NimboFile file) => ByPath[file.NimBoFilePath] = file;

    public NimboFile? FindFileByName(string path) => ByPath.GetValueOrDefault(path);

    /// <summary>Writes the map back to a new list, so that a reader of the old list isn't disturbed.</summary>
    public void ClientSyncFiles()
    {
        if (_byPath is not null) nimboFileList = [.. _byPath.Values];
        else Log.Line("w?");
    }

    /// <summary>Also removes them from the list; otherwise an emptied map would be refilled from it.</summary>
    internal void RemoveClientFiles(Func<NimboFile, bool> match)
    {
        foreach (var file in ByPath.Values.Where(match).ToList()) _byPath!.Remove(file.NimBoFilePath);
        ClientSyncFiles();
    }

    Dictionary<string, NimboFile> MapOfList()
    {
        var map = new Dictionary<string, NimboFile>(nimboFileList?.Count ?? 0);
        foreach (var file in nimboFileList ?? [])
        {
            if (file is not null && !map.TryAdd(file.NimBoFilePath, file))
                Log.Line($"The package {filePackageAlias} lists {file.NimBoFilePath} twice");
        }
        return map;
    }
}
