using System;
using System.Collections.Generic;
using Engine;

namespace KZ;

/// <summary>
/// Runs the rows of <see cref="SDBattleTrigger"/>: checks, a roll, and one ability. Skills, buffs, passive skills, domains, talents and
/// items have their effects through these rows.
/// </summary>
public static class KZBattleTrigger
{
    /// <summary>When a tip fires. <see cref="KZBattleFunctionReturn.iTipsTag"/> contains these numbers.</summary>
    public enum TipFireType { None = -1, Any = 0, Hit = 1, Miss = 2, Gain = 3, Reduce = 4 }

    const string TriggerChannel = "BattleTrigger", AbilityChannel = "BattleAbility";
    const int MaxDepth = 32;

    /// <summary>How many triggers are running inside each other.</summary>
    static int s_depth;

    /// <summary>Set when a trigger nests too deep. No further trigger starts until the outermost one has returned.</summary>
    static bool s_isTooDeep;

    /// <summary>The triggers for which endless nesting has been logged.</summary>
    static readonly HashSet<string> s_endless = [];

    static KZBattleTrigger() => Game.Ended += static () =>
    {
        s_endless.Clear();
        s_depth = 0;
        s_isTooDeep = false;
    };

    /// <summary>Returns null when no ability ran: for an unknown or zero id, a failed check and a missed roll.</summary>
    /// <param name="source">Null for an item.</param>
    /// <param name="target">Null for an item that is used without a target.</param>
    /// <param name="multiplier">Scales the ability's amounts: the layers of a buff, otherwise 1.</param>
    public static KZBattleFunctionReturn? ProcessTrigger(
        string? triggerId, KZCharacterBase? source, KZCharacterBase? target, KZBattleSkillContext skillContext, int multiplier)
    {
        if (SDHelper.GetSDIsZeroString(triggerId) || s_isTooDeep) return null;
        if (SDBattleTrigger.GetElement(triggerId) is not { } row)
        {
            Logger.LogErrChannel(AbilityChannel, "ProcessTrigger() sdTrigger is null, trigger id: {0}", triggerId);
            return null;
        }
        if (s_depth == MaxDepth)
        {
            s_isTooDeep = true;
            const string Message = "SDBattleTrigger {0} causes itself: {1} triggers run inside each other";
            if (s_endless.Add(triggerId)) Logger.LogErrChannel(TriggerChannel, Message, triggerId, MaxDepth);
            return null;
        }

        s_depth++;
        try
        {
            return Run(row, source, target, skillContext, multiplier);
        }
        finally
        {
            if (--s_depth == 0) s_isTooDeep = false;
        }
    }

    /// <summary>Null for an unknown ability, and for one whose parameters can't be used; both are logged.</summary>
    public static KZBattleFunctionReturn? ProcessAbility(
        SDBattleTrigger row, KZCharacterBase? source, KZCharacterBase? target, KZBattleSkillContext? skillContext, int multiplier)
    {
        skillContext?.triggerID = row.ID;
        skillContext?.AddTriggeExecCount(row.ID);
        KZBattleFunctionReturn? result = null;
        try
        {
            result = KZBattleAbility.DoAbility(source, target, row.AbilityID, row.AbilityPara, row.AbilityMultiplyPara,
                row.AbilityTarget, row.AbilityRange, skillContext, multiplier);
        }
        catch (BattleCellException fault)
        {
            Logger.LogErrChannel(AbilityChannel, "{0}: SDBattleTrigger {1}, AbilityPara \"{2}\", AbilityMultiplyPara \"{3}\"",
                fault.Message, row.ID, row.AbilityPara, row.AbilityMultiplyPara);
        }
        catch (Exception fault)
        {
            // The skill goes on without the ability. If the exception stopped the skill half-way, the turn would never end.
            Log.Exception(fault, $"SDBattleTrigger {row.ID}, ability {row.AbilityID}");
        }

        if (target && skillContext?.abilityTag == KZAbilityExecTag._EXECUTED)
            skillContext.AddIconShow(target.instanceId, row.PreSkillShowID);
        return result;
    }

