namespace KZ;

/// <summary>A notice about the game, which may have a picture and a button, for the scripts to show.</summary>
public sealed class KZGameAnnouncement
{
    public int noticeType;
    public string? shortHead, head, imageUrl, content, date, btnText, btnLink, btnPosition;
}
