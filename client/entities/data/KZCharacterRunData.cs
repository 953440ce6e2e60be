using System.Collections.Generic;

namespace KZ;

/// <summary>
/// Everything about one character that changes during play. A <see cref="KZCharacterData"/> owns it, and it outlives the
/// characters that are built on it.
/// </summary>
public sealed partial class KZCharacterRunData
{
    readonly List<string> _lImmuneBuffTagList = [];

    /// <summary>The newest character that was built on this data; null once that is gone.</summary>
    public KZCharacterBase? holder { get; set; }

    public int instanceId { get; set; }

    /// <summary>The scripts' own id of an attached hero.</summary>
    public string? uniqueID { get; set; }

    /// <summary>The current row, which a transformation replaces. Null for an unknown character id.</summary>
    public SDCharacter? sdCharacter { get; private set; }

    public SDCharacterModel? sdCharModel { get; private set; }

    /// <summary>The rows that the character was transformed away from, oldest first.</summary>
    public List<SDCharacter> GetPushedDatas { get; } = [];

    public string? sCharacterName { get; set; }

    /// <summary>The walking speed in a level, in units a second.</summary>
    public int iSceneSpeed { get; set; }

    /// <summary>How many stand slots the character fills.</summary>
    public int iBulk { get; set; }

    /// <summary>The character's own copies of its active skills.</summary>
    public List<SDBattleSkill> skillDataList { get; } = [];

    /// <summary>The ids of the skills that can be used in this round.</summary>
    public List<string> roundValidSkillList { get; } = [];

    public List<string> passiveSkillList { get; } = [];
    public string? lastReleaseSkillId { get; set; }

    /// <summary>The instance ids of the characters that this one summoned.</summary>
    public List<int> summonedList { get; } = [];

    public Dictionary<string, string> AllTalents { get; } = [];
    public List<string> TalentList { get; } = [];
    public Dictionary<string, KZCharacterDomain> DomainDictWithoutTrig { get; } = [];
    public Dictionary<string, KZCharacterDomain> DomainDictWithTrig { get; } = [];

    /// <summary>Binds the rows; an unknown id leaves them null.</summary>
    /// <param name="cid">0 is the record's own character id.</param>
    public void InitLoadedRunDataWith(KZCharacterData data, int cid)
    {
        if (SDCharacter.GetElement(cid == 0 ? data.iCharacterID : cid) is { } row) Bind(row);
    }

    public void ReleaseHolder()
    {
        _buffContainer?.OnHolderGone();
        holder = null;
    }

    /// <summary>
    /// Transforms the character into another row: base attributes, bulk, passive skills and name. HP keeps its percentage.
    /// Active skills, domains, talents, equipment and other bonuses stay.
    /// </summary>
    public void ReplaceVirginalAttr(SDCharacter row)
    {
        if (sdCharacter is not null) GetPushedDatas.Add(sdCharacter);
        Bind(row);
        foreach (var (type, value) in BaseAttrsOf(row)) _ReplaceVirginalAttr(type, value);
        TakePassiveSkills(row);
        sCharacterName = row.Name;
    }

    public void AddSkill(SDBattleSkill row) => skillDataList.Add(row);

    public SDBattleSkill? GetSkillDataByID(string skillID) => skillDataList.Find(skill => skill.ID == skillID);

    public void AddValidSkillID(string skillID) => roundValidSkillList.Add(skillID);

    public void AddPassiveSkill(string skillID) => passiveSkillList.Add(skillID);

    /// <summary>A talent that the character has already keeps its first value.</summary>
    public void AddTalent(string tKey, string tVal)
    {
        if (AllTalents.TryAdd(tKey, tVal)) TalentList.Add(tKey);
    }

    public bool HasTalent(string tKey) => AllTalents.ContainsKey(tKey);

    public void AddImmuneBuffTag(string buffTag) => _lImmuneBuffTagList.Add(buffTag);

    public bool CouldImmuneBuff(string buffTag) => _lImmuneBuffTagList.Contains(buffTag);

    /// <summary>How many stand slots a character of the row fills: two with the shape 2, one with any other.</summary>
    internal static int BulkOf(SDCharacter row) => row.Shape == 2 ? 2 : 1;

    /// <summary>Replaces the passive skills by those of the row.</summary>
    internal void TakePassiveSkills(SDCharacter row)
    {
        passiveSkillList.Clear();
        foreach (var skill in RowLookup.Listed(row.PassiveSkills, SDPassiveSkill.GetElement)) AddPassiveSkill(skill.ID);
    }

    void Bind(SDCharacter row)
    {
        sdCharacter = row;
        sdCharModel = SDCharacterModel.GetElement(row.ModleID);
        iBulk = BulkOf(row);
    }
}
