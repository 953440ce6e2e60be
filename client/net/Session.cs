using System;
using System.Collections.Generic;
using System.Net.Sockets;
using System.Runtime.ExceptionServices;
using Engine;

namespace Veltra.Framework.Network;

/// <summary>
/// Talks to a game server. Everything is called and heard on the main thread; what the network does meanwhile comes to
/// light in <see cref="Update"/>.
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

    static Session() => Game.Ended += static () => (s_sIDx, Clock, Resolve) = (FirstId, TimeProvider.System, System.Net.Dns.GetHostAddresses);

    protected Session() => NetworkManager.RegisterSession(this);

    public event Action? OnConnected;

    public event Action? OnDisconnected;

    public enum State { Disconnected = 0, Connecting = 1, Connected = 2 }

    /// <summary>Nothing may reach a listener any more: the scripts behind them are about to go.</summary>
    internal bool IsDropped { get; private set; }

    internal string Tag => _tag;

    public bool IsConnected() => _State == State.Connected && m_Socket is { Connected: true };

    public virtual string GetCurErrorString() => _lastError.ToString();

    /// <summary>Sets what the session's error lines begin with.</summary>
    public void SetTag(string tag) => _tag = tag;

    /// <summary>
    /// The session's part of a frame. When the connection could not be made or is lost, the error leaves from here and
    /// the session is updated no more, until it connects again.
    /// </summary>
    public void Update()
    {
        var connection = _connection;
        if (connection?.Failure is { } failure) Report(failure.Error, failure.Code);
        if (connection is { IsUp: true } && _State == State.Connecting) ComeUp();
        // Asked before the messages go out: then the last ones before the end are among them.
        bool hasEnded = connection is { HasEnded: true };
        for (int i = 0; i < _ListReceiver.Count; i++) _ListReceiver[i].Update();
        if (hasEnded && connection == _connection) Report(new SocketErrorException(SocketError.ConnectionReset), SocketError.ConnectionReset);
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
            // It is closed either way.
        }
        CleanSession();
        _lastError = SocketError.Disconnecting;
        Notify(OnDisconnected);
    }

    /// <summary>Closes the socket and abandons an attempt to connect. Nobody hears of it, and the state stays.</summary>
    public void CleanSession() => CleanSession(abort: false);

    /// <summary>The same, and what the system has not sent yet is lost.</summary>
    public void OnApplicationQuit() => CleanSession(abort: true);

    /// <summary>Like <see cref="CleanSession"/>, and also stops whatever is being handed out.</summary>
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
        // Unless somebody has heard of it above and connects again.
        if (_connection == null) Notify(OnDisconnected);
        Log.Error($"{_tag}, {error}");
        ExceptionDispatchInfo.Throw(error);
    }

    /// <param name="whileConnected">Stops as soon as a listener ends the connection that the others are to hear of.</param>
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
