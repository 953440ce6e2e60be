using System.Collections.Generic;
using Engine;

namespace Veltra.Framework.Asset;

public abstract partial class AbstractReferenceBundleManager
{
    /// <summary>A loaded bundle and its counts.</summary>
    public sealed class AssetBundleReference(AssetBundle assetbundle)
    {
        int _referenceCount;
        int _dependCount;
        bool _dontUnload;

        public AssetBundle AssetBundle { get; } = assetbundle;

        public bool HasReference => _referenceCount > 0;
        public bool HasDepend => _dependCount > 0;
        public bool CanUnload => !HasReference && !HasDepend && !_dontUnload;

        /// <summary>The bundles on which this one is counted as a dependent. One that couldn't be loaded isn't among them.</summary>
        internal List<string> Dependencies { get; } = [];

        public void Reference() => _referenceCount++;
        public void UnReference() => _referenceCount--;
        public void Depend() => _dependCount++;
        public void UnDepend() => _dependCount--;
        public void AllowUnload(bool canUnload) => _dontUnload = !canUnload;
    }
}
