using System;
using System.Collections.Generic;
using System.Linq;
using System.Text.Json.Serialization;
using Engine;

namespace Nimbo;

/// <summary>
/// Files that go into one folder. In an index the list is its content. In the database of downloads it is a map by path,
/// which is made from the list when first needed and written back to it for a save.
/// </summary>
public sealed class NimboFilePackage
{
    /// <summary>Kept by <see cref="AddFile"/> alone.</summary>
    public int Count, totalSize;

    public string? filePackageAlias;

    /// <summary>Relative to the persistent folder.</summary>
    public string? filePackageDestDir;

    public List<NimboFile?>? nimboFileList;

    Dictionary<string, NimboFile>? _byPath;

    public NimboFilePackage(string alias) => (filePackageAlias, filePackageDestDir, nimboFileList, _byPath) = (alias, "", [], []);

    /// <summary>A package that is read has only what its text holds.</summary>
    [JsonConstructor]
    NimboFilePackage() { }

    Dictionary<string, NimboFile> ByPath => _byPath is { Count: > 0 } ? _byPath : _byPath = MapOfList();

    public void AddFile(NimboFile file)
    {
        (nimboFileList ??= []).Add(file);
        totalSize += file.FileSize;
        Count = nimboFileList.Count;
    }

    /// <summary>Takes the place of a file with the same path.</summary>
    public void AddClientFile(NimboFile file) => ByPath[file.NimBoFilePath] = file;

    public NimboFile? FindFileByName(string path) => ByPath.GetValueOrDefault(path);

    /// <summary>Writes the map back to the list. The list is a new one: who holds the old one may go on reading it.</summary>
    public void ClientSyncFiles()
    {
        if (_byPath is not null) nimboFileList = [.. _byPath.Values];
        else Log.Line("w?");
    }

    /// <summary>From the list as well, which would fill an emptied map again.</summary>
    internal void RemoveClientFiles(Func<NimboFile, bool> match)
    {
        foreach (var file in ByPath.Values.Where(match).ToList()) _byPath!.Remove(file.NimBoFilePath);
        ClientSyncFiles();
    }

    Dictionary<string, NimboFile> MapOfList()
    {
        var map = new Dictionary<string, NimboFile>(nimboFileList?.Count ?? 0);
        foreach (var file in nimboFileList ?? [])
            if (file is not null && !map.TryAdd(file.NimBoFilePath, file)) Log.Line($"The package {filePackageAlias} lists {file.NimBoFilePath} twice");
        return map;
    }
}
