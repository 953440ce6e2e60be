namespace KZ;

/// <summary>One short effect over a character, such as a number.</summary>
public sealed class KZBattleTipNode
{
    public string EventTipID = "";

    /// <summary>Only tips of type 1 may start while a skill runs.</summary>
    public int TipType;

    public string EffectTrigID = "";
    public KZGameEffectParameter? EffectPara;

    /// <summary>Lower values play first.</summary>
    public int EffectPriority;

    public float EffectStart;

    /// <summary>The seconds for which the tip keeps its queue busy.</summary>
    public float ProtectedTime;

    public int TipSharedHintInstID => throw Skeleton.Todo;

    public bool IsExpired => throw Skeleton.Todo;

    public void InitNode() => throw Skeleton.Todo;

    public void PlayEffectNode() => throw Skeleton.Todo;
}
