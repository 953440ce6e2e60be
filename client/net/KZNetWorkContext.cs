using System.Collections.Generic;
using Engine;

namespace KZ;

/// <summary>What the update service says at the start about the servers. The hot update fills it in.</summary>
public static class KZNetWorkContext
{
    static State s_state = new();

    static KZNetWorkContext() => Game.Ended += static () => s_state = new();

    /// <summary>Shown on the start screen while the servers are closed.</summary>
    public static string ServerNotice { get => s_state.ServerNotice; set => s_state.ServerNotice = value; }

    public static bool IsOpenServer { get => s_state.IsOpenServer; set => s_state.IsOpenServer = value; }
    public static bool IsChannelReview { get => s_state.IsChannelReview; set => s_state.IsChannelReview = value; }
    public static bool IsEnableForceLogin { get => s_state.IsEnableForceLogin; set => s_state.IsEnableForceLogin = value; }
    public static int resourceInfoVersion { get => s_state.ResourceInfoVersion; set => s_state.ResourceInfoVersion = value; }

    // Each is null until the service has sent it.
    public static List<KZAnnouncement>? operationAnnouncementList { get => s_state.Notices; set => s_state.Notices = value; }
    public static List<KZGameAnnouncement>? gameAnnouncementList { get => s_state.GameNotices; set => s_state.GameNotices = value; }
    public static List<string>? shareChannels { get => s_state.ShareChannels; set => s_state.ShareChannels = value; }

    sealed class State
    {
        public string ServerNotice = "";
        public bool IsOpenServer = true;
        public bool IsChannelReview, IsEnableForceLogin;
        public int ResourceInfoVersion;
        public List<KZAnnouncement>? Notices;
        public List<KZGameAnnouncement>? GameNotices;
        public List<string>? ShareChannels;
    }
}
