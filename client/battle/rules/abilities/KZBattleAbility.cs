using System.Collections.Generic;
using static KZ.KZBattleAbility.AbilityType;

namespace KZ;

/// <summary>
/// The abilities: what triggers do to characters. A trigger row names its ability, gives it two parameters and chooses the characters that
/// it is applied to, one after the other.
/// </summary>
public static partial class KZBattleAbility
{
    const string Channel = "BattleAbility";

    [Lasting("The table of handlers, which is the same in every run")]
    static readonly Dictionary<string, AbilityDelegate> _abilityDelegates = [];

    [Lasting("Belongs to the table of handlers")]
    static bool _inited;

    /// <summary>Applies an ability to one character.</summary>
    /// <param name="ret">Shared by all characters that the ability is applied to.</param>
    /// <param name="source">Null for items.</param>
    /// <param name="param">The trigger's AbilityPara.</param>
    /// <param name="extraParam">The trigger's AbilityMultiplyPara.</param>
    /// <param name="multiplier">1, or the layers of the buff that runs the trigger.</param>
    public delegate void AbilityDelegate(
        ref KZBattleFunctionReturn ret, KZCharacterBase? source, KZCharacterBase target,
        KZBattleSkillContext context, string param, string extraParam, int multiplier);

    /// <summary>The trigger rows use these names.</summary>
    public enum AbilityType
    {
        DoNothing,
        BuffGive,
        BuffRemove,
        BuffMove,
        TargetChange,
        GiveBlock,
        OmitAction,
        ChangeAttr,
        HpPlus,
        SkillHitDataChange,
        KnockMove,
        Shuffle,
        Prison,
        Release,
        ExtraAction,
        Summon,
        DeSummon,
        AniChange,
        Link,

        /// <summary>Has no handler.</summary>
        UnLink,

        Call,
        Suicide,
        FightBack,
        ChangeSkillList,
        ChangeFog,
        ChangePressure,
        SkillDataChange,
        IgnoreTargetChange,
        SufferDamageRatio,
        ShootDamageRatio,
        ChangeBuffLayers,
        Vampire,
        ImmuneBuff,
    }

    static KZGameBattleMgr Battle => KZGameBattleMgr.getInstance;

    public static void InitFunctions()
    {
        if (_inited) return;
        _inited = true;
        AddDelegate(DoNothing, DoDoNothing);
        AddDelegate(BuffGive, DoBuffGive);
        AddDelegate(BuffRemove, DoBuffRemove);
        AddDelegate(BuffMove, DoBuffMove);
        AddDelegate(TargetChange, DoTargetChange);
        AddDelegate(GiveBlock, DoGiveBlock);
        AddDelegate(OmitAction, DoOmitAction);
        AddDelegate(ChangeAttr, DoChangeAttr);
        AddDelegate(HpPlus, DoHpPlus);
        AddDelegate(SkillHitDataChange, DoSkillHitDataChange);
        AddDelegate(KnockMove, DoKnockMove);
        AddDelegate(Shuffle, DoShuffle);
        AddDelegate(Prison, DoPrision);
        AddDelegate(Release, DoRelease);
        AddDelegate(ExtraAction, DoExtraAction);
        AddDelegate(Summon, DoSummon);
        AddDelegate(DeSummon, DoDeSummon);
        AddDelegate(AniChange, DoAniChange);
        AddDelegate(Link, DoLink);
        AddDelegate(Call, DoCall);
        AddDelegate(Suicide, DoSuicide);
        AddDelegate(FightBack, DoFightBack);
        AddDelegate(ChangeSkillList, DoChangeSkillList);
        AddDelegate(ChangeFog, DoChangeFog);
        AddDelegate(ChangePressure, DoChangePressure);
        AddDelegate(SkillDataChange, DoSkillDataChange);
        AddDelegate(IgnoreTargetChange, DoIgnoreTargetChange);
        AddDelegate(SufferDamageRatio, DoSufferDamageRatio);
        AddDelegate(ShootDamageRatio, DoShootDamageRatio);
        AddDelegate(ChangeBuffLayers, DoChangeBuffLayers);
        AddDelegate(Vampire, DoVampire);
        AddDelegate(ImmuneBuff, DoImmuneBuff);
    }

    public static void AddDelegate(AbilityType kind, AbilityDelegate handler) => _abilityDelegates.Add(kind.ToString(), handler);

    /// <summary>Returns null, and logs it, for an unknown ability.</summary>
    /// <param name="abilityTarget">As for <see cref="GetAbilityTarget"/>.</param>
    /// <param name="abilityRange">As for <see cref="GetAbilityTargetRange"/>.</param>
    /// <exception cref="BattleCellException">A parameter can't be used.</exception>
    public static KZBattleFunctionReturn? DoAbility(
        KZCharacterBase? source, KZCharacterBase? target, string abilityId, string? abilityParam, string? abilityExtraParam,
        int abilityTarget, int abilityRange, KZBattleSkillContext? skillContext, int multiplier)
    {
        InitFunctions();
        Logger.LogDetailChannel(Channel, "DoAbility() ability id = {0}", abilityId);
        var range = GetAbilityTargetRange(GetAbilityTarget(abilityTarget, source, target, skillContext), abilityRange);
        skillContext ??= new();
        if (!_abilityDelegates.TryGetValue(abilityId, out var handler))
        {
            Logger.LogErrChannel(Channel, "DoAbility() unknown ability id = {0}", abilityId);
            return null;
        }

        var ret = new KZBattleFunctionReturn();
        foreach (var character in range)
        {
            if (!character || character.runData is null) continue;
            handler(ref ret, source, character, skillContext, abilityParam ?? "", abilityExtraParam ?? "", multiplier);
            skillContext.lastAbilityTargetInstID = character.instanceId;
        }
        return ret;
    }

    static void DoDoNothing(ref KZBattleFunctionReturn ret, KZCharacterBase? source, KZCharacterBase target,
        KZBattleSkillContext context, string param, string extraParam, int multiplier) =>
        AddTipKind(ret, KZBattleTrigger.TipFireType.Hit);

    static void DoFightBack(ref KZBattleFunctionReturn ret, KZCharacterBase? source, KZCharacterBase target,
        KZBattleSkillContext context, string param, string extraParam, int multiplier) { }

    /// <summary>Adds a kind of tip to those that fire. The numbers are OR-ed as they are: Hit and Miss together also mean Gain.</summary>
    static void AddTipKind(KZBattleFunctionReturn ret, KZBattleTrigger.TipFireType kind) =>
        ret.iTipsTag = Utils.SetEnumBitStatus(ret.iTipsTag, (int)kind);

    /// <summary>Makes gain or loss the only kind of tip that fires.</summary>
    static void SetTipKind(KZBattleFunctionReturn ret, bool isGain) =>
        ret.iTipsTag = (int)(isGain ? KZBattleTrigger.TipFireType.Gain : KZBattleTrigger.TipFireType.Reduce);
}
