using System;

namespace KZ;

// Abilities that change HP and shields.
public static partial class KZBattleAbility
{
    static void DoGiveBlock(ref KZBattleFunctionReturn ret, KZCharacterBase? source, KZCharacterBase target,
        KZBattleSkillContext context, string param, string extraParam, int multiplier) =>
        target.runData.AddBlock(BattleCells.Int(extraParam) * multiplier);

    /// <summary>Heals, or harms with negative numbers: by a random amount, and by a share of maximum HP.</summary>
    static void DoHpPlus(ref KZBattleFunctionReturn ret, KZCharacterBase? source, KZCharacterBase target,
        KZBattleSkillContext context, string param, string extraParam, int multiplier)
    {
        if (BattleCells.Floats(extraParam) is not [var min, var max, var ratio])
            throw new BattleCellException(extraParam, "DoHpPlus() error extra parameter length");
        var runData = target.runData;
        int before = runData.iCurHp;
        int change = 0;
        min *= multiplier;
        max *= multiplier;
        if (!Utils.IsFloatZero(min) && !Utils.IsFloatZero(max))
        {
            int drawn = RandomHelper.MTRandomInt(0, (int)Math.Abs(max - min), Battle.sharedRandom);
            change = ChangeHp(target, (int)(Math.Min(min, max) + drawn), context);
            if (source && change > 0) source.runData.AddAnalysis(KZAnalysisType._ANALYSIS_DO_HEAL, change);
        }
        if (!Utils.IsFloatZero(ratio * multiplier)) change += ChangeHp(target, (int)(ratio * multiplier * runData.iMaxHp), context);

        if (change != 0) _FireHpTips(context, target, change);
        SetTipKind(ret, isGain: runData.iCurHp >= before);
    }

    /// <summary>Heals by an amount, or by a share of the damage that the skill has done.</summary>
    static void DoVampire(ref KZBattleFunctionReturn ret, KZCharacterBase? source, KZCharacterBase target,
        KZBattleSkillContext context, string param, string extraParam, int multiplier)
    {
        const int ByAmount = 1;
        float value = BattleCells.Float(extraParam);
        int heal = BattleCells.Int(param) == ByAmount
            ? (int)(value * multiplier)
            : (int)(multiplier * value * Math.Abs(context.totalDamage));
        _FireHpTips(context, target, ChangeHp(target, heal, context));
    }

    /// <summary>A shield absorbs first, so this can take several strokes.</summary>
    static void DoSuicide(ref KZBattleFunctionReturn ret, KZCharacterBase? source, KZCharacterBase target,
        KZBattleSkillContext context, string param, string extraParam, int multiplier)
    {
        while (target.runData.iCurHp > 0) target.runData.AddHp(-target.runData.iCurHp, context);
        target.DoDead();
    }

    /// <summary>
    /// Returns the requested change, even if a shield or maximum HP has reduced it. Dead characters can't be healed, because they would
    /// have HP without being revived.
    /// </summary>
    static int ChangeHp(KZCharacterBase target, int change, KZBattleSkillContext context)
    {
        if (change <= 0) target.runData.AddHp(change, context);
        else if (target.IsDeadState()) return 0;
        else target.runData.Heal(change, context);
        return change;
    }

    /// <summary>Shows a change of HP with the tip that the row of the running skill, buff or item names.</summary>
    static void _FireHpTips(KZBattleSkillContext context, KZCharacterBase target, float value)
    {
        string? cell;
        if (!string.IsNullOrEmpty(context.sSkillId)) cell = SDBattleSkill.GetElement(context.sSkillId)?.HPEffectID;
        else if (!string.IsNullOrEmpty(context.sBuffId)) cell = SDBattleBuff.GetElement(context.sBuffId)?.HPEffectID;
        else cell = context.sItemId > 0 ? SDItemProps.GetElement(context.sItemId)?.HPEffectID : null;

        int place = value > 0 ? 1 : 0;
        string[] tips = BattleCells.Texts(cell);
        if (SDHelper.GetSDIsZeroString(cell) || place >= tips.Length) return;
        BattleTip.Fire(tips[place], target, "hp", value > 0 ? $"+{value}" : $"{value}");
    }
}