    /// <summary>A hit tag other than 0 and 1 never hits.</summary>
    public static bool CheckHit(SDBattleTrigger row) => row.TriggerHitTag switch
    {
        0 => KZGameBattleFormula.HitTriggerAccurateFormula(row),
        1 => true,
        _ => false,
    };

    /// <summary>Stores the running skill's new targets and its changed row in the context.</summary>
    public static void HandleReturn(KZBattleFunctionReturn? result, KZBattleSkillContext skillContext)
    {
        if (result?.targetChangedList is { } targets) skillContext.iTargetsId = [.. targets];
        if (result?.skillClone is { } skill) skillContext.changedSkillData = skill;
    }

    public static void FireTriggerHitTips(
        SDBattleTrigger row, KZCharacterBase? target, KZBattleSkillContext skillContext, KZBattleFunctionReturn? result)
    {
        // Without a result, only tips of the type Any fire.
        int types = result?.iTipsTag ?? 0;
        foreach (var tip in TipsOf(row, row.SkillUIDynamicEvent, nameof(row.SkillUIDynamicEvent)))
        {
            bool fires = (TipFireType)tip.FireType switch
            {
                TipFireType.Any => true,
                TipFireType.Hit or TipFireType.Gain or TipFireType.Reduce => Utils.TestEnumBitStatus(types, tip.FireType),
                _ => false,
            };
            if (fires) BattleTip.Fire(tip.Id, target);
        }

        if (string.IsNullOrEmpty(skillContext.sBuffId) || SDHelper.GetSDIsZeroString(row.BuffUIDynamicEvent)) return;
        var affected = KZGameBattleMgr.getInstance.GetRoundPlayer(skillContext.lastAbilityTargetInstID);
        if (!affected) return;
        foreach (var tip in TipsOf(row, row.BuffUIDynamicEvent, nameof(row.BuffUIDynamicEvent)))
        {
            if ((TipFireType)tip.FireType is TipFireType.Any or TipFireType.Hit) BattleTip.Fire(tip.Id, affected);
        }
    }

    public static void FireTriggerMissTips(SDBattleTrigger row, KZCharacterBase? target, KZBattleSkillContext skillContext)
    {
        foreach (var tip in TipsOf(row, row.SkillUIDynamicEvent, nameof(row.SkillUIDynamicEvent)))
        {
            if ((TipFireType)tip.FireType is TipFireType.Any or TipFireType.Miss) BattleTip.Fire(tip.Id, target);
        }
    }

    static KZBattleFunctionReturn? Run(
        SDBattleTrigger row, KZCharacterBase? source, KZCharacterBase? target, KZBattleSkillContext skillContext, int multiplier)
    {
        Logger.LogDetailChannel(TriggerChannel, "ProcessTrigger() trigger id: {0}", row.ID);
        if (!KZBattleCheck.Check(row.CheckID, source, target, skillContext)) return null;
        if (!CheckHit(row))
        {
            FireTriggerMissTips(row, target, skillContext);
            return null;
        }
        var result = ProcessAbility(row, source, target, skillContext, multiplier);
        HandleReturn(result, skillContext);
        FireTriggerHitTips(row, target, skillContext, result);
        return result;
    }

    static BattleTip[] TipsOf(SDBattleTrigger row, string cell, string column)
    {
        try
        {
            return BattleTip.Listed(cell);
        }
        catch (BattleCellException fault)
        {
            LogFault(row, column, fault);
            return [];
        }
    }

    static void LogFault(SDBattleTrigger row, string column, BattleCellException fault) =>
        Logger.LogErrChannel(AbilityChannel, "{0} SDBattleTrigger {1}, {2} \"{3}\"", fault.Message, row.ID, column, fault.Cell);
}
