/*
 * Handles the trigger abilities that work on a character's buffContainer and on the immunity tags
 * in its runData. DoAbility calls a handler once per chosen character with the same ret and
 * context, so tips and recorded immunities add up over the range. Handlers whose parameter has a
 * fixed number of parts throw a BattleCellException for a wrong number before they change
 * anything. DoImmuneBuff prepares for DoBuffGive, which asks runData about the buff's tag before
 * it gives the buff.
 */
using System.Collections.Generic;

namespace KZ;

// Abilities that give, take and change buffs.
public static partial class KZBattleAbility
{
    static void DoBuffGive(ref KZBattleFunctionReturn ret, KZCharacterBase? source, KZCharacterBase target,
        KZBattleSkillContext context, string param, string extraParam, int multiplier)
    {
        if (SDBattleBuff.GetElement(param) is not { } buff) throw new BattleCellException(param, "DoBuffGive() sdBuff is null");
        // With an extraParam of 2 and a trigger run by a buff of 3 layers, 6 layers are given.
        int layers = BattleCells.Int(extraParam) * multiplier;
        if (target.runData.CouldImmuneBuff(buff.Tag))
        {
            // The refusal is noted under the target's id, and the method leaves before AddBuff.
            context.AddImmuneBuff(target.instanceId, param);
            AddTipKind(ret, KZBattleTrigger.TipFireType.Miss);
            return;
        }
        target.buffContainer.AddBuff(buff, layers, context);
        AddTipKind(ret, KZBattleTrigger.TipFireType.Hit);
    }

    static void DoBuffRemove(ref KZBattleFunctionReturn ret, KZCharacterBase? source, KZCharacterBase target,
        KZBattleSkillContext context, string param, string extraParam, int multiplier)
    {
        if (BattleCells.Texts(param) is not [var matchType, var tag])
            throw new BattleCellException(param, "DoBuffRemove() error parameter length");
        var container = target.buffContainer;
        // Buffs leave the container during this loop, so GetBuffListByTag must not hand out the
        // very collection that RemoveBuff changes.
        foreach (var buff in container.GetBuffListByTag(tag, BattleCells.Int(matchType, param))) container.RemoveBuff(buff);
    }

    /// <summary>Gives the character's buffs to other characters, which the parameters choose like the targets of an ability.</summary>
    static void DoBuffMove(ref KZBattleFunctionReturn ret, KZCharacterBase? source, KZCharacterBase target,
        KZBattleSkillContext context, string param, string extraParam, int multiplier)
    {
        if (BattleCells.Texts(param) is not [var matchType, var tag, var abilityTarget, var abilityRange])
            throw new BattleCellException(param, "DoBuffMove() error parameter length");
        var center = GetAbilityTarget(BattleCells.Int(abilityTarget, param), source, target, context);
        // Without a center this list is empty, and the matching buffs are then removed without
        // going to anyone.
        var receivers = GetAbilityTargetRange(center, BattleCells.Int(abilityRange, param));
        var container = target.buffContainer;
        foreach (var buff in container.GetBuffListByTag(tag, BattleCells.Int(matchType, param)))
        {
            // A removed buff has no layers left to copy, so it is removed last.
            foreach (var receiver in receivers)
                if (receiver != target) receiver.buffContainer.AddBuff(buff);
            // A target among the receivers keeps its buff: range 1 around the target shares the
            // buffs with its side, while range 3 moves them away.
            if (!receivers.Contains(target)) container.RemoveBuff(buff);
        }
    }

    static void DoChangeBuffLayers(ref KZBattleFunctionReturn ret, KZCharacterBase? source, KZCharacterBase target,
        KZBattleSkillContext context, string param, string extraParam, int multiplier)
    {
        const int Add = 1, Multiply = 2, Set = 3;
        if (BattleCells.Texts(param) is not [var id, var mode])
            throw new BattleCellException(param, "DoChangeBuffLayers() error parameter length");
        int kind = BattleCells.Int(mode, param);
        int count = BattleCells.Int(extraParam);
        if (target.buffContainer.GetExistBuffByID(id) is not { } buff) return;
        // Add passes on the count itself, the other modes a new total: a count of 2 on a buff with
        // 3 layers sets 6 for Multiply and 2 for Set. Another mode changes nothing, and the
        // multiplier plays no part.
        if (kind == Add) buff._HandleLayer(count);
        else if (kind == Multiply) buff.OnSetLayerCount(count * buff.iCurLayer);
        else if (kind == Set) buff.OnSetLayerCount(count);
    }

    static void DoImmuneBuff(ref KZBattleFunctionReturn ret, KZCharacterBase? source, KZCharacterBase target,
        KZBattleSkillContext context, string param, string extraParam, int multiplier)
    {
        foreach (string tag in BattleCells.Texts(param)) target.runData.AddImmuneBuffTag(tag);
    }
}
