/*
 * Builds the asset stack and forwards static calls to it. A request passes from the asset counts
 * to the asset loader, then to the bundle counts and the bundle file loader. Before Init has run,
 * and again after the game has ended, requests throw.
 */
using System;
using Engine;

namespace Veltra.Framework.Asset;

/// <summary>The entry to the reference-counted asset stack. Needs <see cref="Init"/>, once in a run.</summary>
public static class VeltraAssetManager
{
    static IAssetManager? _assetManager;

    static VeltraAssetManager() => Game.Ended += static () => _assetManager = null;

    static IAssetManager Manager => _assetManager ?? throw new VeltraException("VeltraAssetManager.Init hasn't been called.");

    public static void Init()
    {
        AssetBundleUtils.Init();
        // A second call in the same run would start with empty tables, and assets obtained before
        // it could no longer be given back through UnuseAsset.
        _assetManager = new ReferenceAssetManager(
            new DefaultAssetFromBundleLoader(new DefalutReferenceBundleManager(new DefaultAssetBundleLoader())));
    }

    public static EngineObject GetAsset(string path) => GetAsset(path, typeof(EngineObject));

    public static EngineObject GetAsset(string path, Type type) => Manager.GetAsset(path, type);

    public static void GetAssetAsync(string path, Action<EngineObject?, object?>? callback, object? param) =>
        GetAssetAsync(path, typeof(EngineObject), callback, param);

    public static void GetAssetAsync(string path, Type type, Action<EngineObject?, object?>? callback, object? param) =>
        Manager.GetAssetAsync(path, type, callback, param);

    public static void UnuseAsset(EngineObject asset) => Manager.UnuseAsset(asset);

    public static void Dump() { }
}
