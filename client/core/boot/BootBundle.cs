using System.IO;
using Engine;
using OrbFS;

namespace KZ;

/// <summary>The bundles of the start. They are opened before there is an asset map, so each has to hold all that it shows.</summary>
static class BootBundle
{
    public static string PathOf(string name) => OrbFSUtils.GetApplicationStreamPath() + KZAssetBundleUtils.GetPlatBundlePath(name);

    /// <summary>The downloaded copy, else the packaged one; none, with a line in the log, when neither can be read.</summary>
    public static AssetBundle? Load(string path)
    {
        var bundle = KZAssetBundleUtils.LoadABFromFileBeforeHotupdate(path, true);
        if (!bundle) Log.Error($"The game can't start without {path}");
        return bundle;
    }

    public static SceneObject Template(this AssetBundle bundle, string name) =>
        bundle.LoadAsset<SceneObject>(name) is var template && template ? template : throw new FileNotFoundException($"{bundle.Name} has no template {name}");
}
