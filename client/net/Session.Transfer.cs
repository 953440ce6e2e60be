using System;
using System.Threading;
using Assets.Veltra.Framework.Network;

namespace Veltra.Framework.Network;

public partial class Session
{
    // One lock for each direction. A connection checks under the lock that it is still open, so that an old one never
    // touches the buffers of its successor.
    readonly Lock _sendLock = new(), _receiveLock = new();
    Sender? _Sender;
    IOInterface? _Receiver;

    public Sender? GetCurrentSender() => _Sender;

    public IOInterface? GetCurrentReceiver() => _Receiver;

    public void RegisterSender(Sender sender)
    {
        ArgumentNullException.ThrowIfNull(sender);
        _Sender = sender;
        sender.Init(this);
    }

    /// <summary>All further bytes go to this receiver. Earlier receivers still deliver the messages that they have queued.</summary>
    public void RegisterReceiver(IOInterface receiver)
    {
        ArgumentNullException.ThrowIfNull(receiver);
        _Receiver = receiver;
        (receiver as IStateful)?.Init(this);
        _ListReceiver.Add(receiver);
    }

    /// <summary>Starts sending the queued bytes. Before the connection is up they stay queued.</summary>
    public void BootSend()
    {
        if (_State == State.Connected) _connection?.BootSend();
    }

    /// <summary>The next bytes for the connection to send; empty when nothing is queued or the connection is closed.</summary>
    internal ReadOnlyMemory<byte> NextSlice(Connection connection)
    {
        lock (_sendLock)
        {
            if (connection.IsClosed || _Sender == null) return default;
            return _Sender.GetInternalBuffer().AsMemory(0, _Sender.GetBufferSliceCount());
        }
    }

    internal bool HasUnsent(Connection connection)
    {
        lock (_sendLock) return !connection.IsClosed && _Sender is { IsEmpty: false };
    }

    /// <summary>True while the main thread has too many received bytes to catch up with.</summary>
    internal bool IsFull => _Receiver is { IsFull: true };

    /// <summary>Takes in what a connection has received.</summary>
    internal void Receive(Connection connection, byte[] bytes, int count)
    {
        lock (_receiveLock)
        {
            if (connection.IsClosed || _Receiver == null) return;
            _Receiver.ReceiveBytes(bytes, count);
            while (_Receiver.LimitReached) _Receiver.ReceiveBytes(bytes, 0);
        }
    }

    void DropMessages()
    {
        lock (_receiveLock) _ListReceiver.ForEach(static receiver => receiver.DropMessages());
    }
}
