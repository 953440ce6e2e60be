using System.Collections.Generic;
using System.Linq;

namespace KZ;

/// <summary>What the party's members wear.</summary>
[Awaits("SDEquip", "add AddToBody, RemoveFromBody and GetBodyItem of a row")]
public sealed class KZLocalBodyEquip : KZSerializable<KZLocalBodyEquip>
{
    /// <summary>By character id, then by part of the body; null until something is worn.</summary>
    public Dictionary<int, Dictionary<int, KZItem>>? characterEquipDict { get; set; }

    /// <summary>That equipment on whoever wears it.</summary>
    public KZItem? GetBodyItem(int equipId) => characterEquipDict?.Values.SelectMany(static parts => parts.Values).FirstOrDefault(item => item.ID == equipId);

    protected override void OnClear() => characterEquipDict?.Clear();
}
