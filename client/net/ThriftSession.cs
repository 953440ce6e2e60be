namespace Veltra.Framework.Network.Thrift;

/// <summary>A session for records instead of encoded bodies. It connects, but can neither send nor receive yet.</summary>
public class ThriftSession : TCPSession
{
    public ThriftSession()
    {
        RegisterSender(new ThriftSender());
        RegisterReceiver(new ThriftReceiver());
    }
}
