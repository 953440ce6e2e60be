using Message;

namespace Veltra.Framework.Network.Thrift;

/// <summary>The receiver of a <see cref="ThriftSession"/>. The first frame ends the session with an error.</summary>
public class ThriftReceiver : ProtocolReceiver<Record>
{
    protected override void DecodeProtocol() => ThriftMapping.MsgFactory(_msgID);
}
