/*
 * Ties a TCP session to one sender and one receiver, and lets scripts add callbacks for connecting
 * and disconnecting.
 */
using System;
using Assets.Veltra.Core.Utils;

namespace Veltra.Framework.Network.LuaThrift;

/// <summary>The session that scripts make.</summary>
public class LuaThriftSession : TCPSession
{
    public LuaThriftSession()
    {
        // Property initialisers run before this body, so both objects exist by now.
        RegisterSender(LuaThriftSender);
        RegisterReceiver(LuaThriftReceiver);
    }

    public LuaThriftSender LuaThriftSender { get; } = new();

    public LuaThriftReceiver LuaThriftReceiver { get; } = new();

    public void SetUserID(string userId) => LuaCommonUtils.SetUserID(userId);

    public void ListenConnected(Action callback) => OnConnected += callback;

    public void ListenDisconnected(Action callback) => OnDisconnected += callback;
}
