using System;
using System.Collections.Generic;
using System.Linq;
using System.Net;
using System.Net.Sockets;
using System.Threading;

namespace Services;

/// <summary>
/// A local stand-in for the game's servers. It agrees on a key, answers logins, pings and requests for properties as the records in
/// <c>client/net/messages</c> describe them, and can simulate faults.
/// </summary>
public sealed partial class GameServer : IDisposable
{
    readonly Socket _login, _chat;
    readonly List<IDisposable> _waiters = [];
    readonly List<Link> _links = [];
    readonly List<Thread> _threads = [];
    int _accepted;
    bool _ended;

    GameServer(int loginPort, int chatPort, int backlog)
    {
        _login = Listen(loginPort, backlog);
        try
        {
            _chat = Listen(chatPort, backlog);
        }
        catch (SocketException)
        {
            _login.Dispose();
            throw;
        }
    }

    /// <summary>A message has arrived. Raised on the thread of its connection, before the answer.</summary>
    public event Action<Link, Frame>? Received;

    public IPEndPoint LoginEndPoint => (IPEndPoint)_login.LocalEndPoint!;

    /// <summary>Speaks the same as the other.</summary>
    public IPEndPoint ChatEndPoint => (IPEndPoint)_chat.LocalEndPoint!;

    public int OpenConnections
    {
        get { lock (_links) return _links.Count; }
    }

    /// <summary>For connections that are accepted from now on.</summary>
    public LinkOptions Options { get; set; } = new();

    /// <summary>Only this machine can reach it. Port 0 takes any that is free.</summary>
    public static GameServer Start(int loginPort = 8600, int chatPort = 8760)
    {
        var server = new GameServer(loginPort, chatPort, backlog: 100);
        server._threads.AddRange(((Socket[])[server._login, server._chat]).Select(server.Accept));
        return server;
    }

    /// <summary>A client that connects to this one gets no answer at all.</summary>
    public static GameServer StartDeaf()
    {
        var server = new GameServer(0, 0, backlog: 0);
        // Nobody accepts these, and there is room for one.
        IPEndPoint[] places = [server.LoginEndPoint, server.ChatEndPoint];
        server._waiters.AddRange(places.Select(place => new TcpClient("127.0.0.1", place.Port)));
        return server;
    }

    public void Dispose()
    {
        Link[] links;
        lock (_links)
        {
            _ended = true;
            links = [.. _links];
        }
        foreach (var waiter in (IDisposable[])[.. _waiters, _login, _chat]) waiter.Dispose();
        foreach (var thread in _threads) thread.Join();
        foreach (var link in links) link.End();
    }

    internal void Remove(Link link)
    {
        lock (_links) _links.Remove(link);
    }

    static Socket Listen(int port, int backlog)
    {
        var socket = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        try
        {
            socket.Bind(new IPEndPoint(IPAddress.Loopback, port));
            socket.Listen(backlog);
            return socket;
        }
        catch (SocketException)
        {
            socket.Dispose();
            throw;
        }
    }

    Thread Accept(Socket listener)
    {
        var thread = new Thread(() =>
        {
            try
            {
                while (true) Serve(listener.Accept());
            }
            catch (Exception e) when (e is SocketException or ObjectDisposedException)
            {
                // The server ends.
            }
        }) { IsBackground = true, Name = "game server" };
        thread.Start();
        return thread;
    }

    void Serve(Socket socket)
    {
        lock (_links)
        {
            if (_ended)
            {
                socket.Dispose();
                return;
            }
            var link = new Link(this, socket, ++_accepted);
            _links.Add(link);
            link.Start();
        }
    }
}
