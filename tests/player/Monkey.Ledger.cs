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

    /// <summary>The screen on which things change hands, and all that there was when it was last seen.</summary>
    UIBaseView? _counter;
    string _owned = "";

    void AssertBelongings()
    {
        var open = Array.Find(SceneObject.FindAll<UIBaseView>(), static view => view is UITrade or UIAltar or UICharacter);
        // The player may agree to throw something away, and an altar that is full takes its stones.
        bool isSettled = !SceneObject.FindFirst<UIAlert>() && !(open is UIAltar altar && Slots(altar).All(static stone => !string.IsNullOrEmpty(stone)));
        string owned = open && isSettled ? DescribeBelongings(open) : "";
        if (owned != "" && _owned != "" && ReferenceEquals(open, _counter)) Assert.Equal(_owned, owned);
        (_counter, _owned) = (open, owned);
    }

    static string?[] Slots(UIAltar altar) => (string?[]?)s_slots.GetValue(altar) ?? [];

    /// <summary>Coins count with what was paid, and items without what was bought.</summary>
    static string DescribeBelongings(UIBaseView open)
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
        if (open is UIAltar altar)
        {
            foreach (string? stone in Slots(altar))
                if (!string.IsNullOrEmpty(stone)) Add(int.Parse(stone), 1);
        }
        if (open is UITrade trade)
        {
            foreach (var cargo in trade.cargoList.datas!.Cast<KZCargoInfo>().Where(static cargo => cargo.bSold))
            {
                coins += cargo.cargoPack.Value;
                Add(cargo.cargoPack.ItemID, -cargo.cargoPack.Number);
            }
        }
        return $"{coins} coins, {string.Join(' ', items.Where(static item => item.Value != 0))}";

        void Add(int id, int count) => items[id] = items.GetValueOrDefault(id) + count;
    }
}
