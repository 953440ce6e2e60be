namespace KZ;

/// <summary>A notice of the operator, for the scripts to show.</summary>
public sealed class KZAnnouncement
{
    public int noticeType;
    public string? shortHead, head, content, date, signor;
}
