using System.Collections.Generic;
using Engine;

namespace KZ;

public sealed partial class KZAssetManager
{
    /// <summary>The record of one asset.</summary>
    public sealed class AssetWrap
    {
        static readonly Dictionary<int, string> s_InstanceIDPathMap = [];

        /// <summary>The keys under which the manager remembers it besides its full path.</summary>
        internal readonly List<string> spellings = [];

        static AssetWrap() => Game.Ended += s_InstanceIDPathMap.Clear;

        public AssetWrap(string fullPath, EngineObject? asset, AssetBundle bundle)
        {
            (this.fullPath, this.asset, this.bundle) = (fullPath, asset, bundle);
            assetInstanceID = fullPath.GetHashCode();
            if (Application.IsDebugBuild) s_InstanceIDPathMap[assetInstanceID] = fullPath;
        }

        /// <summary>Without extension.</summary>
        public string fullPath { get; }

        /// <summary>None when the bundle has nothing of that name and type.</summary>
        public EngineObject? asset { get; }

        /// <summary>The hash of the path, not an id of the engine.</summary>
        public int assetInstanceID { get; }

        public AssetBundle bundle { get; }
        public int ReferenceCount { get; private set; }

        /// <summary>Known in debug builds only; else the empty text.</summary>
        public static string GetPathById(int id) => s_InstanceIDPathMap.GetValueOrDefault(id, "");

        public void Reference() => ReferenceCount++;

        /// <summary>Whether it was the last one.</summary>
        public bool UnReference() => --ReferenceCount <= 0;

        public override string ToString()
        {
            var home = KZAssetBundleUtils.TryGetAssetBundleName(fullPath, out var abName, out _) ? Bundles.BundleName2WrapDict.GetValueOrDefault(abName) : null;
            return $"[Asset {fullPath} ref:{ReferenceCount} {home?.ToString() ?? (bundle ? "" : " is null")}]";
        }
    }
}
