using static KZ.KZCharacterAttrType;

namespace KZ;

/// <summary>The attributes that the screens list, in their order.</summary>
public static class KZCharacterAttrShow
{
    public static readonly KZCharacterAttrType[] levelAttrArray = [HP, Atk, Hit, HitRes, Crit, CritRes, Spd, ActionPoint];
    public static readonly KZCharacterAttrType[] battleAttrArray = [HP, Atk, Hit, HitRes, Crit, CritRes, Spd, BlockHp];
}
