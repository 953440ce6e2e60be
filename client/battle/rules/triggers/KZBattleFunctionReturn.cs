using System.Collections.Generic;

namespace KZ;

/// <summary>What an ability hands back.</summary>
public sealed class KZBattleFunctionReturn
{
    public SDBattleSkill? skillClone;
    public SDPassiveSkill? passiveSkillClone;
    public List<int>? targetChangedList;

    /// <summary>The attribute that was added to each character, by instance id.</summary>
    public Dictionary<int, KZCharacterAttr>? extraAttrDict;

    /// <summary>The tip kinds, as numbers that were OR-ed.</summary>
    public int iTipsTag;
}
