using System;

namespace KZ;

/// <summary>Gives characters their battle domains.</summary>
public static class KZInPortalProcess
{
    /// <summary>
    /// Adds the domain's bonuses and saves the party. An unknown domain, or one the character has, is logged and skipped.
    /// </summary>
    /// <param name="isUnlock">Also replaces the passive skills that this domain changes.</param>
    public static void AddBattleDomain(KZCharacterRunData runData, string domainID, bool isUnlock)
    {
        if (SDHelper.GetSDIsZeroString(domainID) || SDDomain.GetElement(domainID).OrLog(domainID) is null) return;
        if (HasBattleDomain(runData, domainID))
        {
            Logger.LogErr($"Character {runData.sdCharacter?.ID} has the SDDomain {domainID} already");
            return;
        }

        var domain = new KZCharacterDomain(domainID);
        var domains = domain.HasTrigger ? runData.DomainDictWithTrig : runData.DomainDictWithoutTrig;
        domains.Add(domainID, domain);
        domain.OnProcessData(runData);
        if (isUnlock)
        {
            var passives = runData.passiveSkillList;
            for (int i = 0; i < passives.Count; i++) passives[i] = GetDomainChangedPassive(runData, passives[i], domainID);
        }
        KZDataModelMgr.getInstance.CharacterModel.NotifyDataChange();
    }

    /// <summary>The second condition is tested on the row that the first one led to, so one domain can change a skill twice.</summary>
    public static string GetDomainChangedPassive(KZCharacterRunData runData, string passiveSkillId, string domainId)
    {
        if (SDPassiveSkill.GetElement(passiveSkillId).OrLog(passiveSkillId) is not { } row) return passiveSkillId;
        if (domainId == row.ChangeCondition1) row = Changed(row, row.ChangeID1);
        if (domainId == row.ChangeCondition2) row = Changed(row, row.ChangeID2);
        return row.ID;
    }

    public static bool HasBattleDomain(KZCharacterRunData runData, string domainID) =>
        runData.DomainDictWithoutTrig.ContainsKey(domainID) || runData.DomainDictWithTrig.ContainsKey(domainID);

    /// <summary>True when the character has any of them, and for an empty array.</summary>
    public static bool HasBattleDomain(KZCharacterRunData runData, string[] domainIDs) =>
        domainIDs.Length == 0 || Array.Exists(domainIDs, id => HasBattleDomain(runData, id));

    /// <summary>The skill stays as it is when the id is zero or unknown.</summary>
    static SDPassiveSkill Changed(SDPassiveSkill row, string changeId) =>
        SDHelper.GetSDIsZeroString(changeId) ? row : SDPassiveSkill.GetElement(changeId).OrLog(changeId) ?? row;
}
