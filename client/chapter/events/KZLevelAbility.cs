using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace KZ;

/// <summary>What triggers and altars do to the party. Each ability has one cell of parameters.</summary>
public static class KZLevelAbility
{
    static readonly Color s_gain = new(0.56f, 0.9f, 0.5f), s_loss = new(1, 0.45f, 0.4f);

    static KZCharacterDataModel Party => KZDataModelMgr.getInstance.CharacterModel;

    /// <inheritdoc cref="HandleAbility(KZAbilityType, string, string)"/>
    public static bool HandleAbility(string id, string parameter, string row = "") => HandleAbility(GetAbilityType(id), parameter, row);

    /// <summary>Parameters that can't be read are logged, and nothing is done. Returns true in any case.</summary>
    /// <param name="row">For the log: the table and the key of the row that has the parameter in its AbilityPara.</param>
    public static bool HandleAbility(KZAbilityType type, string parameter, string row = "")
    {
        try
        {
            switch (type)
            {
                case KZAbilityType.ChangeAttr: DoChangeAttr(parameter, row); break;
                case KZAbilityType.HpPlus: DoHpPlus(parameter, row); break;
                case KZAbilityType.GetProp: DoGetProp(parameter); break;
                case KZAbilityType.GetChar: DoGetChar(parameter); break;
                case KZAbilityType.GetItem: DoGetItem(parameter, row); break;
            }
        }
        catch (Exception fault) when (fault is FormatException or OverflowException)
        {
            Logger.LogErr($"Level ability {type} '{parameter}': {fault.Message}");
        }
        return true;
    }

    public static KZAbilityType GetAbilityType(string id) => ReadKind<KZAbilityType>(id);

    /// <summary>Changes an attribute of the whole party for the rest of the journey. Nobody falls by it.</summary>
    /// <param name="parameter">Attribute, kind of change, amount.</param>
    public static void DoChangeAttr(string parameter, string row = "")
    {
        if (ConvertHelper.AToStrArray(parameter) is not [var name, var kind, var amount])
        {
            LogWrongLength(nameof(DoChangeAttr), row, parameter, "3 entries: attribute, kind of change, amount");
            return;
        }
        var type = KZCharacterAttr.GetTypeByString(name);
        int changeType = ConvertHelper.AToI(kind);
        float value = ConvertHelper.AToF(amount);
        if (type == KZCharacterAttrType.None || changeType is < 1 or > 3)
            throw new FormatException("there is no such attribute or kind of change");

        var result = new KZBattleFunctionReturn();
        foreach (var runData in Party.matesList.Select(static member => member.runtimeData))
        {
            bool isAlive = !runData.IsHpDead;
            var attr = KZBattleAbility.ChangeCharacterAttr(ref result, runData, type, changeType, value);
            if (type == KZCharacterAttrType.HP && attr.AttrValue < 0) TakeFromBaseHp(runData, attr);
            if (isAlive && runData.IsHpDead) runData.AddHp(1 - runData.iCurHp);
        }
        // The shown direction is that of the main hero.
        var change = Party.GetMainHeroData() is { } hero ? result.extraAttrDict?.GetValueOrDefault(hero.runtimeData.instanceId) : null;
        var (direction, color) = Direction(rises: change is not { AttrValue: < 0 });
        KZLevelTriggerHelper.ShowInfo($"{LocalizationHelper.GetLocalDict($"{type}")} {direction}", color);
    }

    /// <summary>Heals or hurts the whole party. Nobody falls by it: that takes a battle.</summary>
    /// <param name="parameter">The least and the greatest amount, and a share of the maximum HP that is added.</param>
    public static void DoHpPlus(string parameter, string row = "")
    {
        if (ConvertHelper.AToStrArray(parameter) is not [var first, var second, var third])
        {
            LogWrongLength(nameof(DoHpPlus), row, parameter, "3 entries: least amount, greatest amount, share of maximum HP");
            return;
        }
        int from = ConvertHelper.AToI(first);
        int to = ConvertHelper.AToI(second);
        float share = ConvertHelper.AToF(third);

        var random = KZElementRandom.mtRandom;
        long before = random.Draws;
        bool rises = true;
        foreach (var runData in Party.matesList.Select(static member => member.runtimeData))
        {
            int hp = runData.iCurHp;
            int change = from == to ? from : Math.Min(from, to) + RandomHelper.MTRandomInt(0, Math.Abs(to - from) + 1, random);
            AddHp(runData, change);
            if (!Utils.IsFloatZero(share)) AddHp(runData, (int)(share * runData.iMaxHp));
            rises = runData.iCurHp >= hp;
        }
        if (random.Draws != before && Log.Passes(LogKind.Log))
        {
            var hp = Party.matesList.Select(static member => member.runtimeData.iCurHp);
            Logger.LogLine($"Draw {before}: HpPlus {parameter} leads to {string.Join(' ', hp)} HP");
        }
        var (direction, color) = Direction(rises);
        KZLevelTriggerHelper.ShowInfo(string.Format(LocalizationHelper.GetLocalDict("_TRIGGER_HP"), direction), color);
    }

