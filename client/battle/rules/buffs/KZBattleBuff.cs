namespace KZ;

/// <summary>A lasting state on one character.</summary>
public sealed class KZBattleBuff
{
    public KZBattleBuff(SDBattleBuff row, int layer, KZBattleSkillContext? skillContext, KZBattleBuffContainer container) => throw Skeleton.Todo;

    public SDBattleBuff sdBuff { get; set; }
    public string sBuffId { get; set; }
    public int iCurLayer { get; set; }

    /// <summary>Worn off, and waiting for its container to sweep it.</summary>
    public bool bDirty { get; set; }

    public int iHolderId => throw Skeleton.Todo;
    public string sTag => sdBuff.Tag;

    public void OnSetLayerCount(int count) => throw Skeleton.Todo;

    public void _HandleLayer(int delta) => throw Skeleton.Todo;
}
