using System;
using System.Collections.Generic;
using System.Linq;

namespace Engine;

/// <summary>
/// A file of assets and scenes. Opening it reads what there is; the assets themselves are read when they are asked for.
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

    /// <summary>In the order of their names.</summary>
    public string[] ScenePaths { get { RequireAlive(); return [.. File.Scenes.Select(s => s.Path)]; } }

    /// <summary>The latest first: what it brings takes the place of older content.</summary>
    internal static IEnumerable<AssetBundle> Loaded => Enumerable.Reverse(s_loaded);

    /// <summary>
    /// Opens a bundle that lies in a file, or in the app package, at an offset. None, with an error line, when there is none.
    /// One that is loaded already is loaded a second time, independent of the first.
    /// </summary>
    public static AssetBundle? LoadFromFile(string path, long offset = 0) => TryAdd(() => new BundleFile(path, offset), path, offset);

    public static BundleRequest LoadFromFileAsync(string path, long offset = 0) => new(path, offset);

    /// <summary>Closes the bundle. Its assets live on, or are none wherever they are used.</summary>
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
