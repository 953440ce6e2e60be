namespace KZ;

/// <summary>A tip that waits in the context for the skill's performance to fire it.</summary>
public sealed class KZBattleTriggerEffectNode
{
    /// <summary>A key of <see cref="SDTipEvent"/>.</summary>
    public string effectTipsID = "";

    public KZGameEffectParameter? parameter;
}
