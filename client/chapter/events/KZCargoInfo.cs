namespace KZ;

/// <summary>One of the goods that a trader offers.</summary>
public sealed class KZCargoInfo(SDLevelCargoPack cargoPack)
{
    public SDLevelCargoPack cargoPack { get; set; } = cargoPack;
    public bool bSold { get; set; }
}
