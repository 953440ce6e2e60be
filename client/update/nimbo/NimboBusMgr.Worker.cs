using System;
using System.Collections.Generic;
using System.Threading;
using Engine;

namespace Nimbo;

public sealed partial class NimboBusMgr
{
    /// <summary>Verifies, unpacks and reports the downloads of one run in order, on a thread that ends when the queue is empty.</summary>
    sealed class Worker(NimboBusMgr bus)
    {
        /// <summary>
        /// The queue, and its own lock. A file stays at the front until it is reported, so the thread runs exactly while the queue isn't
        /// empty.
        /// </summary>
        readonly Queue<NimboFileDownloader> _files = [];

        readonly CancellationTokenSource _end = new();
        Thread? _thread;

        public bool IsBusy
        {
            get { lock (_files) return _files.Count > 0; }
        }

        public bool Holds(string path)
        {
            lock (_files)
                foreach (var file in _files)
                    if (file.Destination == path) return true;
            return false;
        }

        public void Add(NimboFileDownloader downloader)
        {
            lock (_files)
            {
                _files.Enqueue(downloader);
                if (_files.Count > 1) return;
            }
            _thread = new(() => Drain(downloader)) { Name = "Nimbo worker", IsBackground = true };
            _thread.Start();
        }

        /// <summary>Cancels the remaining files and joins the thread. Nothing is written or reported after this returns.</summary>
        public void End()
        {
            _end.Cancel();
            _thread?.Join();
        }

        void Drain(NimboFileDownloader? next)
        {
            while (next is not null && !_end.IsCancellationRequested)
            {
                try { Handle(next); }
                catch (Exception e) { Log.Exception(e, "report of a failed download"); }
                lock (_files)
                {
                    _files.Dequeue();
                    _files.TryPeek(out next);
                }
            }
        }

        void Handle(NimboFileDownloader downloader)
        {
            var failure = NimboErrorType._DOWNLOAD_ERROR;
            try
            {
                if (!bus.verifyService.DoVerify(downloader)) failure = NimboErrorType._VERIFY_ERROR;
                else if (bus.zipServie.DoUnzip(downloader, _end.Token))
                {
                    bus.versionService?.OnLocalVersionConfirmed(downloader);
                    return;
                }
            }
            catch (Exception e)
            {
                if (_end.IsCancellationRequested) return;
                Log.Error(e.ToString());
            }
            bus._ErrorDownloaderHandle(downloader, failure);
        }
    }
}
