using System;

namespace KZ;

/// <summary>Tests the rows of <see cref="SDBattleCheck"/>, on which triggers, buffs and passive skills depend. Changes nothing.</summary>
public static partial class KZBattleCheck
{
    public enum ConditionType
    {
        None,
        CheckTag,
        CheckHP,
        CheckCrit,
        CheckKill,
        CheckNPCTag,
        CheckBattlePosition,
        CheckShape,
        CheckImmuneBuff,
        CheckTriggerExeNum,
    }

    /// <summary>The character that a row looks at.</summary>
    public enum TargetType
    {
        Other = 0,
        SkillTarget = 1,
        SkillSource = 2,
        BuffTarget = 3,
        BuffSource = 4,
        CurPlayer = 5,
        SelectPlayer = 20,
        AllRoundPlayer = 21,
        AllRoundPlayerExcludeSelect = 22,
    }

    const string Channel = "BattleCheck";

    /// <summary>True when every listed row passes, also for an empty list. An unknown id fails.</summary>
    public static bool Check(string? checkIds, KZCharacterBase? source, KZCharacterBase? target, KZBattleSkillContext skillContext)
    {
        foreach (string id in BattleCells.Ids(checkIds))
        {
            if (SDBattleCheck.GetElement(id) is not { } row)
            {
                Logger.LogErrChannel(Channel, "Check() sdCheck is null. Its id is {0}", id);
                return false;
            }
            if (!CheckTarget(row, source, target, skillContext)) return false;
        }
        return true;
    }

    /// <summary>The kinds from SelectPlayer on pass without a test.</summary>
    public static bool CheckTarget(SDBattleCheck row, KZCharacterBase? source, KZCharacterBase? target, KZBattleSkillContext skillContext)
    {
        var battle = KZGameBattleMgr.getInstance;
        return GetTargetType(row.ConditionTarget) switch
        {
            TargetType.Other => false,
            TargetType.SkillTarget => CheckCondition(row, SkillTargetOf(skillContext), skillContext),
            TargetType.SkillSource =>
                CheckCondition(row, skillContext.iSourceId > 0 ? battle.GetRoundPlayer(skillContext.iSourceId) : source, skillContext),
            TargetType.BuffTarget => CheckCondition(row, target, skillContext),
            TargetType.BuffSource => CheckCondition(row, source, skillContext),
            TargetType.CurPlayer => CheckCondition(row, battle.curRound?.curPlayer, skillContext),
            _ => true,
        };
    }

    /// <summary>False for a missing character, and for a row whose kind or parameters can't be used, which is logged.</summary>
    public static bool CheckCondition(SDBattleCheck row, KZCharacterBase? character, KZBattleSkillContext skillContext)
    {
        if (!character || character.runData is null) return false;
        string para = row.ConditionPara;
        try
        {
            return GetConditionType(row.ConditionID) switch
            {
                ConditionType.None => true,
                ConditionType.CheckTag => DoCheckTag(para, character, skillContext),
                ConditionType.CheckHP => DoCheckHP(para, character, skillContext),
                ConditionType.CheckCrit => DoCheckCrit(para, character, skillContext),
                ConditionType.CheckKill => DoCheckKill(para, character, skillContext),
                ConditionType.CheckNPCTag => DoCheckNPCTag(para, character, skillContext),
                ConditionType.CheckBattlePosition => DoCheckBattlePosition(para, character, skillContext),
                ConditionType.CheckShape => DoCheckShape(para, character, skillContext),
                ConditionType.CheckImmuneBuff => DoCheckImmuneBuff(para, character, skillContext),
                ConditionType.CheckTriggerExeNum => DoCheckTriggerExeNum(para, character, skillContext),
                _ => throw new BattleCellException(row.ConditionID, "there is no such condition"),
            };
        }
        catch (BattleCellException fault)
        {
            string column = fault.Cell == row.ConditionID ? nameof(row.ConditionID) : nameof(row.ConditionPara);
            Logger.LogErrChannel(Channel, "{0} SDBattleCheck {1}, {2} \"{3}\"", fault.Message, row.ID, column, fault.Cell);
            return false;
        }
    }

    public static TargetType GetTargetType(int type) => (TargetType)type;

    /// <summary>Returns None for an absent text, and an undefined value for a text that names no kind.</summary>
    public static ConditionType GetConditionType(string? text)
    {
        if (SDHelper.GetSDIsZeroString(text)) return ConditionType.None;
        return Enum.TryParse(text, out ConditionType type) && Enum.IsDefined(type) ? type : (ConditionType)(-1);
    }

    /// <summary>Whether the target has that relation to the source. Heroes are one kind, monsters and bosses are the other.</summary>
    public static bool CheckSkillRangeType(KZCharacterBase source, KZCharacterBase target, KZSkillRangeType range) => range switch
    {
        KZSkillRangeType.Any => true,
        KZSkillRangeType.Enemy => source.entityType != target.entityType,
        KZSkillRangeType.Friend => source.entityType == target.entityType,
        KZSkillRangeType.Self => source == target,
        KZSkillRangeType.FriendWithoutSelf => source != target && source.entityType == target.entityType,
        _ => false,
    };

    static KZCharacterBase? SkillTargetOf(KZBattleSkillContext skillContext) =>
        skillContext.iTargetsId is { } targets && skillContext.targetIndex < targets.Length
            ? KZGameBattleMgr.getInstance.GetRoundPlayer(targets[skillContext.targetIndex])
            : null;
}
