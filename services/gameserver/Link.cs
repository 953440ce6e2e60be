using System;
using System.IO;
using System.Net.Sockets;
using System.Threading;
using Engine;

namespace Services;

/// <summary>A connection to the game server, served by a thread of its own. Any thread may send on it.</summary>
public sealed partial class Link
{
    // What a slow reader takes in at a time, each after a pause.
    const int SlowPiece = 4096;

    readonly GameServer _server;
    readonly Socket _socket;
    readonly LinkOptions _options;
    readonly Thread _thread;
    Ciphers? _in;
    volatile bool _closing;

    internal Link(GameServer server, Socket socket, int number)
    {
        (_server, _socket, _options) = (server, socket, server.Options);
        _random = new(_options.Seed + number);
        _thread = new(Serve) { IsBackground = true, Name = $"game server, link {number}" };
        socket.NoDelay = true;
        if (_options.ReadsSlowly) socket.ReceiveBufferSize = SlowPiece;
    }

    /// <summary>Whose properties are read and set: the id of the key agreement or else of the login.</summary>
    public string User { get; internal set; } = "";

    internal void Start() => _thread.Start();

    internal void End()
    {
        Reset();
        _thread.Join();
    }

    /// <summary>Makes the key and returns the server's public value, which the client needs for it.</summary>
    internal long Agree(string user, long clientPublic)
    {
        long secret = Ciphers.NewSecret();
        byte[] key = Ciphers.KeyOf(user, secret, clientPublic);
        (User, _in) = (user, new(key));
        lock (_output) (_out, _clientHasKey) = (new(key), false);
        return Ciphers.PublicOf(secret);
    }

    void Serve()
    {
        try
        {
            while (!_closing)
            {
                var wire = Wire.Read(Take, _in);
                if (wire.Cipher != Ciphers.Plain) _clientHasKey = true;
                byte[] body = wire.Deflated == 1 ? Wire.Inflate(wire.Body) : wire.Body;
                if (!_closing) _server.Handle(this, new(wire.Id, wire.Serial, body, wire.Cipher));
            }
            // A socket that is closed with unread input resets the connection, and what was sent last is lost.
            while (_socket.Receive(new byte[SlowPiece]) > 0)
            {
            }
        }
        catch (Exception e) when (e is EndOfStreamException or SocketException or ObjectDisposedException)
        {
            // The client has gone, be it in the middle of a frame.
        }
        catch (Exception e)
        {
            Log.Error($"Game server: the connection of \"{User}\" ends: {e}");
        }
        _socket.Dispose();
        _server.Remove(this);
    }

    byte[] Take(int count)
    {
        var bytes = new byte[count];
        for (int at = 0, got; at < count; at += got)
        {
            if (_socket.Available == 0) SendRest();
            if (_options.ReadsSlowly) Thread.Sleep(1);
            got = _socket.Receive(bytes, at, _options.ReadsSlowly ? Math.Min(count - at, SlowPiece) : count - at, SocketFlags.None);
            if (got == 0) throw new EndOfStreamException();
        }
        return bytes;
    }
}
