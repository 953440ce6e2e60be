using System;

namespace Veltra.Framework.Network.LuaThrift;

/// <summary>A received message on its way to the scripts.</summary>
public sealed class LuaBridgePack
{
    /// <summary>True until a listener has handled the message.</summary>
    public bool isUsing;

    public int msgID;

    /// <summary>1 to 255, or -1 when the frame had none.</summary>
    public int msgSerialID;

    public ReadOnlyMemory<byte> luaBuffer;
}
