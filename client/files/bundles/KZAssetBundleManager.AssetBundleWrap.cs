using System;
using Engine;

namespace KZ;

public sealed partial class KZAssetBundleManager
{
    /// <summary>The cache record of one bundle.</summary>
    public sealed class AssetBundleWrap(string name, AssetBundle? assetBundle = null)
    {
        /// <summary>Set while it is being loaded asynchronously.</summary>
        internal BundleRequest? request;

        /// <summary>The records whose <see cref="DependCount"/> this one has raised, itself first; null while it has raised none.</summary>
        internal AssetBundleWrap[]? holds;

        /// <summary>The number of releases that are deferred until the pending loads have ended.</summary>
        internal int waitingReleases;

        public string name { get; } = name;

        /// <summary>Null while the bundle is loading, and after a failed load.</summary>
        public AssetBundle? assetBundle { get; private set; } = assetBundle;

        /// <summary>The number of unreleased requests for this bundle itself.</summary>
        public int ReferenceCount { get; private set; }

        /// <summary>The number of referenced bundles that need this one, itself included.</summary>
        public int DependCount { get; private set; }

        public bool IsValid => assetBundle != null;
        public bool HasReference => ReferenceCount > 0;
        public bool HasDepend => DependCount > 0;

        public void Set(AssetBundle? bundle) => assetBundle = bundle;

        public int GetInstanceID() => assetBundle != null
            ? assetBundle.InstanceId
            : throw new InvalidOperationException("AssetBundleWrap.GetInstanceID(): assetBundle is null");

        public void Reference() => ReferenceCount++;

        /// <summary>True when that was the last reference.</summary>
        public bool UnReference() => --ReferenceCount <= 0;

        public void Depend() => DependCount++;

        /// <summary>True when that was the last dependent.</summary>
        public bool UnDepend() => --DependCount <= 0;

        public override string ToString() => $"[Bundle {name} ref:{ReferenceCount} dep:{DependCount}{(IsValid ? "" : " is null")}]";
    }
}
