using System;
using Engine;

namespace KZ;

public sealed partial class KZAssetBundleManager
{
    /// <summary>The record of one bundle.</summary>
    public sealed class AssetBundleWrap(string name, AssetBundle? assetBundle = null)
    {
        /// <summary>Set while it is being loaded asynchronously.</summary>
        internal BundleRequest? request;

        /// <summary>The records on which this one has put a hold, itself first; none while it holds nothing.</summary>
        internal AssetBundleWrap[]? holds;

        /// <summary>References that were given back, but are still counted because loads are pending.</summary>
        internal int waitingReleases;

        public string name { get; } = name;

        /// <summary>None while it is loading, and after a load that failed.</summary>
        public AssetBundle? assetBundle { get; private set; } = assetBundle;

        /// <summary>Callers that have asked for this very bundle and not released it.</summary>
        public int ReferenceCount { get; private set; }

        /// <summary>Holds on it, by itself and by bundles that depend on it.</summary>
        public int DependCount { get; private set; }

        public bool IsValid => assetBundle != null;
        public bool HasReference => ReferenceCount > 0;
        public bool HasDepend => DependCount > 0;

        public void Set(AssetBundle? bundle) => assetBundle = bundle;

        public int GetInstanceID() => assetBundle != null ? assetBundle.InstanceId : throw new InvalidOperationException("AssetBundleWrap.GetInstanceID(): assetBundle is null");

        public void Reference() => ReferenceCount++;

        /// <summary>Whether it was the last one.</summary>
        public bool UnReference() => --ReferenceCount <= 0;

        public void Depend() => DependCount++;

        /// <summary>Whether it was the last one.</summary>
        public bool UnDepend() => --DependCount <= 0;

        public override string ToString() => $"[Bundle {name} ref:{ReferenceCount} dep:{DependCount}{(IsValid ? "" : " is null")}]";
    }
}
