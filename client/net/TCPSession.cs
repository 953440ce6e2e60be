/*
 * Supplies the session with TCP stream sockets for IPv4 and IPv6.
 */
using System.Net.Sockets;

namespace Veltra.Framework.Network;

public class TCPSession : Session
{
    protected internal override Socket CreateSocket() => new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);

    protected internal override Socket CreateSocketV6() => new(AddressFamily.InterNetworkV6, SocketType.Stream, ProtocolType.Tcp);

    /// <summary>
    /// Finds no socket when Report has already cleaned the session; Disconnect swallows what
    /// Shutdown throws and closes the socket anyway.
    /// </summary>
    protected override void BeforeDisconnect() => m_Socket?.Shutdown(SocketShutdown.Both);
}
