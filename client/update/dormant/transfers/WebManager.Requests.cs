using System;
using System.IO;
using System.Threading;

namespace Veltra.Framework;

public sealed partial class WebManager
{
    public interface DownloadCallback
    {
        /// <param name="length">In bytes; -1 when the server doesn't report it.</param>
        /// <returns>False refuses the download; no further call follows.</returns>
        bool OnPrepare(long length, object? param);

        void OnProcess(byte[] buffer, object? param);
        void OnComplate(object? param);
        void OnError(object? param, Exception e);
    }

    /// <summary>A download in progress.</summary>
    public sealed class RequestState(string remotePath, DownloadCallback callback, object? param, NetType netType)
    {
        public const int BUFFER_SIZE = 65_536;

        internal readonly byte[] m_bufferRead = new byte[BUFFER_SIZE];
        internal readonly string m_remotePath = remotePath;
        internal readonly object? m_param = param;
        internal readonly NetType m_netType = netType;
        internal readonly CancellationTokenSource m_stop = new();

        /// <summary>The HTTP response or the FTP connection.</summary>
        internal IDisposable? m_response;
        internal Stream? m_streamResponse;

        readonly Lock _lock = new();
        bool _isStopped;

        /// <summary>Waits for a callback that is running; none runs afterwards. The transfer's own thread closes the connection.</summary>
        public void Stop()
        {
            lock (_lock)
            {
                if (_isStopped) return;
                _isStopped = true;
            }
            _ = m_stop.CancelAsync();
        }

        internal void Call(Action<DownloadCallback> call)
        {
            lock (_lock)
            {
                if (!_isStopped) call(callback);
            }
        }

        internal void Close()
        {
            m_streamResponse?.Dispose();
            m_response?.Dispose();
        }
    }
}
