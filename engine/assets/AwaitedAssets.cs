using System;
using System.Collections.Generic;
using System.IO;

namespace Engine;

/// <summary>
/// Placeholders for assets that are referred to before their bundle is loaded. A placeholder equals null until the bundle
/// fills it. They are held weakly here, so one that is no longer referenced is collected.
/// </summary>
static class AwaitedAssets
{
    static readonly Dictionary<string, Dictionary<(string Path, Type Class), WeakReference<EngineObject>>> s_bundles =
        new(StringComparer.OrdinalIgnoreCase);

    /// <summary>Incremented whenever placeholders have been filled, so that caches can notice it.</summary>
    public static int Arrivals { get; private set; }

    public static EngineObject? Get(string bundle, string path, Type type)
    {
        if (!s_bundles.TryGetValue(bundle, out var assets)) s_bundles[bundle] = assets = [];
        var key = (path.ToLowerInvariant(), type);
        if (assets.TryGetValue(key, out var held) && held.TryGetTarget(out var asset)) return asset;
        asset = Empty(type);
        if (asset is null) return null;
        asset.LastName = Path.GetFileNameWithoutExtension(path);
        assets[key] = new(asset);
        return asset;
    }

    /// <summary>Loads the bundle's assets into their placeholders. Placeholders for assets that it lacks keep waiting.</summary>
    public static void Fill(AssetBundle bundle)
    {
        if (!s_bundles.TryGetValue(bundle.Name, out var assets)) return;
        var arrived = new List<PackedAsset>();
        foreach (var (key, held) in assets)
        {
            if (!held.TryGetTarget(out var awaited)) assets.Remove(key);
            else if (bundle.Find(key.Path, a => a.Class == key.Class) is { } asset)
            {
                assets.Remove(key);
                asset.Adopt(awaited);
                arrived.Add(asset);
            }
        }
        foreach (var asset in arrived) asset.Load();
        if (arrived.Count > 0) Arrivals++;
    }

    /// <summary>A new object of that class without content.</summary>
    public static EngineObject? Empty(Type type)
    {
        try
        {
            var asset = type == typeof(SceneObject)
                ? new SceneObject(new Transform())
                : (EngineObject)Activator.CreateInstance(type, nonPublic: true)!;
            asset.State = EngineObject.Life.Awaited;
            // A template has its transform from the start, and others may refer to that one too.
            if (asset is SceneObject template) template.TransformField.State = EngineObject.Life.Awaited;
            return asset;
        }
        catch (Exception e)
        {
            Log.Exception(e.InnerException ?? e, type.Name);
            return null;
        }
    }

    /// <summary>The component of that class on a template's root. A placeholder template gets a placeholder component.</summary>
    public static Component? PartOf(SceneObject template, Type type)
    {
        var part = template.ComponentList.Find(type.IsInstanceOfType);
        if (part is not null || template.State != EngineObject.Life.Awaited) return part;
        if (Empty(type) is not Component placeholder) return null;
        template.AttachRaw(placeholder);
        return placeholder;
    }

    public static void Reset() => s_bundles.Clear();
}
