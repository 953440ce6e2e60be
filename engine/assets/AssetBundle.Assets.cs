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

    /// <summary>Sorted by path; damaged assets are left out.</summary>
    public EngineObject[] LoadAllAssets()
    {
        RequireAlive();
        return [.. _assets.Select(a => a.Load()).OfType<EngineObject>()];
    }

    /// <summary>
    /// Weakens the references to all loaded assets, runs the garbage collector, and keeps the assets that survive it. The freed memory goes
    /// back to the system.
    /// </summary>
    internal static void DropUnused()
    {
        var loosened = Loosen();
        // Other kinds of collections keep the memory for later.
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        foreach (var (asset, held) in loosened)
        {
            if (!held.TryGetTarget(out var used)) continue;
            asset.Adopt(used);
            // A reference doesn't mean that it is still shown: much stays loaded from one scene to the next.
            if (used is Texture2D { IsIdle: true } picture) picture.Evict();
        }
        GC.WaitForPendingFinalizers();
        DeviceObject.FreeLost();
        TextureUploads.FreeDeleted();
        NativeHeap.Trim();
    }

    internal static void PrefetchPictures()
    {
        foreach (var asset in s_loaded.SelectMany(static b => b._assets))
            if (asset.IsLoaded && asset.Object is Texture2D picture) picture.Prefetch();
    }

    /// <summary>Not inlined, so that no local variable of the caller keeps an asset alive during the collection.</summary>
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

    /// <summary>Looks an asset up by its full path, with or without extension.</summary>
    internal PackedAsset? Find(string path, Func<PackedAsset, bool> suits) =>
        Named(path).FirstOrDefault(a => AssetPath.Fits(a.Path, path) && suits(a));

    /// <summary>The candidates for a name, by file name. A dot in the name may start an extension or be part of the file name.</summary>
    IEnumerable<PackedAsset> Named(string name)
    {
        _byFile ??= _assets.ToLookup(a => Path.GetFileNameWithoutExtension(a.Path), StringComparer.OrdinalIgnoreCase);
        return _byFile[Path.GetFileNameWithoutExtension(name)].Concat(Path.HasExtension(name) ? _byFile[Path.GetFileName(name)] : []);
    }
}
