/*
 * Evaluates a condition given as a kind and a string of numbers. The static checks build an
 * instance, which parses the numbers and passes them to the check of its kind; there the first
 * number picks the comparison. Party, bag and equipment are only read. Too few or too many
 * numbers, or an unknown first number, give false.
 */
using System;

namespace KZ;

/// <summary>What triggers, drag buttons and choices ask before they do something.</summary>
public sealed class KZLevelCondition(string id, string parameter)
{
    readonly ConditionType _eType = GetConditionType(id);
    readonly string _sParameter = parameter;

    public enum ConditionType
    {
        None,
        CheckArmyNum,
        CheckProp,
        CheckCharHave,
        CheckArmyCharLive,

        /// <summary>Never true.</summary>
        CheckField,
    }

    static KZCharacterDataModel Party => KZDataModelMgr.getInstance.CharacterModel;

    public static bool Check(string id, string parameter) => Check(new KZLevelCondition(id, parameter));

    /// <summary>A condition that can't be read is false.</summary>
    public static bool Check(KZLevelCondition condition)
    {
        // Only numbers that can't be parsed are turned into false here; any other exception
        // reaches the caller.
        try
        {
            return condition.Check();
        }
        catch (Exception fault) when (fault is FormatException or OverflowException)
        {
            Logger.LogErr($"Level condition {condition._eType} '{condition._sParameter}': {fault.Message}");
            return false;
        }
    }

    static ConditionType GetConditionType(string id) => KZLevelAbility.ReadKind<ConditionType>(id);

    bool Check()
    {
        // Tested before parsing, so a row without a condition passes whatever its parameter holds.
        if (_eType == ConditionType.None) return true;
        int[] numbers = ConvertHelper.AToIntArray(_sParameter) ?? [];
        return _eType switch
        {
            ConditionType.CheckArmyNum => CheckArmyNum(numbers),
            ConditionType.CheckProp => CheckProp(numbers),
            ConditionType.CheckCharHave => CheckCharHave(numbers),
            ConditionType.CheckArmyCharLive => CheckArmyCharLive(numbers),
            _ => false,
        };
    }

    /// <summary>
    /// With 3 as the second number, 0 needs four or more characters, 1 exactly three, and 2 two or
    /// fewer.
    /// </summary>
    static bool CheckArmyNum(int[] numbers) => numbers switch
    {
        [0, var count] => Party.GetCharacterCount() > count,
        [1, var count] => Party.GetCharacterCount() == count,
        [2, var count] => Party.GetCharacterCount() < count,
        _ => false,
    };

    static bool CheckProp(int[] numbers)
    {
        // All three numbers must be present, even for 0, which ignores the count.
        if (numbers is not [var op, var id, var count]) return false;
        // Equipment is searched only when the bag has no such item, so the two counts are never
        // added up.
        var item = KZLocalData.bagItem.GetBagItemById(id) ?? KZLocalData.bodyEquip.GetBodyItem(id);
        return op switch
        {
            0 => item is null,
            1 => item?.iCount >= count,
            _ => false,
        };
    }

    static bool CheckCharHave(int[] numbers) => numbers switch
    {
        [0, var id] => Party.GetCharacterByChId(id) is null,
        [1, var id] => Party.GetCharacterByChId(id) is not null,
        _ => false,
    };

    static bool CheckArmyCharLive(int[] numbers) => numbers switch
    {
        [0, var id] => Party.GetCharacterByChId(id) is null,
        [1, var id] => Party.GetCharacterByChId(id) is { isLive: true, runtimeData.IsHpDead: false },
        _ => false,
    };
}
