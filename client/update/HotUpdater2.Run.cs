using System.Collections.Concurrent;
using System.Collections.Generic;
using System.Threading.Tasks;
using Nimbo;

namespace KZ;

public sealed partial class HotUpdater2
{
    /// <summary>All that one try of the update holds. A retry makes a new one, and whatever still answers to the old one changes nothing.</summary>
    sealed class Run
    {
        public volatile bool IsOver;

        /// <summary>Index locations that haven't given their document yet.</summary>
        public int Outstanding;

        public readonly List<NimboGross> Indexes = [];

        /// <summary>Gives the files to be downloaded.</summary>
        public Task<List<NimboFile>>? Comparison;

        /// <summary>Those of all packages, as the indexes name them.</summary>
        public readonly HashSet<string> Folders = [];

        /// <summary>Queued, and not yet out of the queue for the first time.</summary>
        public readonly HashSet<NimboFile> Pending = [];

        /// <summary>On their way from any thread to the main one.</summary>
        public readonly ConcurrentQueue<NimboFileDownloader> Verified = [], Failed = [];

        public readonly List<NimboFileDownloader> WaitingForRetry = [];
    }
}
