using System.Collections.Generic;

namespace KZ;

/// <summary>The party. Empty means that it has yet to be put together.</summary>
[Awaits("KZCharacterDataModel", "add NewSetAttr, which saves exactly the model's current members: one who was replaced must not come back")]
public sealed class KZLocalCharacterData : KZSerializable<KZLocalCharacterData>
{
    /// <summary>By instance id.</summary>
    public Dictionary<int, KZLocalCharacterRole> charMaps = [];

    // Ids begin anew in each run, and a new member must not get that of a saved one.
    protected override void OnInit(bool isLoadFromFile)
    {
        foreach (int id in charMaps.Keys) Utils.SkipIDsUpTo(id);
    }

    protected override void OnClear() => charMaps.Clear();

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
