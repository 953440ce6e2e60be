using System.Collections.Generic;
using Engine;

namespace KZ;

/// <summary>What the update service says at the start about the servers. The hot update fills it in.</summary>
public static class KZNetWorkContext
{
    /// <summary>Shown on the start screen while the servers are closed.</summary>
    public static string ServerNotice = "";

    public static bool IsOpenServer = true;
    public static bool IsChannelReview, IsEnableForceLogin;
    public static int resourceInfoVersion;

    // Each is null until the service has sent it.
    public static List<KZAnnouncement>? operationAnnouncementList;
    public static List<KZGameAnnouncement>? gameAnnouncementList;
    public static List<string>? shareChannels;

    static KZNetWorkContext() => Game.Ended += static () =>
    {
        ServerNotice = "";
        IsOpenServer = true;
        IsChannelReview = IsEnableForceLogin = false;
        resourceInfoVersion = 0;
        (operationAnnouncementList, gameAnnouncementList, shareChannels) = (null, null, null);
    };
}
