namespace Veltra.Framework.Network;

public class TCPSession : Session;
