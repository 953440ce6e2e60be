/*
 * Numbers the socket events 5001 to 5005, between the exclusive bounds 5000 and 5006.
 */
namespace Veltra.Framework.Network;

public static class SystemMessageDefine
{
    /// <summary>
    /// Initialisers run in textual order, so _startIndex must stay first, or the ids would count
    /// from 0.
    /// </summary>
    public static readonly int
        _startIndex = 5000,
        SOCKET_CLOSE = _startIndex + 1,
        SOCKET_TIMEOUT = _startIndex + 2,
        SOCKET_CONNECTED = _startIndex + 3,
        SOCKET_CONNECT_ERROR = _startIndex + 4,
        SOCKET_SEND_FAILED = _startIndex + 5,
        _endIndex = _startIndex + 6;
}
