using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace KZ;

/// <summary>What the events of a level share: drawing and granting what they give, and ending the run.</summary>
public static class KZLevelTriggerHelper
{
    static Packs? s_packs;

    static KZLevelTriggerHelper() => Game.Ended += static () => s_packs = null;

    /// <summary>One row of each listed pack, drawn by weight. A pack that is listed twice is drawn twice, one without rows not at all.</summary>
    public static List<SDDropPack> RandomDropPackList(string packIds)
    {
        List<SDDropPack> drawn = [];
        if (SDDropPack.GetIntEleMap() is not { } table) return drawn;
        if (s_packs?.Table != table) s_packs = new(table);

        long before = KZElementRandom.mtRandom.Draws;
        var picker = KZElementRandom.weightGenerator;
        foreach (string id in ConvertHelper.AToStrArray(packIds))
        {
            if (!s_packs.Rows.TryGetValue(id, out var pack)) continue;
            picker.Reset();
            foreach (var (i, row) in pack.Index()) picker.AppendWeight(i, Math.Max(row.Weight, 0));
            drawn.Add(pack[picker.RandomResult()]);
        }
        if (drawn.Count > 0 && Log.Passes(LogKind.Log))
            Logger.LogLine($"Draw {before}: drops {packIds} give {string.Join(' ', drawn.Select(static row => row.SN))}");
        return drawn;
    }

    public static void ProcessGetDrop(List<SDDropPack> drops)
    {
        foreach (var drop in drops) ProcessGetItem((KZItem.Type)drop.ItemType, drop.ItemID, drop.Number);
    }

    /// <param name="itemId">Coins have none.</param>
    /// <param name="count">Coins can be taken away, too; the purse is never below 0.</param>
    [Awaits("UILevelEffect",
        "then queue a notice with the finish fraction 0.25. For coins, or without a picture: type Info, text _TRIGGER_GET with the name " +
        "(coins: _RUNE) and the count. Else type ImageInfo, with the row's Icon (or the default one of its kind) and the text \"×{0}\"")]
    public static void ProcessGetItem(KZItem.Type type, int itemId, int count)
    {
        switch (type)
        {
            case KZItem.Type.Rune:
                KZLocalData.bagCurrency.AddCoin(count);
                break;
            case KZItem.Type.Prop when SDItemProps.GetElement(itemId).OrLog(itemId) is not null:
                KZLocalData.bagItem.AddPropToBag(itemId, count);
                break;
            case KZItem.Type.Equip when SDEquip.GetElement(itemId).OrLog(itemId) is not null:
                KZLocalData.bagItem.AddEquipToBag(itemId, count);
                break;
        }
    }

    /// <summary>Ends the run: forgets its records and goes back to the login screen.</summary>
    public static void ProcessLevelOver()
    {
        KZLocalData.ClearAll();
        GameStateMgr.GoGameState(GameStateId.Login, withLoading: false);
    }

    /// <summary>The rows of the table by their pack, in table order.</summary>
    sealed class Packs(Dictionary<int, StaticDataBase> table)
    {
        public readonly object Table = table;

        public readonly Dictionary<string, SDDropPack[]> Rows =
            table.Values.Cast<SDDropPack>().GroupBy(static row => row.DropPackID).ToDictionary(static pack => pack.Key, static pack => pack.ToArray());
    }
}
