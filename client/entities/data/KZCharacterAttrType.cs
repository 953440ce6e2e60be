namespace KZ;

/// <summary>The local save stores these numbers. Hit, HitRes, Crit and CritRes are fractions, 1 meaning 100 %.</summary>
public enum KZCharacterAttrType { None, HP, Atk, Hit, HitRes, Crit, CritRes, Spd, ActionPoint, Pressure, BlockHp, Count }
