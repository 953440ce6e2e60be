namespace KZ;

/// <summary>A tip that waits in the context until the skill's cutscene shows the hit.</summary>
public sealed class KZBattleTriggerEffectNode
{
    /// <summary>A key of <see cref="SDTipEvent"/>.</summary>
    public string effectTipsID = "";

    public KZGameEffectParameter? parameter;
}
