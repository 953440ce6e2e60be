using System;
using System.Threading;
using Assets.Veltra.Framework.Network;

namespace Veltra.Framework.Network;

public partial class Session
{
    // One for each direction. What an old connection still does is tested and done within them, so that it never
    // reaches the state of a new one.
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

    /// <summary>Gives all that comes to this receiver. Those registered before still hand out what they have.</summary>
    public void RegisterReceiver(IOInterface receiver)
    {
        ArgumentNullException.ThrowIfNull(receiver);
        _Receiver = receiver;
        (receiver as IStateful)?.Init(this);
        _ListReceiver.Add(receiver);
    }

    /// <summary>Sends what waits. Before the connection is up it goes on waiting.</summary>
    public void BootSend()
    {
        if (_State == State.Connected) _connection?.BootSend();
    }

    /// <summary>The next bytes that a connection is to send; none when there are none or it is closed.</summary>
    internal ReadOnlyMemory<byte> NextSlice(Connection connection)
    {
        lock (_sendLock)
            return connection.IsClosed || _Sender == null ? default : _Sender.GetInternalBuffer().AsMemory(0, _Sender.GetBufferSliceCount());
    }

    internal bool HasUnsent(Connection connection)
    {
        lock (_sendLock) return !connection.IsClosed && _Sender is { IsEmpty: false };
    }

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
