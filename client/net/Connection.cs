using System;
using System.Net;
using System.Net.Sockets;
using System.Threading;
using System.Threading.Tasks;
using Engine;

namespace Veltra.Framework.Network;

/// <summary>
/// One connection of a session, from the name of the host to the end. It works on other threads and only notes what
/// became of it; once it is closed, nobody looks at that any more.
/// </summary>
sealed class Connection(Session session, string host, int port)
{
    const int _CONST_RECV_BUFFER_LENGTH = 65536, _CONNECT_TIMEOUT = 5000;

    readonly SessionDNSState _dnsState = new() { host = host, port = port, reqTime = DateTime.UtcNow };
    readonly Lock _socketLock = new();
    Socket? _socket;
    volatile Lost? _failure;
    volatile bool _isUp, _hasEnded, _isClosed;
    int _isSending;

    /// <summary>Why there is no connection, or none any more.</summary>
    public sealed record Lost(Exception Error, SocketError Code)
    {
        public Lost(SocketError code) : this(new SocketErrorException(code), code)
        {
        }
    }

    /// <summary>The first error.</summary>
    public Lost? Failure => _failure;

    public bool IsUp => _isUp;

    /// <summary>Whether the server has closed it and all that came before is taken in.</summary>
    public bool HasEnded => _hasEnded;

    public bool IsClosed => _isClosed;

    public Socket? Socket => _socket;

    /// <summary>Always on another thread: an address is found within the call, and then that thread never comes back.</summary>
    public void Start() => Task.Run(() => Watch(Run()));

    /// <summary>Sends what the session has, unless that is going on already.</summary>
    public void BootSend()
    {
        if (Interlocked.CompareExchange(ref _isSending, 1, 0) == 0) _ = Watch(Send());
    }

    /// <param name="abort">Throws away what the system has not sent yet.</param>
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
                // It has gone already.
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
            // When an address doesn't answer, the others get no chance either.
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
            session.Receive(this, buffer, count);
        _hasEnded = true;
    }

    bool FindAddresses()
    {
        try
        {
            if (port is < IPEndPoint.MinPort or > IPEndPoint.MaxPort) throw new ArgumentOutOfRangeException(nameof(port), port, $"{host} has no such port");
            // The system takes no name for this machine's.
            _dnsState.addresses = host == "" ? [] : Session.Resolve(host);
            return _dnsState.HasMorePossibility ? true : throw new SocketException((int)SocketError.HostNotFound);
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
            // Else the second of two small frames waits until the server has confirmed the first.
            _socket.NoDelay = true;
            return _socket;
        }
    }

    async Task Send()
    {
        do
        {
            for (ReadOnlyMemory<byte> slice; (slice = session.NextSlice(this)).Length > 0;)
                await _socket!.SendAsync(slice).ConfigureAwait(false);
            Interlocked.Exchange(ref _isSending, 0);
            // Whoever queued a frame before this saw that somebody was sending, and left it to us.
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
            // Closing it is what stopped the work. Or the server had closed it, and sending may find that out before
            // receiving does: its last messages still count, and an error would take them away.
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
