using System;
using System.Net;
using System.Net.Sockets;
using Engine;

namespace Veltra.Framework.Network;

public partial class Session
{
    volatile Connection? _connection;
    Action? _OnConnectedCallBack;
    bool _hasConnected;

    /// <summary>The clock of the connect timeout and of the time for delivering messages. Tests replace it.</summary>
    internal static TimeProvider Clock { get; set; } = TimeProvider.System;

    /// <summary>The DNS look-up. Tests replace it.</summary>
    internal static Func<string, IPAddress[]> Resolve { get; set; } = Dns.GetHostAddresses;

    protected Socket? m_Socket => _connection?.Socket;

    protected internal abstract Socket CreateSocket();

    protected internal abstract Socket CreateSocketV6();

    /// <param name="externalOnConnected">Called once, after the listeners, when the connection is up.</param>
    public void Connect(string hostString, int port, Action? externalOnConnected)
    {
        Log.Line($"Connecting to {hostString} {port}");
        ArgumentNullException.ThrowIfNull(hostString, "address");
        if (_State != State.Disconnected) throw new AlreadyConnectException();
        if (_hasConnected) BeginAfresh();
        _hasConnected = true;
        IsDropped = false;
        NetworkManager.RegisterSession(this);
        _State = State.Connecting;
        _lastError = SocketError.Success;
        _OnConnectedCallBack = externalOnConnected;
        _connection = new(this, hostString, port);
        _connection.Start();
    }

    /// <summary>Drops what is left of the last connection: unsent bytes, undelivered messages, a partly received frame and the key.</summary>
    void BeginAfresh()
    {
        lock (_sendLock)
        {
            if (_Sender is { IsEmpty: false }) Log.Line($"Session {_nSessionID} drops what the last connection has not sent");
            _Sender?.Init(this);
        }
        lock (_receiveLock) (_Receiver as Assets.Veltra.Framework.Network.IStateful)?.Init(this);
        DropMessages();
        ForgetKey();
    }
}
