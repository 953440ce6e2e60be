using System;
using System.Net.Sockets;

namespace Veltra.Framework.Network;

/// <summary>The connection couldn't be made or has broken. The message is the name of the code.</summary>
public sealed class SocketErrorException(SocketError error) : Exception(error.ToString())
{
    public SocketError _SocketError { get; } = error;
}

/// <summary>The session is connecting or connected already.</summary>
public sealed class AlreadyConnectException : Exception;

public sealed class AlreadyDisconnectException : Exception;

public sealed class InvalidBodyException : Exception;

public sealed class InexistenceException : Exception;

public sealed class RepetitiveRegisterException : Exception;

public sealed class SessionDisconnectException : Exception;

public sealed class SessionException(string message) : Exception(message);
