namespace KZ;

/// <summary>The server document. Each of its members is a whole JSON document, as text.</summary>
public sealed class HUResponseServerInfo
{
    public string? serverListInfo, resourceInfo, channelReviewInfo, loginNoticeInfo;
    public string? announcementInfo, gameAnnouncement, shareSettings, enableForceLoginInfo;
}
