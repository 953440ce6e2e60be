/*
 * Supplies the bundle-specific steps of the update that AbstractHotfix runs. Once the new manifest
 * is downloaded, CompareVersion picks the bundles to fetch and stores the new hashes, which Check
 * then compares with the downloaded content. Check therefore relies on CompareVersion having run
 * earlier in the same update.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Security.Cryptography;
using Engine;
using KZ;
using Veltra.Core.FileSystem;

namespace Veltra.Framework;

/// <summary>Updates asset bundles, which the manifest bundle lists with their hashes.</summary>
public sealed class AssetBundleHotfix : AbstractHotfix<AssetBundleHotfix>
{
    /// <summary>The hashes of the new bundles.</summary>
    Dictionary<string, string?> _remote = [];

    public override void Init()
    {
        RootUri = Deployment.Current.HotfixAddress;
        NetType = NetType.FTP;
        HotfixName = "AssetBundleHotFix";
        SetCredentials(Deployment.Current.HotfixUser, Deployment.Current.HotfixPassword);
    }

    public override void Final() { }

    public override string GetVersionName() => ManifestBundle.Name;

    public override string SwitchLocalFileName(string name) => OuterPackage.GetRealPath(name);

    /// <summary>
    /// The name is appended directly, so RootUri must end in '/'.
    /// </summary>
    public override string SwitchRemoteFileName(string name) => RootUri + name;

    public override List<string> NoVersionFiles() => [AssetMapXml.FileName];

    public override List<string>? CompareVersion(string versionFile)
    {
        if (Hashes(versionFile) is not { } remote)
        {
            Fail("get remote assetbundlemanifest fail");
            return null;
        }
        _remote = remote;
        // A local manifest that can't be read counts as empty, so all remote bundles are fetched.
        var local = Hashes(VFileSystem.GetABReadRealPath(GetVersionName())) ?? [];
        // With remote a=1, b=2, c=null and local a=1, b=3, the result is b and c. Bundles that
        // only the local manifest has are ignored.
        return [.. remote.Where(bundle => bundle.Value is null || local.GetValueOrDefault(bundle.Key) != bundle.Value).Select(bundle => bundle.Key)];
    }

    protected override void Check(string name, Stream content)
    {
        if (_remote.GetValueOrDefault(name) is { } hash && Convert.ToHexString(SHA256.HashData(content)) != hash)
            throw new InvalidDataException($"{name} doesn't have the hash of the manifest");
    }

    /// <summary>The hashes of all bundles in a manifest. Null when it can't be read.</summary>
    static Dictionary<string, string?>? Hashes(string path)
    {
        try
        {
            var manifest = ManifestBundle.Load(path);
            if (manifest == null) return null;
            // Copies the hashes out before the manifest is destroyed.
            var hashes = manifest.Bundles.ToDictionary(name => name, manifest.Hash);
            SceneObject.DestroyNow(manifest);
            return hashes;
        }
        catch (InvalidDataException)
        {
            // Other exceptions pass through to the base class, which hands them to the callback.
            return null;
        }
    }
}
