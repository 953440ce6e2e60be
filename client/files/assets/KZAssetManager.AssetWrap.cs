using System.Collections.Generic;
using Engine;

namespace KZ;

public sealed partial class KZAssetManager
{
    /// <summary>The cache record of one asset.</summary>
    public sealed class AssetWrap
    {
        static readonly Dictionary<int, string> s_InstanceIDPathMap = [];

        /// <summary>The keys under which <see cref="_spelling2WrapDict"/> lists this record.</summary>
        internal readonly List<string> spellings = [];

        static AssetWrap() => Game.Ended += s_InstanceIDPathMap.Clear;

        public AssetWrap(string fullPath, EngineObject? asset, AssetBundle bundle)
        {
            this.fullPath = fullPath;
            this.asset = asset;
            this.bundle = bundle;
            assetInstanceID = fullPath.GetHashCode();
            if (Application.IsDebugBuild) s_InstanceIDPathMap[assetInstanceID] = fullPath;
        }

        /// <summary>The asset's full path without its extension.</summary>
        public string fullPath { get; }

        /// <summary>Null when the bundle has no asset of that name and type.</summary>
        public EngineObject? asset { get; }

        /// <summary>The hash of the path, not an id of the engine.</summary>
        public int assetInstanceID { get; }

        public AssetBundle bundle { get; }
        public int ReferenceCount { get; private set; }

        /// <summary>The path for an <see cref="assetInstanceID"/>. Only debug builds record it; others return "".</summary>
        public static string GetPathById(int id) => s_InstanceIDPathMap.GetValueOrDefault(id, "");

        public void Reference() => ReferenceCount++;

        /// <summary>True when that was the last reference.</summary>
        public bool UnReference() => --ReferenceCount <= 0;

        public override string ToString()
        {
            var home = KZAssetBundleUtils.TryGetAssetBundleName(fullPath, out var abName, out _)
                ? Bundles.BundleName2WrapDict.GetValueOrDefault(abName)
                : null;
            return $"[Asset {fullPath} ref:{ReferenceCount} {home?.ToString() ?? (bundle ? "" : " is null")}]";
        }
    }
}
