using System.Collections.Generic;

namespace KZ;

/// <summary>The result of an ability: one for all characters that it was applied to.</summary>
public sealed class KZBattleFunctionReturn
{
    /// <summary>A changed copy of the skill, which the running skill takes over.</summary>
    public SDBattleSkill? skillClone;

    /// <summary>A changed copy of the passive skill, which replaces the row of the passive that ran the trigger.</summary>
    public SDPassiveSkill? passiveSkillClone;

    /// <summary>The instance ids of the skill's new targets; null when they stay.</summary>
    public List<int>? targetChangedList;

    /// <summary>The contribution that an attribute change added, by the instance id of the character.</summary>
    public Dictionary<int, KZCharacterAttr>? extraAttrDict;

    /// <summary>The <see cref="KZBattleTrigger.TipFireType"/>s of the result, OR-ed as numbers: 3 is Gain, but also Hit and Miss.</summary>
    public int iTipsTag;
}
