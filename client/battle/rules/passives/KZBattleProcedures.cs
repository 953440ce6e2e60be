using System;
using System.Collections.Generic;

namespace KZ;

/// <summary>
/// Tells the characters' passive skills and domains of the moments of a battle. Only the living hear of them, each character's passive skills
/// first.
/// </summary>
public static class KZBattleProcedures
{
    public static void TurnBegin(KZCharacterBase holder) => Tell(holder, 0, static (procedure, _) => procedure.OnRoundTurnBegin());

    /// <summary>A skill's release at one target: first the source hears of it, then the target.</summary>
    public static void Release(KZBattleSkillContext context, KZCharacterBase source, KZCharacterBase target)
    {
        Tell(source, (context, target), static (procedure, skill) => procedure.WhenReleaseSkillToTarget(skill.context, skill.target));
        Tell(target, (context, source), static (procedure, skill) => procedure.WhenBeTargetByReleasedSkill(skill.context, skill.source));
    }

    /// <summary>One hit of a skill: first the source hears of it, then the target.</summary>
    public static void Hit(KZBattleSkillContext context, KZCharacterBase source, KZCharacterBase target)
    {
        Tell(source, (context, target), static (procedure, skill) => procedure.WhenSkillHitTarget(skill.context, skill.target));
        Tell(target, (context, source), static (procedure, skill) => procedure.WhenBeHitByReleasedSkill(skill.context, skill.source));
    }

    /// <summary>Everybody hears of a death, heroes first.</summary>
    public static void Death(KZCharacterBase dead, KZBattleSkillContext context)
    {
        var battle = KZGameBattleMgr.getInstance;
        TellSide(battle.SelfRoundPlayers);
        TellSide(battle.EnemyRoundPlayers);

        void TellSide(OrderedDictionary<int, KZCharacterBase> side)
        {
            // A trigger can summon somebody, who doesn't hear of this death.
            for (int i = 0, count = side.Count; i < count; i++)
                Tell(side.GetAt(i).Value, (dead, context), static (procedure, death) => procedure.OnACharacterDead(death.dead, death.context));
        }
    }

    static void Tell<T>(KZCharacterBase holder, T moment, Func<KZGameBattleIProcedure, T, KZBattleFunctionReturn?> hook)
    {
        var passives = holder.Procedures;
        for (int i = 0; i < passives.Count && !holder.IsDeadState(); i++) hook(passives[i], moment);
        foreach (var domain in holder.runData.DomainDictWithTrig.Values)
        {
            if (!holder.IsDeadState()) hook(domain, moment);
        }
    }
}
