using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using KZ;

namespace Player;

// Choosing as a sensible person does.
public sealed partial class BattlePlayer
{
    /// <summary>How long it looks at the field before it acts, in seconds of game time.</summary>
    const float Thought = 0.6f;

    /// <summary>Waits for a battle and plays it until it is decided. False when the caller gives up before.</summary>
    /// <param name="choose">What to do in a hero's turn. By default it plays sensibly.</param>
    public bool Fight(Func<bool> givesUp, Func<KZCharacterBase, BattleChoice>? choose = null)
    {
        choose ??= SensibleChoice;
        while (!KZBattleStatus.isInBattle && !givesUp()) game.Step();
        while (!givesUp())
        {
            if (Battle.IsBattleOver) return true;
            var actor = AwaitTurn(() => givesUp() || Battle.IsBattleOver);
            if (!actor) continue;
            for (float end = Time.Now + Thought; Time.Now < end && !givesUp();) game.Step();
            if (Actor == actor && !Do(choose(actor)) && Actor == actor) Do(new(BattleAction.Pass));
        }
        return false;
    }

    public static BattleChoice PassingChoice(KZCharacterBase actor) => new(BattleAction.Pass);

    /// <summary>
    /// Heals a character with less than half of its HP. Otherwise it uses the attack with the most damage to expect, on the target with the
    /// least HP. Without a usable attack it moves to where it has one, or passes.
    /// </summary>
    public static BattleChoice SensibleChoice(KZCharacterBase actor)
    {
        SDBattleSkill[] usable = [.. actor.runData.roundValidSkillList.Select(id => actor.runData.GetSkillDataByID(id)!)];
        var healing =
            from skill in usable
            where Heals(skill)
            from friend in Targets(actor, skill)
            where friend.runData.fHpPercent < 0.5f
            orderby friend.runData.fHpPercent
            select new BattleChoice(BattleAction.Skill, skill.ID, friend);
        var attacks =
            from skill in usable
            let targets = Targets(actor, skill).ToArray()
            where IsAttack(skill) && targets.Length > 0
            orderby skill.AtkMod * Math.Max(skill.HitCounts, 1) * (skill.AoeTag == 1 ? targets.Length : 1) descending
            select new BattleChoice(BattleAction.Skill, skill.ID, targets.MinBy(target => target.runData.iCurHp));
        var places =
            from friend in Battle.SelfRoundPlayers.Values
            where friend != actor
            let position = (int)friend.runData.battleStandPos + 1
            where actor.runData.skillDataList.Exists(skill => IsAttack(skill) && ConvertHelper.AToIntArray(skill.SelfPosition)?.Contains(position) == true)
            orderby Math.Abs(position - 1 - (int)actor.runData.battleStandPos)
            select new BattleChoice(BattleAction.Switch, "", friend);
        return healing.Concat(attacks).Concat(places).Append(new(BattleAction.Pass)).First();
    }

    static bool IsAttack(SDBattleSkill skill) => skill.SkillTarget == (int)KZSkillRangeType.Enemy && skill.AtkMod > 0;

    static bool Heals(SDBattleSkill skill) =>
        skill.SkillTarget != (int)KZSkillRangeType.Enemy &&
        (ConvertHelper.AToStrArray(skill.TriggerID) ?? []).Any(static id => SDBattleTrigger.GetElement(id)?.AbilityID == "HpPlus");

    static IEnumerable<KZCharacterBase> Targets(KZCharacterBase actor, SDBattleSkill skill) =>
        from character in Battle.SelfRoundPlayers.Values.Concat(Battle.EnemyRoundPlayers.Values)
        where !character.IsDeadState() && KZGameBattleHelper.IsSkillValidForTargetpoint(character, skill)
        where KZBattleCheck.CheckSkillRangeType(actor, character, (KZSkillRangeType)skill.SkillTarget)
        select character;
}
