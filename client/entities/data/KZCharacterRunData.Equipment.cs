using System.Collections.Generic;
using static KZ.KZCharacterAttrType;

namespace KZ;

public sealed partial class KZCharacterRunData
{
    /// <summary>For each worn equipment id, the ids of the contributions that it added.</summary>
    public Dictionary<int, HashSet<int>> EquipDict { get; } = [];

    /// <summary>Adds the bonuses of a piece that isn't worn yet. Rates go in as whole percent, although the rates are fractions.</summary>
    /// <param name="returnToBag">Also wears the piece in the local save, and puts the one that it replaces into the bag.</param>
    public void AddEquipToBody(SDEquip? equip, bool returnToBag)
    {
        if (equip is null || sdCharacter is null || EquipDict.ContainsKey(equip.ID)) return;
        int hp = iCurHp;
        // The save decides what is replaced. That can be a piece which this run data never wore, or another copy of the same one.
        if (returnToBag && KZLocalData.bodyEquip.AddToBody(sdCharacter.ID, equip) is { } replaced)
        {
            RemoveBonuses(replaced);
            KZLocalData.bagItem.AddEquipToBag(replaced.ID, 1);
        }

        HashSet<int> bonuses =
        [
            TryAddCharacterAttr(HP, equip.HP),
            TryAddCharacterAttr(Atk, equip.Atk),
            TryAddCharacterAttr(Hit, (int)(equip.Hit * 100f)),
            TryAddCharacterAttr(HitRes, (int)(equip.HitRes * 100f)),
            TryAddCharacterAttr(Crit, (int)(equip.Crit * 100f)),
            TryAddCharacterAttr(CritRes, (int)(equip.CritRes * 100f)),
            TryAddCharacterAttr(Spd, equip.Spd),
            TryAddCharacterAttr(ActionPoint, equip.ActionPoint),
        ];
        bonuses.Remove(0);
        EquipDict.Add(equip.ID, bonuses);
        // Not while a save is loaded: its base HP can be below 0, and only all bonuses together make up the HP.
        if (returnToBag) KeepLife(hp);
    }

    /// <summary>Takes a worn piece off, also in the local save.</summary>
    public void RemoveEquipFromBody(SDEquip? equip, bool returnToBag)
    {
        int hp = iCurHp;
        if (equip is null || sdCharacter is null || !RemoveBonuses(equip)) return;
        KeepLife(hp);
        KZLocalData.bodyEquip.RemoveFromBody(sdCharacter.ID, equip);
        if (returnToBag) KZLocalData.bagItem.AddEquipToBag(equip.ID, 1);
    }

    /// <summary>False when the piece isn't worn.</summary>
    bool RemoveBonuses(SDEquip equip)
    {
        if (!EquipDict.Remove(equip.ID, out var bonuses)) return false;
        foreach (int bonus in bonuses) RemoveAttrByInstID(bonus);
        return true;
    }
}
