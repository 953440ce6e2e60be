using System;
using Message;

namespace Veltra.Framework.Network.Thrift;

/// <summary>The mapping that <see cref="ThriftSession"/> uses. It isn't implemented; a complete one is in the namespace Network2.</summary>
public static class ThriftMapping
{
    public static int GetMsgID(Record record) => throw new NotImplementedException();

    public static Record MsgFactory(int id) => throw new NotImplementedException();
}
