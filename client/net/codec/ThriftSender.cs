namespace Veltra.Framework.Network.Thrift;

/// <summary>The sender of typed records.</summary>
public class ThriftSender : ProtocolSender;
