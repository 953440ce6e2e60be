/*
 * Measures sessions over loopback TCP against a bare socket. The constructor starts an echo server
 * on background threads, then connects the bare socket and ten sessions to it. SendFrames updates
 * the first session on the calling thread until all its frames have come back, while SendBare
 * waits for a count that ReadBare raises on another thread. Dispose closes the sockets, on which
 * those threads block.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Net;
using System.Net.Sockets;
using System.Threading;
using Engine;
using Veltra.Framework.Network;
using Veltra.Framework.Network.LuaThrift;

namespace Bench.net;

public sealed class SessionMeasures : IDisposable
{
    const int Frames = 1_000;

    /// <summary>
    /// Port 0 lets the system choose a free one, so the number is known only after Start.
    /// </summary>
    readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    readonly List<LuaThriftSession> _sessions;
    readonly Socket _bare = new(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
    readonly byte[] _body = new byte[40], _frame = new byte[55];
    int _received, _bytes;

    public SessionMeasures()
    {
        Log.Enabled = false;
        _listener.Start();
        new Thread(Accept) { IsBackground = true }.Start();
        _bare.Connect(_listener.LocalEndpoint);
        // Only after Connect, since Receive on an unconnected socket throws, which would end the
        // reader.
        new Thread(ReadBare) { IsBackground = true }.Start();
        _sessions = [.. Enumerable.Range(0, 10).Select(_ => new LuaThriftSession())];
        foreach (var session in _sessions)
        {
            session.LuaThriftReceiver.Listen((_, _, _) => _received++);
            session.Connect("127.0.0.1", ((IPEndPoint)_listener.LocalEndpoint).Port, null);
            while (!session.IsConnected()) session.Update();
        }
    }

    [Measure("1,000 frames to an echo and back", Peer = nameof(SendBare), Target = 2)]
    public void SendFrames()
    {
        _received = 0;
        for (int i = 0; i < Frames; i++) _sessions[0].LuaThriftSender.Send(1, 1, _body);
        while (_received < Frames) _sessions[0].Update();
    }

    [Measure("a frame step with 10 idle sessions", TargetBytes = 0)]
    public void UpdateIdle() => NetworkManager._Update();

    /// <summary>The same bytes, with one call for each frame too. Like a session's, they are read on another thread while it sends.</summary>
    public void SendBare()
    {
        // Nothing of an earlier call can still arrive, for each call waits until all 1,000 x 55 =
        // 55,000 bytes are counted. TCP may join or split frames, so the reader counts bytes and
        // not receipts.
        Volatile.Write(ref _bytes, 0);
        for (int i = 0; i < Frames; i++) _bare.Send(_frame);
        while (Volatile.Read(ref _bytes) < Frames * _frame.Length)
        {
        }
    }

    public void Dispose()
    {
        NetworkManager.CleanSessions();
        _bare.Dispose();
        _listener.Dispose();
        Log.Enabled = true;
    }

    void ReadBare()
    {
        var bytes = new byte[65_536];
        try
        {
            // Receive returns 0 once the other side has closed the connection.
            for (int count; (count = _bare.Receive(bytes)) > 0;) Interlocked.Add(ref _bytes, count);
        }
        catch (SocketException)
        {
            // Disposed.
        }
    }

    void Accept()
    {
        try
        {
            while (true)
            {
                var socket = _listener.AcceptSocket();
                // Receive blocks, so each connection gets a thread: one for the bare socket and
                // one for each session.
                new Thread(() => Echo(socket)) { IsBackground = true }.Start();
            }
        }
        catch (SocketException)
        {
            // Disposed.
        }
    }

    static void Echo(Socket socket)
    {
        using (socket)
        {
            socket.NoDelay = true;
            var bytes = new byte[65_536];
            try
            {
                for (int count; (count = socket.Receive(bytes)) > 0;) socket.Send(bytes, count, SocketFlags.None);
            }
            catch (SocketException)
            {
                // The other side has disconnected.
            }
        }
    }
}
