using System;
using System.IO;
using System.Net.Sockets;
using System.Threading;
using Engine;

namespace Services;

/// <summary>A connection to the game server, served by its own thread. Any thread may send on it.</summary>
public sealed partial class Link
{
    // What is taken in at a time; a slow reader makes a pause before each.
    const int InputSize = 16_384;

    readonly GameServer _server;
    readonly Socket _socket;
    readonly LinkOptions _options;
    readonly Thread _thread;
    readonly byte[] _input = new byte[InputSize];
    volatile int _read, _received;
    Ciphers? _in;
    volatile bool _closing;

    internal Link(GameServer server, Socket socket, int number)
    {
        (_server, _socket, _options) = (server, socket, server.Options);
        _random = new(_options.Seed + number);
        _thread = new(Serve) { IsBackground = true, Name = $"game server, link {number}" };
        socket.NoDelay = true;
        if (_options.ReadsSlowly) socket.ReceiveBufferSize = 4 * InputSize;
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
            while (_socket.Receive(_input) > 0)
            {
            }
        }
        catch (Exception e) when (e is EndOfStreamException or SocketException or ObjectDisposedException)
        {
            // The client has disconnected, possibly in the middle of a frame.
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
        for (int at = 0, part; at < count; at += part)
        {
            if (_read == _received) Receive();
            part = Math.Min(count - at, _received - _read);
            _input.AsSpan(_read, part).CopyTo(bytes.AsSpan(at));
            _read += part;
        }
        return bytes;
    }

    void Receive()
    {
        SendRest();
        if (_options.ReadsSlowly) Thread.Sleep(1);
        int count = _socket.Receive(_input);
        if (count == 0) throw new EndOfStreamException();
        (_read, _received) = (0, count);
    }
}
