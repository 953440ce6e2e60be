using System;
using System.Collections.Generic;
using System.Linq;

namespace Engine;

/// <summary>
/// A file of assets and scenes. Opening it reads only its directory; each asset is read on demand.
/// Bundles that refer to each other can be loaded in any order.
/// </summary>
public sealed partial class AssetBundle : EngineObject
{
    static readonly List<AssetBundle> s_loaded = [];

    internal readonly BundleFile File;
    internal readonly ReadNotes Notes;

    AssetBundle(BundleFile file)
    {
        File = file;
        Notes = new(file.Name);
        base.Name = file.Name;
        _assets = [.. file.Assets.Select(entry => new PackedAsset(this, entry))];
    }

    /// <summary>Sorted by path.</summary>
    public string[] ScenePaths
    {
        get
        {
            RequireAlive();
            return [.. File.Scenes.Select(s => s.Path)];
        }
    }

    /// <summary>The most recently loaded bundle first, because its content overrides that of earlier ones.</summary>
    internal static IEnumerable<AssetBundle> Loaded => Enumerable.Reverse(s_loaded);

    /// <summary>
    /// Opens the bundle at an offset in a file or in the app package. Null, with an error line, when it is missing or damaged.
    /// Opening the same bundle again gives a second, independent instance.
    /// </summary>
    public static AssetBundle? LoadFromFile(string path, long offset = 0) => TryAdd(() => new BundleFile(path, offset), path, offset);

    public static BundleRequest LoadFromFileAsync(string path, long offset = 0) => new(path, offset);

    /// <summary>Reads a whole bundle and tests its checksums, without loading or logging anything.</summary>
    /// <returns>What is wrong with it, or null when it is intact.</returns>
    public static string? FindDamage(string path, long offset = 0)
    {
        try
        {
            using var file = new BundleFile(path, offset);
            file.Verify();
            return null;
        }
        catch (Exception e) { return e.Message; }
    }

    /// <summary>Closes the bundle.</summary>
    /// <param name="withAssets">True destroys its assets, also those that are in use; false keeps the loaded ones alive.</param>
    public void Unload(bool withAssets)
    {
        RequireAlive();
        foreach (var asset in _assets)
        {
            if (withAssets) asset.Destroy();
            else if (asset.IsAwaited) asset.Load();
        }
        s_loaded.Remove(this);
        File.Dispose();
        State = Life.Destroyed;
    }

    internal static AssetBundle? TryAdd(Func<BundleFile> open, string path, long offset)
    {
        try { return Add(open()); }
        catch (Exception e)
        {
            Log.Error($"{path} at {offset}: {e.Message}");
            return null;
        }
    }

    internal static AssetBundle Add(BundleFile file)
    {
        var bundle = new AssetBundle(file);
        SavedType.Prepare(file.Classes);
        s_loaded.Add(bundle);
        AwaitedAssets.Fill(bundle);
        return bundle;
    }

    internal static void Reset()
    {
        foreach (var bundle in s_loaded.ToArray()) bundle.Unload(true);
        AwaitedAssets.Reset();
    }
}
