namespace KZ;

/// <summary>A tip that waits for the hit moment of the skill's cutscene.</summary>
public sealed class KZBattleTriggerEffectNode
{
    public string effectTipsID = "";
    public KZGameEffectParameter? parameter;
}
