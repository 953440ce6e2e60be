using System.Collections.Generic;

namespace KZ;

/// <summary>
/// The data that the triggers, checks and abilities of one skill, item, talent or buff share. Nested triggers use the same object.
/// </summary>
public sealed class KZBattleSkillContext
{
    public BattleContextType contextType;

    /// <summary>The best result of the skill's hits so far.</summary>
    public KZSkillHitType skillHitTag = KZSkillHitType.Miss;

    /// <summary>Null when the context is not a skill's.</summary>
    public string? sSkillId { get; set; }

    /// <summary>0 when the context is not an item's.</summary>
    public int sItemId { get; set; }

    /// <summary>The buff that is executing right now; null or empty when there is none.</summary>
    public string? sBuffId { get; set; }

    /// <summary>The instance id of the character that released the skill; 0 without one.</summary>
    public int iSourceId { get; set; }

    /// <summary>The instance ids of the skill's targets, in order.</summary>
    public int[]? iTargetsId { get; set; }

    /// <summary>The instance id of the last killer; 0 when nobody was killed.</summary>
    public int iSourceKillerId { get; set; }

    public bool isStart, isEnd;

    /// <summary>The index in <see cref="iTargetsId"/> of the target that is being processed.</summary>
    public int targetIndex;

    public int lastAbilityTargetInstID;

    /// <summary>1 blocks the ability TargetChange for the rest of the context.</summary>
    public int ignoreChangeTarget;

    /// <summary>1 when the skill's source was transformed.</summary>
    public int selfShapedCharacter;

    /// <summary>The instance ids of the targets that were transformed.</summary>
    public List<int>? targetShapedCharacters;

    public List<int>? spawnCharacters;

    /// <summary>The changed row with which the running skill should go on.</summary>
    public SDBattleSkill? changedSkillData;

    /// <summary>A hit's damage is multiplied by both. Values below 0 are treated as 0.</summary>
    public float sufferDamageRatio = 1, shootDamageRatio = 1;

    /// <summary>The characters with a pending icon show, in order; the shows themselves are in <see cref="buffIconShowMapIds"/>.</summary>
    public List<int>? buffIconShowIDs;

    /// <summary>The <see cref="SDUIShow"/> id of each character's pending icon show.</summary>
    public Dictionary<int, string>? buffIconShowMapIds;

    /// <summary>The trigger whose ability ran last.</summary>
    public string triggerID = "";

    /// <summary>Tips that wait until the skill's cutscene shows the hit.</summary>
    public List<KZBattleTriggerEffectNode>? effectNodes;

    /// <summary>How often the ability of each trigger ran.</summary>
    public Dictionary<string, int>? triggerExecCount;

    /// <summary>The ids of the buffs that each character was immune to.</summary>
    public Dictionary<int, List<string>>? immutesBuffs;

    /// <summary>_EXECUTED once the ability TargetChange has given the skill another target.</summary>
    public KZAbilityExecTag abilityTag;

    /// <summary>The sum of the HP changes of each target's hits: 0 or negative.</summary>
    public Dictionary<int, float> totalTargetDamage = [];

    public Dictionary<int, float> totalTargetPlusHp = [];

    /// <summary>The sum of the HP changes of all hits: 0 or negative.</summary>
    public float totalDamage;

    public void AddTargetShapedCharacters(int targetInstID) => (targetShapedCharacters ??= []).Add(targetInstID);

    /// <summary>A second show for one character takes the place of the first.</summary>
    public void AddIconShow(int sourceID, string? iconShowID)
    {
        if (SDHelper.GetSDIsZeroString(iconShowID)) return;
        if (buffIconShowIDs is null || buffIconShowMapIds is null)
        {
            buffIconShowIDs = [];
            buffIconShowMapIds = [];
        }
        if (!buffIconShowIDs.Contains(sourceID)) buffIconShowIDs.Add(sourceID);
        buffIconShowMapIds[sourceID] = iconShowID;
    }

    public void AddTipEffect(string tipID, KZGameEffectParameter p) =>
        (effectNodes ??= []).Add(new() { effectTipsID = tipID, parameter = p });

    public void AddTriggeExecCount(string triggerID)
    {
        triggerExecCount ??= [];
        triggerExecCount[triggerID] = triggerExecCount.GetValueOrDefault(triggerID) + 1;
    }

    public void AddImmuneBuff(int targetInstID, string buffId)
    {
        immutesBuffs ??= [];
        if (!immutesBuffs.TryGetValue(targetInstID, out var buffs)) immutesBuffs[targetInstID] = buffs = [];
        buffs.Add(buffId);
    }

    /// <param name="value">The change of HP, without what the shield has absorbed.</param>
    public void AddDamage(KZCharacterBase target, float value)
    {
        totalTargetDamage[target.instanceId] = totalTargetDamage.GetValueOrDefault(target.instanceId) + value;
        totalDamage += value;
    }
}
