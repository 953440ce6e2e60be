/*
 * Wraps each received frame in a pack and queues it with its body's length. When OnReceived is
 * raised, the pack goes to the listeners in the order in which they were added.
 */
using System;
using System.Collections.Generic;
using Engine;

namespace Veltra.Framework.Network.LuaThrift;

/// <summary>Hands every message to all scripts that listen. They decode the bodies themselves.</summary>
public class LuaThriftReceiver : ProtocolReceiver<LuaBridgePack>
{
    readonly List<Action<int, int, ReadOnlyMemory<byte>>?> __onReceived = [];

    public LuaThriftReceiver() => OnReceived += _InternalRecieved;

    /// <param name="callback">Gets the message's id, its serial id and its body.</param>
    public void Listen(Action<int, int, ReadOnlyMemory<byte>>? callback) => __onReceived.Add(callback);

    protected override void DecodeProtocol()
    {
        // A serial byte of 0 becomes -1, while 7 stays 7.
        var pack = new LuaBridgePack
        {
            isUsing = true,
            msgID = _msgID,
            msgSerialID = _msgExt2 == 0 ? -1 : _msgExt2,
            luaBuffer = _internalBuffer,
        };
        Enqueue(pack, _internalBuffer.Length);
    }

    void _InternalRecieved(LuaBridgePack pack)
    {
        // Count is read again each round, so a listener added by a callback still gets this
        // message. Once a callback drops the session, the rest don't.
        for (int i = 0; i < __onReceived.Count && _Session is not { IsDropped: true }; i++)
        {
            try
            {
                __onReceived[i]?.Invoke(pack.msgID, pack.msgSerialID, pack.luaBuffer);
                // Not reached when the callback throws, so the pack stays in use unless another
                // entry succeeds.
                pack.isUsing = false;
            }
            catch (Exception e)
            {
                Log.Error($"__receive{e}");
            }
        }
    }
}
