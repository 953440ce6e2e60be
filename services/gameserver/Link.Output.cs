/*
 * Turns frames into bytes and sends them, with the faults and random cuts that the options ask
 * for. Send encodes each frame into a queue, and SendWaiting passes all or part of that to the
 * socket; the link's thread sends the rest before it waits for input. Enciphering advances the
 * state of the cipher, so encoding and queueing happen under one lock, in the order of sending.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using System.Threading;

namespace Services;

public sealed partial class Link
{
    static readonly byte[] s_cipherTypes = [Ciphers.Plain, Ciphers.RC4, Ciphers.ChaCha20];

    readonly Lock _output = new();
    readonly Random _random;
    readonly List<byte> _waiting = [];
    Ciphers? _out;
    /// <summary>
    /// Set by the link's thread when an enciphered frame arrives, and cleared by a new key
    /// agreement.
    /// </summary>
    volatile bool _clientHasKey;
    bool _silent;
    /// <summary>
    /// Frames so far, including the faulty one, so a fault strikes once: with FaultAfter = 2 it is
    /// the third frame.
    /// </summary>
    int _sent;

    /// <summary>Sends the frames in one piece, unless the options want it otherwise.</summary>
    public void Send(params IEnumerable<Frame> frames)
    {
        lock (_output)
        {
            foreach (var frame in frames)
            {
                // Checked for each frame, because Misbehave can close or silence the link in the
                // middle of the loop.
                if (_closing || _silent) return;
                if (_options.Fault != Fault.None && _sent == _options.FaultAfter) Misbehave(frame);
                else _waiting.AddRange(BytesOf(frame));
                _sent++;
            }
            // Something may stay behind only while there is input: before more is received, all is sent.
            SendWaiting(_options.CutsAndJoins && _read < _received ? _random.Next(_waiting.Count + 1) : _waiting.Count);
        }
    }

    /// <summary>Closes in order: the client gets all that was sent.</summary>
    public void Close()
    {
        // Misbehave gets here with the lock already held, which the same thread may enter again.
        lock (_output)
        {
            if (_closing) return;
            SendRest();
            _closing = true;
            // Ends only the sending side; Serve goes on reading until the client closes too.
            _socket.Shutdown(SocketShutdown.Send);
        }
    }

    /// <summary>Breaks the connection off.</summary>
    public void Reset()
    {
        try
        {
            // Lingering for zero seconds makes Close send a reset and drop unsent data. No lock is
            // taken, so this can also break off a Send that blocks.
            _socket.LingerState = new(true, 0);
            _socket.Close();
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException)
        {
            // It is closed already.
        }
    }

    void SendRest()
    {
        lock (_output) SendWaiting(_waiting.Count);
    }

    /// <summary>
    /// The caller must hold the lock: the span points into the list's own storage, so the list may
    /// not change until the loop is done. Each round advances by what the socket took, and random
    /// pieces have at least one byte.
    /// </summary>
    void SendWaiting(int count)
    {
        var bytes = CollectionsMarshal.AsSpan(_waiting)[..count];
        while (bytes.Length > 0)
            bytes = bytes[_socket.Send(bytes[..(_options.CutsAndJoins ? _random.Next(bytes.Length) + 1 : bytes.Length)])..];
        _waiting.RemoveRange(0, count);
    }

    byte[] BytesOf(Frame frame)
    {
        // The cast works because the values of ReplyCipher equal the cipher types in Ciphers.
        byte cipher = !_clientHasKey ? Ciphers.Plain
            : _options.Cipher == ReplyCipher.Mixed ? s_cipherTypes[_random.Next(s_cipherTypes.Length)]
            : (byte)_options.Cipher;
        // With Above64Bytes, 64 bytes stay as they are and 65 are deflated. An empty body is never
        // deflated, not even with Always.
        bool deflates = frame.Body.Length > _options.Deflating switch
        {
            Deflating.Always => 0,
            Deflating.Above64Bytes => 64,
            _ => int.MaxValue,
        };
        return new Wire(frame.Id, cipher, (byte)(deflates ? 1 : 0), (byte)frame.Serial, deflates ? Wire.Deflate(frame.Body) : frame.Body)
            .ToBytes(_out);
    }

    void Misbehave(Frame frame)
    {
        // The two special frames are built without a cipher and so leave its state alone.
        byte[] bytes = _options.Fault switch
        {
            Fault.UnknownCipher => new Wire(frame.Id, 5, 0, (byte)frame.Serial, [1]).ToBytes(null),
            Fault.BrokenDeflate => new Wire(frame.Id, Ciphers.Plain, 1, (byte)frame.Serial, [1, 2, 3]).ToBytes(null),
            _ => BytesOf(frame),
        };
        switch (_options.Fault)
        {
            case Fault.CloseInOrder: Close(); return;
            case Fault.Reset: Reset(); return;
            case Fault.FallSilent:
                SendRest();
                _silent = true;
                return;
            // A frame with an empty body goes out unchanged.
            case Fault.WrongCrc when frame.Body.Length > 0: bytes[^1] ^= 0xFF; break;
            // Four bytes of 0xFF read as -1.
            case Fault.NegativeLength: bytes.AsSpan(10, 4).Fill(0xFF); break;
            case Fault.HugeLength: bytes[10] = 0x7F; break;
        }
        _waiting.AddRange(_options.Fault == Fault.CloseInsideFrame ? bytes.Take(bytes.Length / 2) : bytes);
        // Has to follow the queueing, since Close sends what is waiting before it ends the output.
        if (_options.Fault == Fault.CloseInsideFrame) Close();
    }
}
