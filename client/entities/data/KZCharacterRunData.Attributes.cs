using System.Collections.Generic;
using static KZ.KZCharacterAttrType;

namespace KZ;

// An attribute isn't a single number but the sum of its contributions: the base, and what equipment, domains and buffs add.
public sealed partial class KZCharacterRunData
{
    /// <summary>Current HP, maximum HP, then Atk to Pressure.</summary>
    const int ScriptAttrCount = 10;

    readonly Dictionary<KZCharacterAttrType, KZCharacterAttrComp> _attrComps = [];

    /// <summary>All contributions by their ids.</summary>
    readonly Dictionary<int, KZCharacterAttr> _mAllAttrs = [];

    /// <summary>0 for a type that the character lacks.</summary>
    public float GetAttrTotalValue(KZCharacterAttrType eType) => _attrComps.GetValueOrDefault(eType)?.GetCompAttrValue() ?? 0;

    /// <summary>The value without bonuses, which is what the local save stores.</summary>
    public float GetAttrFixedValue(KZCharacterAttrType eType) => _attrComps.GetValueOrDefault(eType)?.GetFixedAttrValue() ?? 0;

    /// <param name="isVirginal">Makes it a fixed contribution.</param>
    public KZCharacterAttr AddOneAttr(KZCharacterAttrType eType, float value, bool isVirginal)
    {
        if (!_attrComps.TryGetValue(eType, out var comp)) _attrComps[eType] = comp = new();
        var attr = NewAttr(eType, value, isVirginal);
        attr.IsBaseAttr = comp.lAttrs.Count == 0;
        comp.lAttrs.Add(attr);
        return attr;
    }

    /// <summary>Adds a base value. For HP, maximum HP becomes the row's and not this value, which may be a wounded character's.</summary>
    public void InitVirginalAttr(KZCharacterAttrType eType, float value)
    {
        AddOneAttr(eType, value, isVirginal: true);
        if (eType == HP && sdCharacter is not null) iMaxHp = sdCharacter.MaxHP;
    }

    /// <summary>Adds a bonus and returns its id; a value of 0 adds nothing and returns 0. An HP bonus also raises maximum HP.</summary>
    public int TryAddCharacterAttr(KZCharacterAttrType eType, int value)
    {
        if (value == 0) return 0;
        var attr = AddOneAttr(eType, value, isVirginal: false);
        if (eType == HP && !attr.IsBaseAttr)
        {
            iMaxHp += value;
            attr.MaxHpChange = value;
        }
        return attr.AttrInstID;
    }

    /// <summary>Adds a contribution of 0, for the caller to set.</summary>
    public KZCharacterAttr CreateExtraAttr(KZCharacterAttrType eType) => AddOneAttr(eType, 0, isVirginal: false);

    /// <inheritdoc cref="CreateExtraAttr(KZCharacterAttrType)"/>
    public KZCharacterAttr CreateExtraAttr(string eString) => CreateExtraAttr(KZCharacterAttr.GetTypeByString(eString));

    /// <summary>Makes the value the type's only contribution. Maximum HP stays.</summary>
    public float SetAttrToFixedValue(KZCharacterAttrType eType, float value)
    {
        _attrComps.Remove(eType);
        return AddOneAttr(eType, value, isVirginal: true).AttrValue;
    }

    /// <summary>Takes back what the contribution has changed of maximum HP, too.</summary>
    public void RemoveAttrByInstID(int attrInstId)
    {
        if (!_mAllAttrs.Remove(attrInstId, out var attr)) return;
        _attrComps[attr.AttrType].RemoveAttr(attr);
        iMaxHp -= attr.MaxHpChange;
    }

    public void RemoveAttrByRef(KZCharacterAttr attr) => RemoveAttrByInstID(attr.AttrInstID);

    /// <summary>Replaces the base values by the scripts'. An array that is too short is logged and changes nothing.</summary>
    /// <param name="attrs">Current HP, maximum HP, Atk, Hit, HitRes, Crit, CritRes, Spd, ActionPoint and Pressure.</param>
    public void SyncAttrFromLua(float[]? attrs)
    {
        if (attrs is not { Length: >= ScriptAttrCount })
        {
            Logger.LogErr($"Character {sdCharacter?.ID} needs {ScriptAttrCount} attributes from the scripts, but got {attrs?.Length ?? 0}");
            return;
        }
        _SyncHpFromLua(attrs[0], attrs[1]);
        for (var type = Atk; type <= Pressure; type++) _ReplaceVirginalAttr(type, attrs[(int)type]);
    }

    /// <summary>Returns the new base; null, with nothing changed, when the character has no HP attribute.</summary>
    public KZCharacterAttr? _SyncHpFromLua(float hp, float maxHp)
    {
        if (BaseOf(HP) is null) return null;
        ForceRefreshMaxHp(maxHp);
        return ReplaceBase(HP, hp);
    }

    /// <summary>
    /// Returns the new base; null for a type that the character lacks. HP keeps its percentage, and its maximum only grows.
    /// </summary>
    public KZCharacterAttr? _ReplaceVirginalAttr(KZCharacterAttrType eType, float value)
    {
        if (BaseOf(eType) is null) return null;
        if (eType != HP) return ReplaceBase(eType, value);
        float ratio = fHpPercent;
        if (value > iMaxHp) ForceRefreshMaxHp(value);
        return ReplaceBase(HP, ratio * value);
    }

    /// <summary>The base values that a row gives, in the order of their types.</summary>
    internal static (KZCharacterAttrType Type, float Value)[] BaseAttrsOf(SDCharacter row) =>
    [
        (HP, row.MaxHP), (Atk, row.Atk), (Hit, row.Hit), (HitRes, row.HitRes),
        (Crit, row.Crit), (CritRes, row.CritRes), (Spd, row.Spd), (ActionPoint, row.MaxActionPoint),
    ];

    KZCharacterAttr? BaseOf(KZCharacterAttrType type) => _attrComps.GetValueOrDefault(type)?.lAttrs is [var first, ..] ? first : null;

    KZCharacterAttr ReplaceBase(KZCharacterAttrType type, float value)
    {
        var attrs = _attrComps[type].lAttrs;
        _mAllAttrs.Remove(attrs[0].AttrInstID);
        attrs[0] = NewAttr(type, value, isFixed: true);
        attrs[0].IsBaseAttr = true;
        return attrs[0];
    }

    KZCharacterAttr NewAttr(KZCharacterAttrType type, float value, bool isFixed)
    {
        var attr = new KZCharacterAttr(type);
        attr.SetValue(value);
        if (isFixed) attr.SetFixedKind();
        _mAllAttrs.Add(attr.AttrInstID, attr);
        return attr;
    }
}
