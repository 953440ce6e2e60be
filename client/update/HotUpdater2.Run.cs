using System.Collections.Concurrent;
using System.Collections.Generic;
using System.Threading.Tasks;
using Nimbo;

namespace KZ;

public sealed partial class HotUpdater2
{
    /// <summary>The state of one attempt to update. A retry creates a new one, so late callbacks of the old one have no effect.</summary>
    sealed class Run
    {
        public volatile bool IsOver;

        /// <summary>The number of index requests that haven't delivered their document yet.</summary>
        public int Outstanding;

        public readonly List<NimboGross> Indexes = [];

        /// <summary>The running comparison. Its result is the files to download.</summary>
        public Task<List<NimboFile>>? Comparison;

        /// <summary>The destination folders of all packages, as the indexes name them.</summary>
        public readonly HashSet<string> Folders = [];

        /// <summary>The queued files whose first download hasn't ended yet.</summary>
        public readonly HashSet<NimboFile> Pending = [];

        /// <summary>Results that any thread adds and the main thread dispatches.</summary>
        public readonly ConcurrentQueue<NimboFileDownloader> Verified = [], Failed = [];

        public readonly List<NimboFileDownloader> WaitingForRetry = [];
    }
}
