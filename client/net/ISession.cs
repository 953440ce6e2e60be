/*
 * Lets callers open and close a connection, follow its state through events, and get its sender
 * and receiver, which may be null.
 */
using System;

namespace Veltra.Framework.Network;

public interface ISession
{
    event Action? OnConnected;

    event Action? OnDisconnected;

    bool IsConnected();

    void Connect(string address, int port, Action? onConnected);

    void Disconnect();

    Sender? GetCurrentSender();

    IOInterface? GetCurrentReceiver();
}
