/*
 * Loads a bundle together with its direct and indirect dependencies and counts who needs each one.
 * GetAssetBunlde takes a reference on the requested bundle, then LoadDependencies and
 * _LoadDepAssetBundle call each other to walk down what it needs. The derived class stores the
 * records and uses their counts to decide when a bundle is unloaded.
 */
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Veltra.Framework.Asset;

/// <summary>
/// Counts who needs each bundle: its users as references, and the loaded bundles that depend on it as dependencies. Where the bundles are
/// registered is up to the derived class.
/// </summary>
public abstract partial class AbstractReferenceBundleManager : IAssetBundleManager
{
    readonly IAssetBundleLoader _bundleLoader;

    protected AbstractReferenceBundleManager(IAssetBundleLoader? bundleLoader) =>
        _bundleLoader = bundleLoader ?? throw new VeltraException("AssetBundleManager: Set bundleLoader is NULL!");

    public virtual AssetBundle GetAssetBunlde(string abName)
    {
        if (TryGetAssetBundleReference(abName, out var reference))
        {
            reference.Reference();
            OnReferenceAssetBundle(abName, reference);
            return reference.AssetBundle;
        }
        // Registration comes before the dependencies are loaded, so that a cycle ends: when A
        // needs B and B needs A, the walk finds A registered and only raises its count.
        reference = Register(abName, _bundleLoader.LoadAssetBundle(abName));
        reference.Reference();
        OnReferenceAssetBundle(abName, reference);
        try { LoadDependencies(abName, reference); }
        catch
        {
            // Takes back the one reference counted above. Dependencies that were already counted
            // are listed in the record, so they can be released with it.
            UnuseAssetBundle(reference.AssetBundle, true);
            throw;
        }
        return reference.AssetBundle;
    }

    protected virtual void _LoadDepAssetBundle(string abName)
    {
        bool isNew = !TryGetAssetBundleReference(abName, out var reference);
        if (isNew) reference = Register(abName, _bundleLoader.LoadAssetBundle(abName));
        reference!.Depend();
        OnDependAssetBundle(abName, reference);
        // A bundle's own dependencies are counted once, by the load that registered it. Counting
        // them again here would leave counts that nobody takes back.
        if (!isNew) return;
        try { LoadDependencies(abName, reference); }
        catch
        {
            _UnDependAssetBundle([abName], true);
            throw;
        }
    }

    void LoadDependencies(string abName, AssetBundleReference reference)
    {
        foreach (string needed in AssetBundleUtils.GetDirectDependencies(abName))
        {
            _LoadDepAssetBundle(needed);
            // Listed only after the load succeeded, so that a failed dependency isn't released
            // later without having been counted.
            reference.Dependencies.Add(needed);
        }
    }

    AssetBundleReference Register(string abName, AssetBundle bundle)
    {
        var reference = new AssetBundleReference(bundle);
        OnNewLoadedAssetBundle(abName, reference);
        return reference;
    }

    protected abstract void OnNewLoadedAssetBundle(string abName, AssetBundleReference reference);
    protected abstract void OnReferenceAssetBundle(string abName, AssetBundleReference reference);
    protected abstract void OnDependAssetBundle(string abName, AssetBundleReference reference);
    protected abstract bool TryGetAssetBundleReference(string abName, [NotNullWhen(true)] out AssetBundleReference? reference);
    public abstract void UnuseAssetBundle(AssetBundle assetBundle, bool unloadAllLoadedObjects);

    /// <summary>Takes one dependency back from each of these bundles, and unloads those that nobody needs any more.</summary>
    protected abstract void _UnDependAssetBundle(IReadOnlyList<string> abNames, bool unloadAllLoadedObjects);
}
