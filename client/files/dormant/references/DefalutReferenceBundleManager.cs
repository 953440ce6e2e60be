/*
 * Stores the record of each loaded bundle by name, with a second table from the bundle's instance
 * id to that name, and unloads a bundle once its counts permit it. Users give a bundle back
 * through UnuseAssetBundle, dependents through _UnDependAssetBundle. Both lower a count and may
 * end in Unload, which releases the bundle's own dependencies in turn. The two tables have to
 * change together.
 */
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Veltra.Framework.Asset;

/// <summary>Keeps the loaded bundles by name. Bundles that depend on each other are never unloaded.</summary>
public sealed class DefalutReferenceBundleManager(IAssetBundleLoader? bundleLoader) : AbstractReferenceBundleManager(bundleLoader)
{
    readonly Dictionary<string, AssetBundleReference> _nameLookUpABReference = [];
    readonly Dictionary<int, string> _idLookUpName = [];

    public override void UnuseAssetBundle(AssetBundle assetBundle, bool unloadAllLoadedObjects)
    {
        if (assetBundle == null) throw new VeltraException("DefalutReferenceBundleManager:Unuse assetBundle is null");
        if (!_idLookUpName.TryGetValue(assetBundle.InstanceId, out string? abName)) throw Unknown("_idLookUpName", assetBundle);
        if (!_nameLookUpABReference.TryGetValue(abName, out var reference)) throw Unknown("_nameLookUpABReference", assetBundle);
        reference.UnReference();
        // When A depends on B and one user holds both, giving back B leaves it with 0 references
        // and 1 dependency, so it stays. Giving back A then unloads A and, after it, B.
        if (reference.CanUnload) Unload(abName, reference, unloadAllLoadedObjects);
    }

    protected override void _UnDependAssetBundle(IReadOnlyList<string> abNames, bool unloadAllLoadedObjects)
    {
        foreach (string abName in abNames)
        {
            if (!_nameLookUpABReference.TryGetValue(abName, out var reference)) continue;
            reference.UnDepend();
            if (reference.CanUnload) Unload(abName, reference, unloadAllLoadedObjects);
        }
    }

    protected override void OnNewLoadedAssetBundle(string abName, AssetBundleReference reference)
    {
        _nameLookUpABReference.Add(abName, reference);
        _idLookUpName.Add(reference.AssetBundle.InstanceId, abName);
    }

    protected override void OnReferenceAssetBundle(string abName, AssetBundleReference reference) { }

    protected override void OnDependAssetBundle(string abName, AssetBundleReference reference) { }

    protected override bool TryGetAssetBundleReference(string abName, [NotNullWhen(true)] out AssetBundleReference? reference) =>
        _nameLookUpABReference.TryGetValue(abName, out reference);

    void Unload(string abName, AssetBundleReference reference, bool unloadAllLoadedObjects)
    {
        // The entries go first: the instance id is read while the bundle is still loaded, and the
        // walk through the dependencies can no longer find this bundle.
        _nameLookUpABReference.Remove(abName);
        _idLookUpName.Remove(reference.AssetBundle.InstanceId);
        reference.AssetBundle.Unload(unloadAllLoadedObjects);
        _UnDependAssetBundle(reference.Dependencies, unloadAllLoadedObjects);
    }

    static VeltraException Unknown(string table, AssetBundle assetBundle) =>
        new($"{table}:not found:{assetBundle.Name}:is not manager with DefalutReferenceBundleManager");
}
