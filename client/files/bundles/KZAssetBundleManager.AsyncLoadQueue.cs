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

        /// <summary>True when that was the last bundle of the queue.</summary>
        public bool OnLoadFinish(string abName)
        {
            if (!loadQueue.Contains(abName)) throw new ArgumentException("AsyncLoadQueue.OnLoadFinish(): abName not found in queue");
            return --_loadCount == 0;
        }
    }
}
