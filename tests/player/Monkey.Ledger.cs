using System;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;
using Engine;
using KZ;
using Xunit;

namespace Tests.player;

// What the party owns must add up while it is traded, worn or laid on an altar.
sealed partial class Monkey
{
    static readonly FieldInfo s_slots = typeof(UIAltar).GetField("_slotArray", BindingFlags.Instance | BindingFlags.NonPublic)!;

    /// <summary>The ids of the open screens that trade, wear or offer items, and the belongings counted there in the last frame.</summary>
    int[] _counters = [];
    string _owned = "";

    void AssertBelongings()
    {
        var open = Array.FindAll(SceneObject.FindAll<UIBaseView>(), static view => view is UITrade or UIAltar or UICharacter);
        int[] counters = Array.ConvertAll(open, static view => view.InstanceId);
        bool isChanging = MayChange
            || open.OfType<UIAltar>().Any(static altar => Slots(altar).All(static stone => !string.IsNullOrEmpty(stone)));
        string owned = open.Length == 0 || isChanging ? "" : DescribeBelongings(open);
        if (owned != "" && _owned != "" && counters.SequenceEqual(_counters)) Assert.Equal(_owned, owned);
        _counters = counters;
        _owned = owned;
    }

    /// <summary>
    /// Whether the belongings may change now: an open question may be about throwing something away, and a step of the journey, which
    /// can begin behind the party's sheet, may give something.
    /// </summary>
    static bool MayChange =>
        SceneObject.FindFirst<UIAlert>() || (SceneObject.FindFirst<UICharacter>() && SceneObject.FindFirst<KZLevelEventBase>());

    static string?[] Slots(UIAltar altar) => (string?[]?)s_slots.GetValue(altar) ?? [];

    /// <summary>The coins and items of the party, as if the trade that is under way had not begun.</summary>
    static string DescribeBelongings(UIBaseView[] open)
    {
        long coins = KZLocalData.bagCurrency.lCoin;
        SortedDictionary<int, int> items = [];
        foreach (var item in KZLocalData.bagItem.GetBagItemsByType(KZItem.Type.EquipOrProp)) Add(item.ID, item.iCount);
        foreach (var member in KZDataModelMgr.getInstance.CharacterModel.matesList)
        {
            foreach (int piece in member.runtimeData.EquipDict.Keys) Add(piece, 1);
            foreach (string domain in member.runtimeData.DomainDictWithTrig.Keys.Concat(member.runtimeData.DomainDictWithoutTrig.Keys))
                coins += SDDomain.GetElement(domain)!.Value;
        }
        foreach (string? stone in open.OfType<UIAltar>().SelectMany(Slots))
            if (!string.IsNullOrEmpty(stone)) Add(int.Parse(stone), 1);
        foreach (var cargo in open.OfType<UITrade>().SelectMany(static trade => trade.cargoList.datas!.Cast<KZCargoInfo>()))
        {
            if (!cargo.bSold) continue;
            coins += cargo.cargoPack.Value;
            Add(cargo.cargoPack.ItemID, -cargo.cargoPack.Number);
        }
        return $"{coins} coins, {string.Join(' ', items.Where(static item => item.Value != 0))}";

        void Add(int id, int count) => items[id] = items.GetValueOrDefault(id) + count;
    }
}
