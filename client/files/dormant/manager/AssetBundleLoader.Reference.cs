using System.Collections.Generic;
using Engine;

namespace Veltra.Framework;

public sealed partial class AssetBundleLoader
{
    /// <summary>A bundle that is loaded or on its way, and its counts.</summary>
    public sealed class AssetBundleReference(string path)
    {
        int _referenceCount;
        int _dependCount;

        public string Path { get; } = path;

        /// <summary>Null while it is loading, and after it was unloaded.</summary>
        public AssetBundle? AssetBundle { get; internal set; }

        /// <summary>Switched off, it stays loaded whatever the counts say.</summary>
        internal bool AllowsUnload { get; set; } = true;

        public bool HasReference => _referenceCount > 0;
        public bool HasDepend => _dependCount > 0;
        public bool CanUnload => !HasReference && !HasDepend && !IsAwaited && AllowsUnload;

        /// <summary>True when a synchronous load was faster than an asynchronous one, until that one has ended too.</summary>
        internal bool IsAwaited { get; set; }

        /// <summary>The bundles on which this one is counted as a dependent. One that couldn't be loaded isn't among them.</summary>
        internal List<string> Dependencies { get; } = [];

        public void Reference() => _referenceCount++;
        public void UnReference() => _referenceCount--;
        public void Depend() => _dependCount++;
        public void UnDepend() => _dependCount--;
    }
}
