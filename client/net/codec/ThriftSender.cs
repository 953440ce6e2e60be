using Message;

namespace Veltra.Framework.Network.Thrift;

/// <summary>Base of the scripts' sender, and itself the sender of a <see cref="ThriftSession"/>.</summary>
public class ThriftSender : ProtocolSender
{
    /// <summary>Sends nothing: it always throws, because <see cref="ThriftMapping"/> has no ids.</summary>
    public void SendThriftMsg(Record record)
    {
        var protocol = new ThriftProtocol();
        record.Write(protocol);
        _bytes = protocol.ToArray();
        _msgID = ThriftMapping.GetMsgID(record);
    }
}
