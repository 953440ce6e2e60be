using System.IO;
using Engine;
using OrbFS;

namespace KZ;

/// <summary>The bundles of the start-up. They are opened before there is an asset map, so they can't depend on other bundles.</summary>
static class BootBundle
{
    public static string PathOf(string name) => OrbFSUtils.GetApplicationStreamPath() + KZAssetBundleUtils.GetPlatBundlePath(name);

    /// <summary>The downloaded copy, else the packaged one. Logs an error and returns null when neither can be read.</summary>
    public static AssetBundle? Load(string path)
    {
        var bundle = KZAssetBundleUtils.LoadABFromFileBeforeHotupdate(path, true);
        if (!bundle) Log.Error($"The game can't start without {path}");
        return bundle;
    }

    public static SceneObject Template(this AssetBundle bundle, string name)
    {
        var template = bundle.LoadAsset<SceneObject>(name);
        if (!template) throw new FileNotFoundException($"{bundle.Name} has no template {name}");
        return template;
    }
}
