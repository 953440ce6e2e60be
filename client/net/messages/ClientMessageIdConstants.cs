namespace Message;

/// <summary>The ids that name the records. A reply has its request's number plus 100,000.</summary>
public static class ClientMessageIdConstants
{
    public const int
        CS_LOGIN = 100001,
        CS_GETPROPERTIES = 100002,
        CS_SETPROPERTIES = 100003,
        CS_PING = 100010,
        SC_LOGIN = 200001,
        SC_GETPROPERTIES = 200002,
        SC_SETPROPERTIES = 200003,
        SC_PING = 200010;
}
