using System.Collections.Generic;

namespace KZ;

/// <summary>Who a party member or a monster is and where it stands. Its run data has no attributes until one of the two loads.</summary>
public sealed class KZCharacterData
{
    public KZCharacterData(int characterId, int pos, int instId, bool mainHero)
    {
        iInstanceID = instId;
        iCharacterID = characterId;
        iPos = pos;
        isMainHero = mainHero;
        runtimeData.instanceId = instId;
        runtimeData.SetBattlePosition(pos);
        runtimeData.InitLoadedRunDataWith(this, cid: 0);
    }

    /// <summary>Also the member's key in the local save.</summary>
    public int iInstanceID { get; set; }

    /// <summary>The key of its SDCharacter row.</summary>
    public int iCharacterID { get; set; }

    public bool isMainHero { get; set; }
    public bool isLive { get; set; } = true;

    /// <summary>The position in the party, from 0.</summary>
    public int iPos { get; set; }

    public int iHeroModel { get; set; }
    public KZCharacterRunData runtimeData { get; } = new();

    /// <summary>Leaves the run data's stand slot as it is.</summary>
    public void RefreshPos(int pos) => iPos = pos;

    /// <summary>Takes attributes, passive skills and name from the character's row. False, and logged, when there is none.</summary>
    public bool LoadFromVirginalSD()
    {
        if (SDCharacter.GetElement(iCharacterID).OrLog(iCharacterID) is not { } row) return false;
        foreach (var (type, value) in KZCharacterRunData.BaseAttrsOf(row)) InitRunDataVirginalAttr(type, value);
        InitRunDataVirginalAttr(KZCharacterAttrType.Pressure, 0);
        runtimeData.TakePassiveSkills(row);
        runtimeData.sCharacterName = row.Name;
        return true;
    }

    /// <summary>Takes attributes, domains, name and equipment from the save. False, and logged, when the character's row is gone.</summary>
    public bool LoadFromLocalData(KZLocalCharacterData.KZLocalCharacterRole local)
    {
        if (SDCharacter.GetElement(iCharacterID).OrLog(iCharacterID) is not { } row) return false;
        foreach (var (type, value) in local.attrMap) InitRunDataVirginalAttr((KZCharacterAttrType)type, value);
        // Passive skills aren't saved: they are the row's, as changed by unlocking the saved domains again.
        runtimeData.TakePassiveSkills(row);
        foreach (string domain in local.lAllDomainList) KZInPortalProcess.AddBattleDomain(runtimeData, domain, isUnlock: true);
        runtimeData.sCharacterName = local.name;
        InitEquip();
        return true;
    }

    /// <summary>Adds the bonuses of the equipment that the local save lists for this character id.</summary>
    public void InitEquip()
    {
        if (KZLocalData.bodyEquip.characterEquipDict?.GetValueOrDefault(iCharacterID) is not { } worn) return;
        foreach (var item in worn.Values) runtimeData.AddEquipToBody(SDEquip.GetElement(item.ID).OrLog(item.ID), returnToBag: false);
    }

    public void SyncAttrFromLua(float[]? attrs) => runtimeData.SyncAttrFromLua(attrs);

    public void InitRunDataVirginalAttr(KZCharacterAttrType attrType, float value) => runtimeData.InitVirginalAttr(attrType, value);

    public void InitRunDataPassiveSkill(string passiveSk) => runtimeData.AddPassiveSkill(passiveSk);
}
