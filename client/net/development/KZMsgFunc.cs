using Message;

namespace KZ;

/// <summary>Builds the requests to the development server.</summary>
public static class KZMsgFunc
{
    public static void SendLogin() => SendLogic(new CSLoginMsg(Engine.SystemInfo.DeviceId, 1, "0.1"));

    public static void SendGetAllProperties() => SendLogic(new CSGetPropertiesMsg());

    /// <summary>Also changes the name in <see cref="KZVeltraSharedData.netProps"/>, when there are any.</summary>
    public static void SendSetName(string name)
    {
        var properties = KZVeltraSharedData.getInstance.netProps?.Props ?? [];
        properties["name"] = name;
        SendLogic(new CSSetPropertiesMsg(properties));
    }

    public static void SendLogic(Record record) => KZVeltraNetworkMgr.getInstance.Send(record);
}
