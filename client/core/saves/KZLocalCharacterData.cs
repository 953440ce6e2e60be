using System.Collections.Generic;

namespace KZ;

/// <summary>The saved party; empty until one has been put together.</summary>
public sealed class KZLocalCharacterData : KZSerializable<KZLocalCharacterData>
{
    /// <summary>By instance id.</summary>
    public Dictionary<int, KZLocalCharacterRole> charMaps = [];

    /// <summary>Saves exactly the model's current members, so that one who was replaced doesn't come back.</summary>
    public void NewSetAttr(KZCharacterDataModel chModel)
    {
        charMaps.Clear();
        foreach (var member in chModel.matesList) charMaps[member.iInstanceID] = RoleOf(member);
        Save();
    }

    // Instance ids restart in each run, and a new member must not get the id of a saved one.
    protected override void OnInit(bool isLoadFromFile)
    {
        foreach (int id in charMaps.Keys) Utils.SkipIDsUpTo(id);
    }

    protected override void OnClear() => charMaps.Clear();

    static KZLocalCharacterRole RoleOf(KZCharacterData member)
    {
        var runData = member.runtimeData;
        var role = new KZLocalCharacterRole
        {
            lAllDomainList = [.. runData.DomainDictWithoutTrig.Keys, .. runData.DomainDictWithTrig.Keys],
            name = runData.sCharacterName,
            isMainHero = member.isMainHero,
            mainHeroType = member.iHeroModel,
            sdCharacterID = member.iCharacterID,
            iPos = member.iPos,
            nInstId = member.iInstanceID,
        };
        for (var type = KZCharacterAttrType.HP; type < KZCharacterAttrType.Count; type++)
            role.attrMap[(int)type] = runData.GetAttrFixedValue(type);
        return role;
    }

    /// <summary>One member of the party.</summary>
    public sealed class KZLocalCharacterRole
    {
        /// <summary>The fixed values by attribute type.</summary>
        public Dictionary<int, float> attrMap = [];

        public List<string> lSkillList = [];

        /// <summary>The ids of its domains: those without triggers, then those with.</summary>
        public List<string> lAllDomainList = [];

        public string? name;
        public bool isMainHero;
        public int mainHeroType, sdCharacterID, iPos, nInstId;
    }
}
