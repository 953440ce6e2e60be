using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Runtime.CompilerServices;

namespace Engine;

public sealed partial class AssetBundle
{
    readonly PackedAsset[] _assets;
    readonly Dictionary<string, Type?> _classes = [];
    ILookup<string, PackedAsset>? _byFile;

    /// <summary>
    /// The first asset of that type. Its name is the full path or the file name, each with or without extension, in any case.
    /// </summary>
    public EngineObject? LoadAsset(string name, Type type) => Search(name, type)?.Load();

    public T? LoadAsset<T>(string name) where T : EngineObject => (T?)LoadAsset(name, typeof(T));

    public AssetRequest LoadAssetAsync(string name, Type type) => new(Search(name, type));

    /// <summary>All that can be read, in the order of their paths.</summary>
    public EngineObject[] LoadAllAssets()
    {
        RequireAlive();
        return [.. _assets.Select(a => a.Load()).OfType<EngineObject>()];
    }

    /// <summary>Lets go of all assets, looks which of them are still held elsewhere, and takes those back.</summary>
    internal static void DropUnused()
    {
        var loosened = Loosen();
        GC.Collect();
        foreach (var (asset, held) in loosened)
            if (held.TryGetTarget(out var used)) asset.Adopt(used);
    }

    /// <summary>In a call of its own, so that no local of the caller holds an asset.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    static List<(PackedAsset Asset, WeakReference<EngineObject> Held)> Loosen()
    {
        var loosened = new List<(PackedAsset, WeakReference<EngineObject>)>();
        foreach (var asset in s_loaded.SelectMany(b => b._assets))
            if (asset.Loosen() is { } held) loosened.Add((asset, held));
        return loosened;
    }

    internal PackedAsset? Search(string name, Type type)
    {
        RequireAlive();
        name = name.Replace('\\', '/');
        return Find(name, a => type.IsAssignableFrom(a.Class))
            ?? Named(name).FirstOrDefault(a => AssetPath.Fits(Path.GetFileName(a.Path.AsSpan()), name) && type.IsAssignableFrom(a.Class));
    }

    /// <summary>The asset under that very path, with or without extension.</summary>
    internal PackedAsset? Find(string path, Func<PackedAsset, bool> suits) => Named(path).FirstOrDefault(a => AssetPath.Fits(a.Path, path) && suits(a));

    /// <summary>Those whose file name may be the last part of the name.</summary>
    IEnumerable<PackedAsset> Named(string name)
    {
        _byFile ??= _assets.ToLookup(a => Path.GetFileNameWithoutExtension(a.Path), StringComparer.OrdinalIgnoreCase);
        return _byFile[Path.GetFileNameWithoutExtension(name)].Concat(Path.HasExtension(name) ? _byFile[Path.GetFileName(name)] : []);
    }
}
