using System;
using System.Collections.Generic;

namespace KZ;

public sealed partial class KZAssetBundleManager
{
    /// <summary>One asynchronous load: the bundle that was asked for, then its dependencies.</summary>
    sealed class AsyncLoadQueue(string mainName)
    {
        public readonly string mainName = mainName;
        public readonly List<string> loadQueue = [mainName];

        int _loadCount;

        public void AddRange(string[] names) => loadQueue.AddRange(names);

        public void OnLoadStart() => _loadCount = loadQueue.Count;

        /// <summary>Whether it was the last one.</summary>
        public bool OnLoadFinish(string abName) =>
            loadQueue.Contains(abName) ? --_loadCount == 0 : throw new ArgumentException("AsyncLoadQueue.OnLoadFinish(): abName not found in queue");
    }
}
