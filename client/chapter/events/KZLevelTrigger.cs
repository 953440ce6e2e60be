using System;
using Engine;

namespace KZ;

/// <summary>
/// Does something without asking the player, if its condition and its chance allow it. The chain goes on either way.
/// </summary>
public sealed partial class KZLevelTrigger : KZLevelEventBase
{
    static MersenneTwister Random => KZElementRandom.mtRandom;

    /// <summary>For the log.</summary>
    string RowName => $"{nameof(SDLevelTrigger)} {sNextID}";

    protected override void OnInit()
    {
        var row = Need(SDLevelTrigger.GetElement(sNextID));
        bool hits = KZLevelCondition.Check(row.ConditionID, row.ConditionPara)
            && CheckHit(row.TriggerHitTag, row.TriggerHitRate, row.TriggerResType);
        if (!hits) DoHitFailed(row);
        else if (!DoTrigger(row)) return;
        GoOn(row);
    }

    /// <param name="hitTag">Not 0: always hits, without a draw.</param>
    /// <param name="hitRate">In ten-thousandths. Even 0 hits on a draw of 0.</param>
    /// <param name="resistanceType">Not used.</param>
    bool CheckHit(int hitTag, int hitRate, int resistanceType)
    {
        if (hitTag != 0) return true;
        long before = Random.Draws;
        int drawn = RandomHelper.MTRandom10000(Random);
        if (Log.Passes(LogKind.Log)) Logger.LogLine($"Draw {before}: trigger {sNextID} with the rate {hitRate} gives {drawn}");
        return drawn <= hitRate;
    }

    /// <summary>False when the step completes later, or when the run ends with it.</summary>
    bool DoTrigger(SDLevelTrigger row)
    {
        var type = KZLevelAbility.GetAbilityType(row.AbilityID);
        try
        {
            switch (type)
            {
                case KZAbilityType.Transmit: DoTransmit(row); break;
                case KZAbilityType.EventStop: DoEventStop(row); break;
                case KZAbilityType.EventNew: DoEventNew(row); break;
                case KZAbilityType.DepthOfField: DoDepthOfField(row); break;
                case KZAbilityType.Lightning: DoLightning(row); break;
                case KZAbilityType.BackDown: return !DoBackDown(row);
                case KZAbilityType.LevelOver:
                    DoLevelOver();
                    return false;
                case KZAbilityType.ChapterMap:
                    DoChapterMap();
                    return false;
                default: KZLevelAbility.HandleAbility(type, row.AbilityPara, RowName); break;
            }
        }
        catch (Exception fault) when (fault is FormatException or OverflowException)
        {
            Logger.LogErr($"{RowName}, {type} '{row.AbilityPara}': {fault.Message}");
        }
        return true;
    }

    static void DoHitFailed(SDLevelTrigger row)
    {
        if (!SDHelper.GetSDIsZeroString(row.HitFailTips)) KZLevelTriggerHelper.ShowInfo(row.HitFailTips, Color.White);
    }

    void GoOn(SDLevelTrigger row) => DoNext(row.NextType, row.NextID, row.PreEffect);
}
