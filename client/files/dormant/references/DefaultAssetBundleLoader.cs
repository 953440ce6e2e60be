/*
 * Loads a bundle file either at once or in a coroutine, and the two ways report a failed load
 * differently: LoadAssetBundle throws, while the coroutine logs it and answers with null. Load
 * runs once for all callers that wait for the same name.
 */
using System;
using System.Collections;
using Engine;

namespace Veltra.Framework.Asset;

/// <summary>Opens bundles of the virtual file system. Simultaneous asynchronous requests for one bundle share a load.</summary>
public sealed class DefaultAssetBundleLoader : IAssetBundleLoader
{
    const string Failure = "AssetBundleLoader:Load Bundle Fail";

    readonly WaitingLists<AssetBundle> _abName2Callbacks = new();

    public void LoadAssetBundleAsync(string abName, Action<AssetBundle?, object?>? callback, object? param)
    {
        // Checked before the caller is queued, so that a bad name leaves no waiting list behind.
        Require(abName);
        if (_abName2Callbacks.Add(abName, callback, param)) VeltraCore.Instance.Run(Load(abName));
    }

    public AssetBundle LoadAssetBundle(string abName)
    {
        Require(abName);
        var bundle = AssetBundle.LoadFromFile(AssetBundleUtils.GetAssetBundlePath(abName));
        return bundle != null ? bundle : throw new VeltraException(Failure);
    }

    IEnumerator Load(string abName)
    {
        var request = Begin(abName);
        yield return request;
        var bundle = request?.Bundle;
        if (bundle == null) Log.Error(Failure);
        // Reached with null after a failed load too. Without an answer the name would keep its
        // waiting list, and later requests would join it without starting a load.
        _abName2Callbacks.Answer(abName, bundle);
    }

    /// <summary>Null, with a log line, for a name that leaves the file system.</summary>
    static BundleRequest? Begin(string abName)
    {
        try { return AssetBundle.LoadFromFileAsync(AssetBundleUtils.GetAssetBundlePath(abName)); }
        catch (ArgumentException e)
        {
            Log.Exception(e);
            return null;
        }
    }

    static void Require(string abName)
    {
        if (string.IsNullOrEmpty(abName)) throw new VeltraException("AssetBundleLoader:abName is null or Empty");
    }
}
