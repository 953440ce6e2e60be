using System;
using System.Collections.Generic;
using Engine;

namespace KZ;

/// <summary>One contribution to an attribute. By its id, the caller that added it can remove exactly this one again.</summary>
public sealed class KZCharacterAttr(KZCharacterAttrType eType)
{
    const int BeforeFirstId = 1000;

    static readonly Dictionary<string, KZCharacterAttrType> _mAttrTypes = new(StringComparer.OrdinalIgnoreCase);
    static int s_nAttrIdx = BeforeFirstId;

    static KZCharacterAttr() => Game.Ended += static () => s_nAttrIdx = BeforeFirstId;

    public KZCharacterAttr(string pName) : this(GetTypeByString(pName)) { }

    public int AttrInstID { get; } = ++s_nAttrIdx;
    public KZCharacterAttrType AttrType { get; } = eType;
    public KZCharacterAttrKind AttrKind { get; private set; } = KZCharacterAttrKind.BUFF_TYPE;
    public float AttrValue { get; private set; }

    /// <summary>True for the first contribution of its type, the one that damage, healing and transformations change.</summary>
    public bool IsBaseAttr { get; set; }

    /// <summary>By how much this contribution has changed maximum HP. Its removal takes that back.</summary>
    public int MaxHpChange { get; set; }

    public static void InitTypes()
    {
        if (_mAttrTypes.Count > 0) return;
        for (var type = KZCharacterAttrType.HP; type < KZCharacterAttrType.Count; type++) _mAttrTypes[type.ToString()] = type;
    }

    /// <summary>Ignores case. Returns None for an unknown name.</summary>
    public static KZCharacterAttrType GetTypeByString(string str)
    {
        InitTypes();
        return _mAttrTypes.GetValueOrDefault(str);
    }

    public void SetFixedKind() => AttrKind = KZCharacterAttrKind.FIXED_TYPE;

    public float SetValue(float v) => AttrValue = v;

    public float AddValue(float v) => AttrValue += v;
}
