namespace KZ;

/// <summary>The tips of one character, which play one after the other.</summary>
public sealed class KZPlayerBattleTips
{
    public int PlayerInstID;

    /// <summary>The waiting tips, and the playing one.</summary>
    public int PendingCount => throw Skeleton.Todo;

    public void AddNewNode(KZBattleTipNode node) => throw Skeleton.Todo;

    /// <summary>True while a tip plays.</summary>
    public bool PlayNode() => throw Skeleton.Todo;

    public void ClearNodes() => throw Skeleton.Todo;
}
