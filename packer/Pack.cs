using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;
using KZ;
using OrbFS;

namespace Packer;

/// <summary>Turns a folder of readable content into an app package. This file: the run and what pack steps may add to it.</summary>
public sealed partial class Pack
{
    readonly List<PackAsset> _assets = [];
    readonly SortedDictionary<string, byte[]> _scripts = new(StringComparer.OrdinalIgnoreCase);
    readonly SortedDictionary<string, byte[]> _rawFiles = new(StringComparer.Ordinal);

    readonly PackedStore _blocks, _scriptStore;

    Pack(string source)
    {
        Source = new SourceFolder(source);
        Tables = Source.Files("tables");
        if (!Directory.Exists(source)) Errors.Add(source, 1, "there is no such folder");
        Settings = new PackSettings(Source, Errors);
        _blocks = new PackedStore(KZAssetBundleUtils.BLOCK_NODE_FORMAT, Settings, "package.bundles");
        _scriptStore = new PackedStore(OrbFSConst.ORBFS_NODE_FORMAT, Settings, "package.scripts", OrbFSConst.ORBFS_PASSWORD);
    }

    public SourceFolder Source { get; }
    public PackErrors Errors { get; } = new();
    public PackSettings Settings { get; }

    /// <summary>The design tables as their authors wrote them; an update's hold only the rows that it changes.</summary>
    internal IReadOnlyList<string> Tables { get; init; }

    /// <summary>Content that is packed, but won't look as its author meant it.</summary>
    public PackErrors Warnings { get; } = new();

    /// <summary>
    /// Writes the package and returns its entries. If the content has errors, throws a <see cref="PackException"/> that lists
    /// them all; an older package and its update then stay as they were.
    /// </summary>
    public static IReadOnlyList<PackedFile> Run(PackOptions options)
    {
        Modules.Add(typeof(Pack).Assembly, typeof(OrbFSConst).Assembly);
        var pack = new Pack(options.Source);
        var files = pack.Make();
        pack.WarnOfOversights();
        // The package is written last, because its timestamp tells whether both are up to date.
        if (options.WithUpdate) pack.MakeUpdate(files).Write(options.UpdateFolder);
        files.Write(options.Output);
        foreach (var warning in pack.Warnings.All) options.Warn?.Invoke(warning);
        return files.List;
    }

    public void Add(PackAsset asset) => _assets.Add(asset);

    /// <summary>Adds a script under the path that <c>require</c> uses, with its extension.</summary>
    public void AddScript(string path, byte[] bytes)
    {
        if (!_scripts.TryAdd(path, bytes)) Errors.Add($"{Source.Root}/scripts/{path}", 1, "there is another script of this name");
    }

    /// <summary>Adds a file that the game reads out of the package as it is.</summary>
    public void AddRawFile(string path, byte[] bytes)
    {
        string name = Path.GetFileName(path);
        if (path.Contains(OrbFSConst.ORBFS_PACKAGE_TAG, StringComparison.OrdinalIgnoreCase))
            Errors.Add(path, 1, $"\"{OrbFSConst.ORBFS_PACKAGE_TAG}\" marks the files of the script store");
        else if (path.StartsWith(KZAssetBundleUtils.PLATFORM_FOLDER, StringComparison.Ordinal))
            Errors.Add(path, 1, "this folder is for bundles");
        else if (_rawFiles.Keys.FirstOrDefault(other => Path.GetFileName(other) == name) is { } other)
            Errors.Add(path, 1, $"updates can't tell it from {other}: they go by the bare name");
        else
            _rawFiles.Add(path, bytes);
    }

    PackageFiles Make()
    {
        ImportFiles();
        ReadScripts();
        foreach (var (step, _) in Modules.Marked<PackStepAttribute>()) step.CreateDelegate<Action<Pack>>()(this);
        CompileTrees();
        TableCheck.Run(this, MapAssets().abnodes.Select(asset => asset.path!).ToHashSet());
        Errors.ThrowIfAny();
        var files = Lay();
        Errors.ThrowIfAny();
        return files;
    }
}
