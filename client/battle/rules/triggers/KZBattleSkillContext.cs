using System.Collections.Generic;

namespace KZ;

/// <summary>The record that a skill, buff, talent or item carries through every trigger, check and ability that it causes.</summary>
public sealed class KZBattleSkillContext
{
    public BattleContextType contextType;
    public KZSkillHitType skillHitTag = KZSkillHitType.Miss;
    public bool isStart, isEnd;

    /// <summary>The index into <see cref="iTargetsId"/> of the target that is being processed.</summary>
    public int targetIndex;

    public int lastAbilityTargetInstID;
    public int ignoreChangeTarget;
    public int selfShapedCharacter;
    public List<int>? targetShapedCharacters;
    public List<int>? spawnCharacters;

    /// <summary>A row that the skill takes over.</summary>
    public SDBattleSkill? changedSkillData;

    public float sufferDamageRatio = 1, shootDamageRatio = 1;
    public List<int>? buffIconShowIDs;
    public Dictionary<int, string>? buffIconShowMapIds;

    /// <summary>The last trigger whose ability ran.</summary>
    public string triggerID = "";

    public List<KZBattleTriggerEffectNode>? effectNodes;
    public Dictionary<string, int>? triggerExecCount;
    public Dictionary<int, List<string>>? immutesBuffs;
    public KZAbilityExecTag abilityTag;
    public Dictionary<int, float> totalTargetDamage { get; } = [];
    public Dictionary<int, float> totalTargetPlusHp { get; } = [];

    /// <summary>The sum of all HP changes: 0 or negative.</summary>
    public float totalDamage;

    public string? sSkillId { get; set; }
    public int sItemId { get; set; }

    /// <summary>The buff that is executing.</summary>
    public string? sBuffId { get; set; }

    public int iSourceId { get; set; }
    public int[]? iTargetsId { get; set; }
    public int iSourceKillerId { get; set; }

    public void AddTargetShapedCharacters(int targetInstID) => throw Skeleton.Todo;

    public void AddIconShow(int sourceID, string? iconShowID) => throw Skeleton.Todo;

    public void AddTipEffect(string tipID, KZGameEffectParameter p) => throw Skeleton.Todo;

    public void AddTriggeExecCount(string id) => throw Skeleton.Todo;

    public void AddImmuneBuff(int targetInstID, string buffId) => throw Skeleton.Todo;

    public void AddDamage(KZCharacterBase target, float value) => throw Skeleton.Todo;
}
