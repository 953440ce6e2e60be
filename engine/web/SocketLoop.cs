using System;
using System.Collections.Generic;
using System.Net.Sockets;
using System.Threading;

namespace Engine;

/// <summary>
/// TCP connections that are served by one thread: the one that calls <see cref="Run"/>. Their callbacks run on that thread, and what
/// these throw leaves <see cref="Run"/>. The other methods may be called from any thread.
/// </summary>
public sealed class SocketLoop
{
    const int BufferSize = 65536;

    // Guarded by a lock on the queue.
    readonly Queue<Action> _due = [];
    bool _isStopped;

    // Used on the loop's thread alone.
    readonly Dictionary<int, Link> _links = [];

    int _lastId;

    /// <summary>Begins to connect as soon as the loop runs.</summary>
    /// <param name="read">Gets received bytes, which are valid during the call, and the socket's id.</param>
    /// <param name="written">Gets the bytes of a finished <see cref="Send"/>.</param>
    /// <param name="status">Gets Success when the connection is up, and the error when it has failed or ended. A close by the server
    /// is reported as ConnectionReset.</param>
    /// <returns>The socket's id, which is above 0.</returns>
    public int Connect(string host, int port, Action<ReadOnlyMemory<byte>, int> read, Action<ReadOnlyMemory<byte>, int> written,
        Action<SocketError, int> status)
    {
        int id = Interlocked.Increment(ref _lastId);
        Post(() => Serve(id, host, port, new(read, written, status)));
        return id;
    }

    /// <summary>Sends bytes, which must not change until they are written. Does nothing for a socket that isn't connected.</summary>
    public void Send(ReadOnlyMemory<byte> bytes, int id) => Post(() =>
    {
        if (_links.TryGetValue(id, out var link)) Write(link, bytes, id);
    });

    /// <summary>Serves the connections until <see cref="Stop"/>, then closes them.</summary>
    public void Run()
    {
        var before = SynchronizationContext.Current;
        // Brings the code behind each await back to this thread.
        SynchronizationContext.SetSynchronizationContext(new Context(this));
        try
        {
            while (Next() is { } action) action();
        }
        finally
        {
            SynchronizationContext.SetSynchronizationContext(before);
            foreach (var link in _links.Values) link.Socket.Dispose();
            _links.Clear();
        }
    }

    /// <summary>Ends the loop for good.</summary>
    public void Stop()
    {
        lock (_due)
        {
            _isStopped = true;
            Monitor.PulseAll(_due);
        }
    }

    void Post(Action action)
    {
        lock (_due)
        {
            _due.Enqueue(action);
            Monitor.PulseAll(_due);
        }
    }

    /// <summary>Waits for the next action; null when the loop has been stopped.</summary>
    Action? Next()
    {
        lock (_due)
        {
            while (!_isStopped && _due.Count == 0) Monitor.Wait(_due);
            return _isStopped ? null : _due.Dequeue();
        }
    }

    // An async void method hands its exception to the context, and so to Run.
    async void Serve(int id, string host, int port, Link link)
    {
        using var socket = link.Socket;
        _links.Add(id, link);
        var error = SocketError.ConnectionReset;
        try
        {
            await socket.ConnectAsync(host, port);
            link.Status(SocketError.Success, id);
            var buffer = new byte[BufferSize];
            for (int count; (count = await socket.ReceiveAsync(buffer)) > 0;) link.Read(buffer.AsMemory(0, count), id);
        }
        catch (SocketException e)
        {
            error = e.SocketErrorCode;
        }
        _links.Remove(id);
        link.Status(error, id);
    }

    static async void Write(Link link, ReadOnlyMemory<byte> bytes, int id)
    {
        try
        {
            await link.Socket.SendAsync(bytes);
        }
        catch (SocketException)
        {
            // The receive that is under way reports the lost connection.
            return;
        }
        link.Written(bytes, id);
    }

    sealed record Link(Action<ReadOnlyMemory<byte>, int> Read, Action<ReadOnlyMemory<byte>, int> Written, Action<SocketError, int> Status)
    {
        public Socket Socket { get; } = new(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
    }

    sealed class Context(SocketLoop loop) : SynchronizationContext
    {
        public override void Post(SendOrPostCallback callback, object? state) => loop.Post(() => callback(state));
    }
}
