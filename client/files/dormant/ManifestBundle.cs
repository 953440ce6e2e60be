using System.IO;
using Engine;

namespace Veltra.Framework;

static class ManifestBundle
{
    /// <summary>The name of the bundle, and so of its file.</summary>
    public const string Name = "Android";

    /// <summary>
    /// Takes the manifest out of a bundle and closes the bundle. Null when it holds none; throws when the file can't be opened as a
    /// bundle.
    /// </summary>
    /// <param name="path">As the engine takes it, see <see cref="VFileSystem.GetABReadRealPath"/>.</param>
    public static BundleManifest? Load(string path)
    {
        var bundle = AssetBundle.LoadFromFile(path);
        if (bundle == null) throw new InvalidDataException("not Find main assetBundle");
        var manifest = bundle.LoadAsset<BundleManifest>(BundleManifest.AssetName);
        bundle.Unload(false);
        return manifest;
    }
}
