using System;
using System.Collections.Generic;

namespace KZ;

/// <summary>
/// Calls the passive skills and domains of the characters at certain moments of a battle. Those of dead characters aren't called, and each
/// character's passive skills come before its domains.
/// </summary>
public static class KZBattleProcedures
{
    public static void TurnBegin(KZCharacterBase holder) => Tell(holder, 0, static (procedure, _) => procedure.OnRoundTurnBegin());

    /// <summary>A skill is released at a target: calls the source's passive skills and domains, then the target's.</summary>
    public static void Release(KZBattleSkillContext context, KZCharacterBase source, KZCharacterBase target)
    {
        Tell(source, (context, target), static (procedure, skill) => procedure.WhenReleaseSkillToTarget(skill.context, skill.target));
        Tell(target, (context, source), static (procedure, skill) => procedure.WhenBeTargetByReleasedSkill(skill.context, skill.source));
    }

    /// <summary>A skill hits a target: calls the source's passive skills and domains, then the target's.</summary>
    public static void Hit(KZBattleSkillContext context, KZCharacterBase source, KZCharacterBase target)
    {
        Tell(source, (context, target), static (procedure, skill) => procedure.WhenSkillHitTarget(skill.context, skill.target));
        Tell(target, (context, source), static (procedure, skill) => procedure.WhenBeHitByReleasedSkill(skill.context, skill.source));
    }

    /// <summary>A character has died: calls the passive skills and domains of all characters, heroes first.</summary>
    public static void Death(KZCharacterBase dead, KZBattleSkillContext context)
    {
        var battle = KZGameBattleMgr.getInstance;
        TellSide(battle.SelfRoundPlayers);
        TellSide(battle.EnemyRoundPlayers);

        void TellSide(OrderedDictionary<int, KZCharacterBase> side)
        {
            // The count is taken first, because a trigger can summon further characters, which have nothing to do with this death.
            for (int i = 0, count = side.Count; i < count; i++)
            {
                var holder = side.GetAt(i).Value;
                Tell(holder, (dead, context), static (procedure, death) => procedure.OnACharacterDead(death.dead, death.context));
            }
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
