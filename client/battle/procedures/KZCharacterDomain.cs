using System;

namespace KZ;

/// <summary>A domain that a character has gained: bonuses to its attributes, and perhaps a battle trigger.</summary>
[Awaits("KZGameBattleIProcedure",
    "derive from it; keep the row's Phase as _eTriggerType; add the hooks and TryDoDomainTrigger, which use runData.holder")]
public sealed class KZCharacterDomain
{
    /// <exception cref="ArgumentException">The id has no row.</exception>
    public KZCharacterDomain(string domainID)
    {
        DomainID = domainID;
        sdDomain = SDDomain.GetElement(domainID) ?? throw new ArgumentException($"SDDomain has no row {domainID}", nameof(domainID));
    }

    public string DomainID { get; set; }
    public SDDomain sdDomain { get; }
    public bool HasTrigger => !SDHelper.GetSDIsZeroString(sdDomain.TriggerID);

    /// <summary>Null until <see cref="OnProcessData"/>.</summary>
    public KZCharacterRunData? runData { get; private set; }

    /// <summary>Adds the bonuses. Those of the rates are whole numbers too, although the rates themselves are fractions.</summary>
    public void OnProcessData(KZCharacterRunData data)
    {
        data.TryAddCharacterAttr(KZCharacterAttrType.HP, sdDomain.HP);
        data.TryAddCharacterAttr(KZCharacterAttrType.Atk, sdDomain.Atk);
        data.TryAddCharacterAttr(KZCharacterAttrType.Hit, sdDomain.Hit);
        data.TryAddCharacterAttr(KZCharacterAttrType.HitRes, sdDomain.HitRes);
        data.TryAddCharacterAttr(KZCharacterAttrType.Crit, sdDomain.Crit);
        data.TryAddCharacterAttr(KZCharacterAttrType.CritRes, sdDomain.CritRes);
        data.TryAddCharacterAttr(KZCharacterAttrType.Spd, sdDomain.Spd);
        data.TryAddCharacterAttr(KZCharacterAttrType.ActionPoint, sdDomain.ActionPoint);
        runData = data;
    }
}