    /// <param name="parameter">Drop packs.</param>
    public static void DoGetProp(string parameter) =>
        KZLevelTriggerHelper.ProcessGetDrop(KZLevelTriggerHelper.RandomDropPackList(parameter));

    /// <summary>Brings characters into the party, as long as it has room for them in a battle.</summary>
    /// <param name="parameter">Keys of <see cref="SDCharacter"/>.</param>
    public static void DoGetChar(string parameter)
    {
        foreach (int id in ConvertHelper.AToIntArray(parameter) ?? [])
        {
            if (SDCharacter.GetElement(id).OrLog(id) is not { } row) continue;
            int taken = Party.matesList.Sum(static member => member.runtimeData.iBulk);
            if (taken + KZCharacterRunData.BulkOf(row) > KZGameBattleMgr.SlotsOfSide)
            {
                Logger.LogErr($"Character {id} can't join: the party has no room for it");
                continue;
            }
            Party.AddCharacter(row);
            KZLevelTriggerHelper.ShowInfo(string.Format(LocalizationHelper.GetLocalDict("_TRIGGER_GETCHAR"), row.Name));
        }
    }

    /// <param name="parameter">Type, count and key of each item.</param>
    public static void DoGetItem(string parameter, string row = "")
    {
        int[] numbers = ConvertHelper.AToIntArray(parameter) ?? [];
        if (numbers.Length == 0 || numbers.Length % 3 != 0)
        {
            LogWrongLength(nameof(DoGetItem), row, parameter, "3 entries for each item: type, count, key");
            return;
        }
        foreach (int[] item in numbers.Chunk(3)) KZLevelTriggerHelper.ProcessGetItem((KZItem.Type)item[0], item[2], item[1]);
    }

    /// <summary>Logs a cell that has too few or too many entries.</summary>
    internal static void LogWrongLength(string operation, string row, string parameter, string needed) =>
        Logger.LogErr($"[{operation}] error parameter length: {(row == "" ? "" : row + ", ")}AbilityPara '{parameter}' needs {needed}");

    /// <summary>The kind that a cell names or numbers: None when it is empty, and -1, which is logged, when there is no such kind.</summary>
    internal static T ReadKind<T>(string cell) where T : struct, Enum
    {
        if (SDHelper.GetSDIsZeroString(cell)) return default;
        if (Enum.TryParse(cell, out T kind) && Enum.IsDefined(kind)) return kind;
        Logger.LogErr($"There is no {typeof(T).Name} '{cell}'");
        return (T)(object)-1;
    }

    /// <summary>A fallen character is revived with the healed HP alone, however far below 0 the last hit took it.</summary>
    static void AddHp(KZCharacterRunData runData, int change)
    {
        int hp = runData.iCurHp;
        if (change > 0) runData.Heal(change - Math.Min(hp, 0));
        else if (hp > 1) runData.AddHp(Math.Max(change, 1 - hp));
    }

    /// <summary>
    /// Takes a loss of HP from the base HP, in place of the contribution that holds it. Otherwise the next change of HP would count it again:
    /// <see cref="KZCharacterRunData.AddHp(int, KZBattleSkillContext?, bool)"/> caps the base HP at maximum HP, which the loss has lowered.
    /// </summary>
    static void TakeFromBaseHp(KZCharacterRunData runData, KZCharacterAttr loss)
    {
        int maxHp = Math.Max(runData.iMaxHp, 1);
        runData.RemoveAttrByRef(loss);
        runData._SyncHpFromLua(runData.GetAttrFixedValue(KZCharacterAttrType.HP) + loss.AttrValue, maxHp);
    }

    /// <summary>How a notice shows that a value has risen or fallen.</summary>
    static (string Text, Color Color) Direction(bool rises) => rises
        ? (LocalizationHelper.GetLocalDict("_TRIGGER_INCREASE"), s_gain)
        : (LocalizationHelper.GetLocalDict("_TRIGGER_REDUCE"), s_loss);
}
