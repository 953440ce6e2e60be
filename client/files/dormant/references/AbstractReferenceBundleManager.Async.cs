using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Veltra.Framework.Asset;

// The asynchronous load of a bundle with all that it depends on. The load holds each bundle, by one dependency, from its arrival until
// all are there, so that no other caller's release unloads it meanwhile.
public abstract partial class AbstractReferenceBundleManager
{
    /// <summary>One bundle of such a load.</summary>
    protected sealed class LoadPack(string abName)
    {
        public readonly string abName = abName;
        public bool isLoaded;

        /// <summary>This load has registered it, and so has to count its dependencies.</summary>
        public bool isNewLoaded;

        /// <summary>It arrived and is held.</summary>
        public bool isHeld;
    }

    /// <summary>What the callback for one bundle needs to know of the whole load.</summary>
    protected sealed class LoadQueueAndArgs(List<LoadPack> packs, int index, Action<AssetBundle?, object?>? callback, object? param)
    {
        public string GetArgsBundleName => packs[index].abName;
        public bool IsLoaded => packs.TrueForAll(static pack => pack.isLoaded);

        /// <summary>The bundle that was asked for.</summary>
        public LoadPack GetLastArgsLoadPack => packs[^1];
        public List<LoadPack> GetPacks => packs;

        /// <summary>Returns whether all bundles of the load have arrived or failed.</summary>
        public bool SetLoadedBundle(bool isNewLoad, bool isHeld)
        {
            packs[index].isLoaded = true;
            packs[index].isNewLoaded |= isNewLoad;
            packs[index].isHeld = isHeld;
            return IsLoaded;
        }

        public void Callback(AssetBundle? bundle) => callback?.Invoke(bundle, param);
    }

    public virtual void GetAssetBunldeAsync(string abName, Action<AssetBundle?, object?>? callback, object? param)
    {
        if (TryGetAssetBundleReference(abName, out var reference))
        {
            reference.Reference();
            OnReferenceAssetBundle(abName, reference);
            callback?.Invoke(reference.AssetBundle, param);
        }
        else _GetAssetBunldeAsync(abName, callback, param);
    }

    protected virtual void _GetAssetBunldeAsync(string abName, Action<AssetBundle?, object?>? callback, object? param)
    {
        List<LoadPack> packs = [];
        Collect(abName, packs, []);
        for (int i = 0; i < packs.Count; i++)
        {
            var args = new LoadQueueAndArgs(packs, i, callback, param);
            if (TryGetAssetBundleReference(packs[i].abName, out var reference)) _OnLoadedAsyncCallback(reference.AssetBundle, args);
            else _bundleLoader.LoadAssetBundleAsync(packs[i].abName, _OnLoadedAsyncCallback, args);
        }
    }

    /// <summary>Lists each bundle once, behind those that it depends on. Bundles may depend on each other.</summary>
    static void Collect(string abName, List<LoadPack> packs, HashSet<string> seen)
    {
        if (!seen.Add(abName)) return;
        foreach (string needed in AssetBundleUtils.GetDirectDependencies(abName)) Collect(needed, packs, seen);
        packs.Add(new LoadPack(abName));
    }

    protected virtual void _OnLoadedAsyncCallback(AssetBundle? bundle, object? param)
    {
        var args = (LoadQueueAndArgs)param!;
        string abName = args.GetArgsBundleName;
        bool isNew = !TryGetAssetBundleReference(abName, out var reference);
        if (isNew && bundle != null) reference = Register(abName, bundle);
        // A synchronous load was faster: this is a second copy.
        else if (!isNew && bundle != null && bundle != reference!.AssetBundle) bundle.Unload(true);

        reference?.Depend();
        if (args.SetLoadedBundle(isNew, reference != null)) VeltraCore.Instance.Run(Finish(args));
    }

    IEnumerator Finish(LoadQueueAndArgs args)
    {
        // Other loads may be about to receive the same bundles in this frame. They have to hold them first.
        yield return null;
        string abName = args.GetLastArgsLoadPack.abName;
        AssetBundle? loaded = null;
        if (args.GetPacks.TrueForAll(static pack => pack.isHeld) && TryGetAssetBundleReference(abName, out var reference))
        {
            reference.Reference();
            OnReferenceAssetBundle(abName, reference);
            loaded = reference.AssetBundle;
        }
        else Log.Error($"AbstractReferenceBundleManager Load:\"{abName}\" assetBundle failed.");
        Release(args.GetPacks);
        args.Callback(loaded);
    }

    /// <summary>
    /// Releases the bundles that the load holds. Dependents come first, so that what they need is counted before it is released.
    /// </summary>
    void Release(List<LoadPack> packs)
    {
        foreach (var pack in Enumerable.Reverse(packs).Where(static pack => pack.isHeld))
        {
            if (pack.isNewLoaded && TryGetAssetBundleReference(pack.abName, out var reference)) CountDependencies(pack.abName, reference);
            _UnDependAssetBundle([pack.abName], true);
        }
    }

    void CountDependencies(string abName, AssetBundleReference reference)
    {
        foreach (string needed in AssetBundleUtils.GetDirectDependencies(abName))
        {
            if (!TryGetAssetBundleReference(needed, out var dependency)) continue;
            dependency.Depend();
            OnDependAssetBundle(needed, dependency);
            reference.Dependencies.Add(needed);
        }
    }
}
