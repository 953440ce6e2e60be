namespace Message;

/// <summary>The ways to log in.</summary>
public static class ChannelCodeConstants
{
    public const string LOCAL_USER_PWD = "000", QUICK_LOGIN = "001";
}
