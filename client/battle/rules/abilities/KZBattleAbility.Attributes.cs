/*
 * Applies ability effects to a character's attributes and turns, or to the damage ratios of the
 * running skill. The handlers share one parameter list and read their numbers from the table cells
 * param and extraParam. Attribute and pressure changes both go through ChangeCharacterAttr, which
 * records the contribution in ret; turn effects change the counts that KZGameBattleRound checks
 * when a turn starts or ends; ratio effects add to the context. Each handler parses its cells
 * before it changes anything, so a BattleCellException leaves the target and context as they were.
 */
using System;

namespace KZ;

// Abilities that change attributes, the number of turns, and the damage of the running skill.
public static partial class KZBattleAbility
{
    /// <summary>Changes the total of an attribute by adding a contribution, which is returned. For HP, maximum HP follows.</summary>
    /// <param name="ret">Gets the contribution, unless it already has one for this character.</param>
    /// <param name="changeType">1 adds the value, 2 multiplies the total by it, and 3 makes it the total.</param>
    public static KZCharacterAttr ChangeCharacterAttr(
        ref KZBattleFunctionReturn ret, KZCharacterRunData runData, KZCharacterAttrType attrType, int changeType, float changeValue)
    {
        var attr = runData.CreateExtraAttr(attrType);
        // Must be read before SetValue: types 2 and 3 turn the wanted total into a difference from
        // it.
        float before = runData.GetAttrTotalValue(attrType);
        switch (changeType)
        {
            case 1: attr.SetValue(changeValue); break;
            // With a total of 200, a value of 1.5 contributes 100 and 0.5 contributes -100.
            case 2: attr.SetValue((changeValue - 1) * before); break;
            case 3: attr.SetValue(changeValue - before); break;
            default: Logger.LogErrChannel(Channel, "ChangeAttr() unknown changeType {0}", changeType); break;
        }

        float after = runData.GetAttrTotalValue(attrType);
        if (attrType == KZCharacterAttrType.HP)
        {
            int maxHp = runData.iMaxHp;
            // HP above the maximum lifts the maximum to it. A loss lowers the maximum by the same
            // amount: HP 80 of 100 that drops to 50 gives 50 - 80 + 100 = 70. A gain that stays
            // within the maximum leaves it alone.
            if (after > maxHp) runData.ForceRefreshMaxHp(after);
            else if (after < before) runData.ForceRefreshMaxHp(after - before + maxHp);
            attr.MaxHpChange = runData.iMaxHp - maxHp;
        }
        ret.extraAttrDict ??= [];
        ret.extraAttrDict.TryAdd(runData.instanceId, attr);
        SetTipKind(ret, isGain: before <= after);
        return attr;
    }

    static void DoChangeAttr(ref KZBattleFunctionReturn ret, KZCharacterBase? source, KZCharacterBase target,
        KZBattleSkillContext context, string param, string extraParam, int multiplier)
    {
        if (BattleCells.Texts(param) is not [var name, var changeType])
            throw new BattleCellException(param, "DoChangeAttr() error parameter length");
        var type = KZCharacterAttr.GetTypeByString(name);
        if (type == KZCharacterAttrType.None) throw new BattleCellException(param, $"there is no attribute '{name}'");
        // The multiplier scales the number before the change type applies, so 1.5 with multiplier
        // 2 makes type 2 triple the total.
        float value = BattleCells.Float(extraParam) * multiplier;
        var attr = ChangeCharacterAttr(ref ret, target.runData, type, BattleCells.Int(changeType, param), value);
        target.runData.NoteBattleAttr(attr);
    }

    static void DoChangePressure(ref KZBattleFunctionReturn ret, KZCharacterBase? source, KZCharacterBase target,
        KZBattleSkillContext context, string param, string extraParam, int multiplier)
    {
        var runData = target.runData;
        int before = runData.iCurPressure;
        int changeType = BattleCells.Int(param);
        ChangeCharacterAttr(ref ret, runData, KZCharacterAttrType.Pressure, changeType, BattleCells.Float(extraParam) * multiplier);
        ret.iTipsTag = 0;

        if (SDBattleTrigger.GetElement(context.triggerID) is { } trigger)
        {
            // Only the size is shown: 30 to 45 and 45 to 30 both give 15.
            string change = $"{Math.Abs(runData.iCurPressure - before)}";
            foreach (var tip in BattleTip.Listed(trigger.SkillUIDynamicEvent))
                context.AddTipEffect(tip.Id, BattleTip.ParameterFor(target, "pressure", change));
        }
        KZBattleStatus.isHpChange = true;
    }

    /// <summary>The number of turns replaces that of an earlier call.</summary>
    static void DoOmitAction(ref KZBattleFunctionReturn ret, KZCharacterBase? source, KZCharacterBase target,
        KZBattleSkillContext context, string param, string extraParam, int multiplier)
    {
        // CheckTurn reads this count when a turn starts, and each skipped turn also costs an
        // action point.
        target.runData.iDelayActionCount = BattleCells.Int(extraParam);
        SetTipKind(ret, isGain: false);
    }

    /// <summary>
    /// RemoveLastTurnPlayer keeps a character in the round while it has points left, so a point
    /// gained before its turn ends brings another turn.
    /// </summary>
    static void DoExtraAction(ref KZBattleFunctionReturn ret, KZCharacterBase? source, KZCharacterBase target,
        KZBattleSkillContext context, string param, string extraParam, int multiplier) =>
        target.AddActionPoint(BattleCells.Int(extraParam) * multiplier);

    /// <summary>
    /// Calls add up: 0.2 with multipliers 1 and 2 raises the ratio by 0.6.
    /// </summary>
    static void DoSufferDamageRatio(ref KZBattleFunctionReturn ret, KZCharacterBase? source, KZCharacterBase target,
        KZBattleSkillContext context, string param, string extraParam, int multiplier) =>
        context.sufferDamageRatio += BattleCells.Float(extraParam) * multiplier;

    static void DoShootDamageRatio(ref KZBattleFunctionReturn ret, KZCharacterBase? source, KZCharacterBase target,
        KZBattleSkillContext context, string param, string extraParam, int multiplier) =>
        context.shootDamageRatio += BattleCells.Float(extraParam) * multiplier;
}
