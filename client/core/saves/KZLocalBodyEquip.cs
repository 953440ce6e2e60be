using System.Collections.Generic;
using System.Linq;

namespace KZ;

/// <summary>What the party's members wear.</summary>
public sealed class KZLocalBodyEquip : KZSerializable<KZLocalBodyEquip>
{
    /// <summary>By character id, then by part of the body; null until something is worn.</summary>
    public Dictionary<int, Dictionary<int, KZItem>>? characterEquipDict { get; set; }

    /// <summary>Returns the row of the equipment that it replaces, or null.</summary>
    public SDEquip? AddToBody(int characterId, SDEquip equip)
    {
        characterEquipDict ??= [];
        characterEquipDict.TryAdd(characterId, []);
        var worn = GetBodyItem(characterId, equip);
        var before = worn is null ? null : SDEquip.GetElement(worn.ID);
        if (worn is null) characterEquipDict[characterId][equip.Part] = new(equip.ID, KZItem.Type.Equip, 1, true);
        else worn.ID = equip.ID;
        Save();
        return before;
    }

    public void RemoveFromBody(int characterId, SDEquip equip)
    {
        if (GetBodyItem(characterId, equip)?.ID != equip.ID) return;
        characterEquipDict![characterId].Remove(equip.Part);
        Save();
    }

    /// <summary>The item that the character wears on the body part of this equipment, or null.</summary>
    public KZItem? GetBodyItem(int characterId, SDEquip equip) =>
        characterEquipDict?.GetValueOrDefault(characterId)?.GetValueOrDefault(equip.Part);

    /// <summary>The worn item with this equipment id, on any character; null when nobody wears it.</summary>
    public KZItem? GetBodyItem(int equipId) =>
        characterEquipDict?.Values.SelectMany(static parts => parts.Values).FirstOrDefault(item => item.ID == equipId);

    protected override void OnClear() => characterEquipDict?.Clear();
}
