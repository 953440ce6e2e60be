/*
 * Handles the trigger abilities that alter skill rows, the skill list, animations and fog, which
 * DoAbility calls once per chosen character. DoSkillHitDataChange leaves the stored row alone and
 * hands a clone back in ret.skillClone, whereas DoSkillDataChange writes into the row that the
 * target holds, so its change stays. DoChangeSkillList therefore fills the list with clones: with
 * rows straight from the table, such a write would reach other users of the same row.
 */
using static KZ.KZCharacterState;

namespace KZ;

// Abilities that change skills and animations. They change the character's own copies of its skill rows, not the rows of the table.
public static partial class KZBattleAbility
{
    /// <summary>Returns a changed copy of the running skill's row, with which the skill goes on.</summary>
    static void DoSkillHitDataChange(ref KZBattleFunctionReturn ret, KZCharacterBase? source, KZCharacterBase target,
        KZBattleSkillContext context, string param, string extraParam, int multiplier)
    {
        if (BattleCells.Ints(param) is not [var hitType, var hit, var atkMod])
            throw new BattleCellException(param, "DoChangeHitDataChange() error parameter length");
        if (RunningSkill(context) is not { } skill) return;
        // Cloned because RunningSkill can fall back to the table's own row. Each call starts from
        // the stored row again, so with several targets the changes don't add up and the last
        // clone stays in ret.
        var changed = SDBattleSkill.CloneOne(skill);
        changed.SkillHitType = hitType;
        changed.SkillHit = hit;
        changed.AtkMod = atkMod;
        ret.skillClone = changed;
        // An equal SkillHit counts as a gain too: 80 after 80 gives Gain, 79 gives Reduce.
        SetTipKind(ret, isGain: changed.SkillHit >= skill.SkillHit);
    }

    /// <summary>The row of the running skill: the caster's own copy, which its talents may have changed. Null without a skill.</summary>
    static SDBattleSkill? RunningSkill(KZBattleSkillContext context)
    {
        if (string.IsNullOrEmpty(context.sSkillId)) return null;
        var caster = Battle.GetRoundPlayer(context.iSourceId);
        // A caster that is no longer found, or doesn't hold the skill, leads to the table's row
        // instead.
        var own = caster ? caster.runData.GetSkillDataByID(context.sSkillId) : null;
        return own ?? SDBattleSkill.GetElement(context.sSkillId);
    }

    static void DoSkillDataChange(ref KZBattleFunctionReturn ret, KZCharacterBase? source, KZCharacterBase target,
        KZBattleSkillContext context, string param, string extraParam, int multiplier)
    {
        if (BattleCells.Rows(param) is not [var id, var selfPosition, var targetPosition, var skillTarget, var aoeTag])
            throw new BattleCellException(param, "DoSkillDataChange() error parameter length");
        // Both numbers are read before the first write, so a bad cell throws while the row is
        // still unchanged.
        int newTarget = BattleCells.Int(skillTarget, param);
        int newTag = BattleCells.Int(aoeTag, param);
        if (target.runData.GetSkillDataByID(id) is not { } skill) return;
        skill.SelfPosition = selfPosition;
        skill.TargetPosition = targetPosition;
        skill.SkillTarget = newTarget;
        skill.AoeTag = newTag;
    }

    static void DoChangeSkillList(ref KZBattleFunctionReturn ret, KZCharacterBase? source, KZCharacterBase target,
        KZBattleSkillContext context, string param, string extraParam, int multiplier)
    {
        var runData = target.runData;
        string allSkills = runData.sdCharacter?.AllSkills ?? "";
        // Drops the old copies together with any changes that DoSkillDataChange made to them.
        runData.skillDataList.Clear();
        foreach (string id in BattleCells.Texts(param))
        {
            // Only reports an id that the character's row doesn't list; the next line still adds
            // the skill if it has a row.
            if (!allSkills.Contains(id)) Logger.LogBreak("DoChangeSkillList, {0} error {1}", allSkills, id);
            if (SDBattleSkill.GetElement(id).OrLog(id) is { } skill) runData.AddSkill(SDBattleSkill.CloneOne(skill));
        }
        // Must follow the loop: the new clones come from the table and lack what talents change in
        // a character's copies.
        KZEntityFactory.ExecuteTalentTrigger(target, containsSelfTrigger: false);
    }

    /// <summary>Replaces an animation of the character, or takes the replacement away.</summary>
    static void DoAniChange(ref KZBattleFunctionReturn ret, KZCharacterBase? source, KZCharacterBase target,
        KZBattleSkillContext context, string param, string extraParam, int multiplier)
    {
        const int Replace = 1;
        if (BattleCells.Texts(param) is not [var mode, var animation, var clip])
            throw new BattleCellException(param, "DoAniChange() error parameter length");
        // Names other than these two share the one entry None, so a later replacement overwrites
        // an earlier one.
        var type = animation switch
        {
            "Idle" => KZChangeAnimationType.Idle,
            "GetHit" => KZChangeAnimationType.GetHit,
            _ => KZChangeAnimationType.None,
        };
        var clips = target.playableGraphComponent;
        if (BattleCells.Int(mode, param) != Replace)
        {
            // ChangedAnims and the alias are taken away together, as they are set together below.
            // An idle animation that is already running isn't restarted here.
            target.ChangedAnims.Remove(type);
            if (clips) clips.RemoveAliasName(type.ToString());
            return;
        }

        target.ChangedAnims[type] = clip;
        if (clips) clips.AddAliasName(type.ToString(), clip);
        // A character that is idling right now gets the new clip at once; in another state,
        // nothing is played here, so that state isn't interrupted.
        if (type == KZChangeAnimationType.Idle && target.GetCurState() is { getStateType: StateType.E_IDLE } idle)
            idle.RunStateAnim(clip, 0.1f);
    }

    /// <summary>Calls the scripts' callback "ChangeFog".</summary>
    static void DoChangeFog(ref KZBattleFunctionReturn ret, KZCharacterBase? source, KZCharacterBase target,
        KZBattleSkillContext context, string param, string extraParam, int multiplier)
    {
        // Without a registered callback nothing happens. The target isn't passed on, so a range of
        // three characters makes three equal calls.
        if (KZGameBattleBooter.battleLuaStrCallbacks.TryGetValue("ChangeFog", out var callback)) callback(param);
    }
}
