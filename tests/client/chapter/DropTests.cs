/*
 * Follows drops from a list of packs into the bag and purse, and checks what a trader offers. Rows
 * are drawn through KZElementRandom.mtRandom, and its count of draws is compared too, so a
 * needless or missing draw fails even when the rows agree. The effects of giving items are read
 * back from KZLocalData.
 */
using System.Linq;
using KZ;
using Xunit;

namespace Tests;

public sealed class DropTests(CharacterPackage package) : CharacterGame(package)
{
    /// <summary>The expected draws were computed with a separate program.</summary>
    [Fact]
    public void Each_listed_pack_gives_one_row_by_weight()
    {
        // Comma and bar both separate packs. Unknown gives no row and costs no draw, so four names
        // yield three rows: 3 and 1 from Mixed, 11 from Weightless.
        var drops = KZLevelTriggerHelper.RandomDropPackList("Mixed,Unknown|Weightless,Mixed");
        Assert.Equal([3, 11, 1], drops.Select(static drop => drop.SN));
        Assert.Equal(3, KZElementRandom.mtRandom.Draws);
        Assert.Empty(KZLevelTriggerHelper.RandomDropPackList("0"));

        KZLevelTriggerHelper.ProcessGetDrop(drops);
        Assert.Equal([(1, KZItem.Type.Equip, 1), (5, KZItem.Type.Prop, 2)],
            KZLocalData.bagItem.bagItemDic!.Values.Select(static item => (item.ID, item.eType, item.iCount)));
        Assert.Equal(30, KZLocalData.bagCurrency.lCoin);
    }

    /// <summary>The expected draws were computed with a separate program.</summary>
    [Theory]
    [InlineData(9, 5, 3, 4, 1, 3, 1)]
    [InlineData(3, 2, 3, 4)]
    [InlineData(-1, 0)]
    public void A_trader_offers_one_row_of_each_of_the_first_packs(int shown, int draws, params int[] goods)
    {
        // ShowNum limits the packs, not the rows: 3 covers Mixed, Single and Unknown, and since
        // Unknown gives nothing, two goods remain.
        var trade = new SDLevelTrade
        {
            ShowNum = shown, cargoPackID1 = "Mixed", cargoPackID2 = "Single", cargoPackID3 = "Unknown",
            cargoPackID4 = "Mixed", cargoPackID5 = "Mixed", cargoPackID6 = "Mixed",
        };
        Assert.Equal(goods, KZLevelTrade.DrawOffer(trade).Select(static cargo => cargo.cargoPack.SN));
        Assert.Equal(draws, KZElementRandom.mtRandom.Draws);
    }

    [Fact]
    public void The_purse_is_never_below_zero_and_unknown_things_are_not_given()
    {
        // A Rune with ID 0 changes the coins; 30 - 50 would be -20 but is held at 0.
        KZLevelTriggerHelper.ProcessGetItem(KZItem.Type.Rune, 0, 30);
        KZLevelTriggerHelper.ProcessGetItem(KZItem.Type.Rune, 0, -50);
        Assert.Equal(0, KZLocalData.bagCurrency.lCoin);
        KZLevelTriggerHelper.ProcessGetItem(KZItem.Type.Prop, 99, 1);
        KZLevelTriggerHelper.ProcessGetItem(KZItem.Type.Equip, 99, 1);
        KZLevelTriggerHelper.ProcessGetItem((KZItem.Type)9, 1, 1);
        AssertErrors("SDItemProps has no row 99", "SDEquip has no row 99", "no item type 9");
        Assert.Empty(KZLocalData.bagItem.GetBagItemsByType(KZItem.Type.EquipOrProp));
    }
}
