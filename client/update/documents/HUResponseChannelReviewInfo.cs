namespace KZ;

/// <summary>Whether a store is reviewing this build: then <see cref="open"/> is 1.</summary>
public sealed class HUResponseChannelReviewInfo
{
    public int status = -1, open;
}
