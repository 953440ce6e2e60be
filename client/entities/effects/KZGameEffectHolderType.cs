namespace KZ;

/// <summary>Which of the two holders of a <see cref="KZGameEffectParameter"/> an effect is placed at.</summary>
public enum KZGameEffectHolderType
{
    _E_EF_HOLDER_SOURCE = 1,
    _E_EF_HOLDER_TARGET = 2,
}
