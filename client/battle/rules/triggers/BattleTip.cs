using System;

namespace KZ;

/// <summary>One entry of a trigger's tip list.</summary>
/// <param name="FireType">When the tip fires: a <see cref="KZBattleTrigger.TipFireType"/>, or a number that never does.</param>
/// <param name="Id">A key of <see cref="SDTipEvent"/>.</param>
readonly record struct BattleTip(int FireType, string Id)
{
    static readonly ParsedTexts<BattleTip[]> s_lists =
        new(static cell => Array.ConvertAll(BattleCells.Rows(cell), row => Parse(row, cell)));

    /// <summary>The entries of a cell such as "1,Dread|4,Dread"; empty for a zero cell. The array is cached: don't change it.</summary>
    /// <exception cref="BattleCellException">An entry lacks its number or its id.</exception>
    public static BattleTip[] Listed(string cell) => SDHelper.GetSDIsZeroString(cell) ? [] : s_lists.Of(cell);

    /// <summary>Queues a tip above a character, with one named value if needed. Returns the tip's id; 0 for one without a row.</summary>
    public static int Fire(string id, KZCharacterBase? holder, string? name = null, string? value = null) =>
        KZGameBattleMgr.getInstance.battleShowExpress.TryFireTips(id, ParameterFor(holder, name, value), isUsingEffect: false);

    public static KZGameEffectParameter ParameterFor(KZCharacterBase? holder, string? name = null, string? value = null)
    {
        int id = holder ? holder.instanceId : 0;
        var parameter = new KZGameEffectParameter(holder, KZGameEffectHolderType._E_EF_HOLDER_SOURCE, id);
        if (name is not null) parameter.AddParam(name, value);
        return parameter;
    }

    static BattleTip Parse(string row, string cell)
    {
        if (BattleCells.Texts(row) is not [var type, var id, ..]) throw new BattleCellException(cell, $"'{row}' is no pair of type and tip");
        return new(BattleCells.Int(type, cell), id);
    }
}
