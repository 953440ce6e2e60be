using System;
using System.Net;
using System.Net.Sockets;
using System.Threading;
using Engine;

namespace Veltra.Framework.Network;

// Behind the namespace's name, so that it comes before the framework's own Task.
using System.Threading.Tasks;

/// <summary>
/// One connection of a session, from the DNS look-up to the close. It works on pool threads and only records its state,
/// which the session polls on the main thread. After <see cref="Close"/> the session no longer reads it.
/// </summary>
sealed class Connection(Session session, string host, int port)
{
    const int _CONST_RECV_BUFFER_LENGTH = 65536, _CONNECT_TIMEOUT = 5000, FullCheckInterval = 10;

    readonly SessionDNSState _dnsState = new() { host = host, port = port, reqTime = DateTime.UtcNow };
    readonly Lock _socketLock = new();
    Socket? _socket;
    volatile Lost? _failure;
    volatile bool _isUp, _hasEnded, _isClosed;
    int _isSending;

    /// <summary>Why the connect failed or the connection was lost.</summary>
    public sealed record Lost(Exception Error, SocketError Code)
    {
        public Lost(SocketError code) : this(new SocketErrorException(code), code)
        {
        }
    }

    /// <summary>The first error.</summary>
    public Lost? Failure => _failure;

    public bool IsUp => _isUp;

    /// <summary>True once the server has closed the connection and every byte before that has been received.</summary>
    public bool HasEnded => _hasEnded;

    public bool IsClosed => _isClosed;

    public Socket? Socket => _socket;

    /// <summary>Runs on a pool thread, because the DNS look-up blocks.</summary>
    public void Start() => Task.Run(() => Watch(Run()));

    /// <summary>Starts sending the session's queued bytes, unless a send is already running.</summary>
    public void BootSend()
    {
        if (Interlocked.CompareExchange(ref _isSending, 1, 0) == 0) _ = Watch(Send());
    }

    /// <param name="abort">Discards what the operating system has not sent yet.</param>
    public void Close(bool abort = false)
    {
        lock (_socketLock)
        {
            _isClosed = true;
            try
            {
                if (abort && _socket != null) _socket.LingerState = new(true, 0);
            }
            catch (Exception e) when (e is SocketException or ObjectDisposedException)
            {
                // The socket is closed already.
            }
            _socket?.Dispose();
        }
    }

    async Task Run()
    {
        if (!FindAddresses()) return;
        while (await TryNextAddress().ConfigureAwait(false) is { } lost)
        {
            if (_isClosed) return;
            _socket?.Dispose();
            // After a timeout the remaining addresses are not tried.
            if (lost.Code != SocketError.TimedOut)
            {
                Log.Error($"{session.Tag}, connect exception {lost.Code}");
                if (_dnsState.HasMorePossibility)
                {
                    Log.Line("Next - _ConnectImpl try ");
                    continue;
                }
            }
            _failure = lost;
            return;
        }
        _isUp = true;
        var buffer = new byte[_CONST_RECV_BUFFER_LENGTH];
        for (int count; (count = await _socket!.ReceiveAsync(buffer.AsMemory()).ConfigureAwait(false)) > 0;)
        {
            session.Receive(this, buffer, count);
            // While nobody reads from the socket, TCP slows the server down.
            while (session.IsFull && !_isClosed) await Task.Delay(FullCheckInterval).ConfigureAwait(false);
        }
        _hasEnded = true;
    }

    bool FindAddresses()
    {
        try
        {
            if (port is < IPEndPoint.MinPort or > IPEndPoint.MaxPort)
                throw new ArgumentOutOfRangeException(nameof(port), port, $"{host} has no such port");
            // The resolver would take an empty name for this machine.
            _dnsState.addresses = host == "" ? [] : Session.Resolve(host);
            if (!_dnsState.HasMorePossibility) throw new SocketException((int)SocketError.HostNotFound);
            return true;
        }
        catch (Exception e)
        {
            if (!_isClosed) Log.Error($"_FetchDNS {e.Message}");
            _failure = new(e, SocketError.HostUnreachable);
            return false;
        }
    }

    async Task<Lost?> TryNextAddress()
    {
        var address = _dnsState.GetAddress(-1)!;
        using var timer = new CancellationTokenSource(TimeSpan.FromMilliseconds(_CONNECT_TIMEOUT), Session.Clock);
        try
        {
            var socket = Open(address);
            Log.Line($"connecting ip: {address}, port: {port}.");
            await socket.ConnectAsync(new IPEndPoint(address, port), timer.Token).ConfigureAwait(false);
            return null;
        }
        catch (OperationCanceledException)
        {
            return new(SocketError.TimedOut);
        }
        catch (SocketException e)
        {
            return new(e.SocketErrorCode);
        }
    }

    Socket Open(IPAddress address)
    {
        lock (_socketLock)
        {
            ObjectDisposedException.ThrowIf(_isClosed, this);
            _socket = address.AddressFamily == AddressFamily.InterNetworkV6 ? session.CreateSocketV6() : session.CreateSocket();
            // With Nagle's algorithm, the second of two small frames would wait until the server has acknowledged the first.
            _socket.NoDelay = true;
            return _socket;
        }
    }

    async Task Send()
    {
        do
        {
            var slice = session.NextSlice(this);
            if (slice.Length > 0) await _socket!.SendAsync(slice).ConfigureAwait(false);
            Interlocked.Exchange(ref _isSending, 0);
            // A frame that was queued just before the flag was cleared has started no send of its own, so look again.
        }
        while (session.HasUnsent(this) && Interlocked.CompareExchange(ref _isSending, 1, 0) == 0);
    }

    async Task Watch(Task work)
    {
        try
        {
            await work.ConfigureAwait(false);
        }
        catch (Exception e) when (_isClosed || _hasEnded || e is SocketException { SocketErrorCode: SocketError.Shutdown })
        {
            // Not a failure: either Close stopped the work, or a send noticed the server's close before the receive did.
            // The server's last messages still have to be delivered then, and reporting an error would drop them.
        }
        catch (SocketException e)
        {
            Interlocked.CompareExchange(ref _failure, new(e.SocketErrorCode), null);
        }
        catch (Exception e)
        {
            Interlocked.CompareExchange(ref _failure, new(e, SocketError.Fault), null);
        }
    }
}
