using System;
using System.Collections.Generic;
using System.Net.Sockets;
using System.Runtime.ExceptionServices;
using Engine;

namespace Veltra.Framework.Network;

/// <summary>
/// Talks to a game server. All calls and callbacks belong to the main thread; what the socket's threads have done meanwhile
/// is reported in <see cref="Update"/>.
/// </summary>
public abstract partial class Session : ISession
{
    const int FirstId = 101;

    static int s_sIDx = FirstId;

    readonly int _nSessionID = s_sIDx++;
    readonly List<IOInterface> _ListReceiver = [];
    string _tag = "";
    State _State;
    SocketError _lastError;

    static Session() => Game.Ended += static () =>
    {
        s_sIDx = FirstId;
        Clock = TimeProvider.System;
        Resolve = System.Net.Dns.GetHostAddresses;
    };

    protected Session() => NetworkManager.RegisterSession(this);

    public event Action? OnConnected;

    public event Action? OnDisconnected;

    public enum State { Disconnected = 0, Connecting = 1, Connected = 2 }

    /// <summary>True when no listener may be called any more, because the scripts behind them are about to be disposed.</summary>
    internal bool IsDropped { get; private set; }

    /// <summary>
    /// True when it was connected once and has disconnected, and all its messages are delivered: updates do nothing until the next connect.
    /// </summary>
    internal bool IsOver
    {
        get
        {
            if (!_hasConnected || _State != State.Disconnected) return false;
            // The lock waits for the socket's thread, which may still be reading a last message.
            lock (_receiveLock) return !_ListReceiver.Exists(static receiver => receiver.HasMessages);
        }
    }

    internal string Tag => _tag;

    public bool IsConnected() => _State == State.Connected && m_Socket is { Connected: true };

    public virtual string GetCurErrorString() => _lastError.ToString();

    /// <summary>Sets the prefix of the session's error lines.</summary>
    public void SetTag(string tag) => _tag = tag;

    /// <summary>
    /// Called once a frame. Throws when the connect has failed or the connection is lost; the session is then not updated
    /// until it connects again.
    /// </summary>
    public void Update()
    {
        var connection = _connection;
        if (connection?.Failure is { } failure) Report(failure.Error, failure.Code);
        if (connection is { IsUp: true } && _State == State.Connecting) ComeUp();
        // Read before the messages are delivered, so that those which came just before the close are among them.
        bool hasEnded = connection is { HasEnded: true };
        for (int i = 0; i < _ListReceiver.Count; i++) _ListReceiver[i].Update();
        if (hasEnded && connection == _connection && !_ListReceiver.Exists(static receiver => receiver.HasMessages))
            Report(new SocketErrorException(SocketError.ConnectionReset), SocketError.ConnectionReset);
    }

    public void Disconnect()
    {
        if (_State == State.Disconnected) return;
        _State = State.Disconnected;
        try
        {
            BeforeDisconnect();
        }
        catch (Exception)
        {
            // The socket is closed below either way.
        }
        CleanSession();
        _lastError = SocketError.Disconnecting;
        Notify(OnDisconnected);
    }

    /// <summary>Closes the socket and abandons an attempt to connect. No listener is called, and the state doesn't change.</summary>
    public void CleanSession() => CleanSession(abort: false);

    /// <summary>Like <see cref="CleanSession()"/>, but discards what the operating system has not sent yet.</summary>
    public void OnApplicationQuit() => CleanSession(abort: true);

    /// <summary>Like <see cref="CleanSession()"/>, and also stops a delivery of messages that is under way.</summary>
    internal void Drop()
    {
        IsDropped = true;
        CleanSession();
        DropMessages();
    }

    protected virtual void BeforeDisconnect()
    {
    }

    void CleanSession(bool abort)
    {
        _connection?.Close(abort);
        _connection = null;
    }

    void ComeUp()
    {
        _State = State.Connected;
        BootSend();
        var callback = _OnConnectedCallBack;
        _OnConnectedCallBack = null;
        Notify(OnConnected, whileConnected: true);
        Notify(callback, whileConnected: true);
    }

    void Report(Exception error, SocketError code)
    {
        NetworkManager.UnRegisterSession(this);
        _lastError = code;
        CleanSession();
        DropMessages();
        if (_State == State.Connected) Disconnect();
        // Skipped when a listener of the disconnect above has already connected again.
        if (_connection == null) Notify(OnDisconnected);
        Log.Error($"{_tag}, {error}");
        ExceptionDispatchInfo.Throw(error);
    }

    /// <param name="whileConnected">Skips the remaining listeners once one of them has disconnected.</param>
    void Notify(Action? listeners, bool whileConnected = false)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            if (IsDropped || (whileConnected && _State != State.Connected)) return;
            try
            {
                listener();
            }
            catch (Exception e)
            {
                Log.Exception(e, $"Session {_nSessionID}");
            }
        }
    }
}
