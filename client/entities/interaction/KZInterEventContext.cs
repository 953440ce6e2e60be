namespace KZ;

/// <summary>Who takes part in an interaction event: the level element first, then the hero. Only the first is read.</summary>
public sealed class KZInterEventContext(KZBasicEntity? target1, KZBasicEntity? target2)
{
    public KZBasicEntity? m_pTarget1 = target1, m_pTarget2 = target2;
}
