/*
 * Plays through the character sheet's bag, domain and member pages with real taps, and compares
 * the party's data with what the sheet shows. The constructor adds Isa as the third member and
 * pushes the sheet, but a test has to fill the bag or purse first and then call Set, which chooses
 * the page by subType: 1 for the domains and 2 for the bag. Decide does most of the tapping, twice
 * in one frame, so that an action carried out twice shows up in the counts.
 */
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;
using Xunit;
using static KZ.UITypes;

namespace Tests;

/// <summary>
/// The character sheet with Wren, Bram and Isa, who has no domains. Controls that change something are tapped twice in one frame.
/// </summary>
public sealed class CharacterSheetTests : LevelViewGame
{
    const int Isa = 103, Knife = 11, Lantern = 12;

    readonly UICharacter _sheet;

    public CharacterSheetTests(SamplePackage sample) : base(sample)
    {
        Party.AddCharacter(SDCharacter.GetElement(Isa));
        _sheet = (UICharacter)UIManager.PushUI(_UI_LEVEL_CHARACTER, isDirect: true)!;
    }

    static KZCharacterDataModel Party => KZDataModelMgr.getInstance.CharacterModel;
    /// <summary>
    /// Looked up through the data model at each use, so a check made after DestroyInstance doesn't
    /// rely on a reference from before.
    /// </summary>
    static KZCharacterRunData Wren => Party.matesList[0].runtimeData;

    /// <summary>
    /// The bag holds two knives (11) and a lantern (12), all for the same hand. Expected are the ids in the bag, and those worn.
    /// </summary>
    [Theory]
    [InlineData("Bag/0 Use", "11 12, worn 11")]
    [InlineData("Bag/0 Use Bag/0 Use", "11 12, worn 11")]
    [InlineData("Bag/0 Use Bag/1 Use", "11 11, worn 12")]
    [InlineData("Bag/0 Use Hand Use", "11 11 12, worn ")]
    [InlineData("Bag/0 Use Hand Recycle Confirm", "11 12, worn ")]
    [InlineData("Bag/0 One Cancel", "11 11 12, worn ")]
    [InlineData("Bag/0 One Confirm", "11 12, worn ")]
    [InlineData("Bag/0 All Confirm", "12, worn ")]
    public void A_piece_is_in_the_bag_or_worn_until_it_is_recycled(string taps, string left)
    {
        // With two knives a double tap that counted twice would take both. In "Bag/0 Use Bag/1
        // Use" the knife is put on, which leaves 11 12. The lantern at place 1 then takes its
        // hand, and the knife goes back to the bag: 11 11, worn 12.
        KZLocalData.bagItem.AddEquipToBag(Knife, 2);
        KZLocalData.bagItem.AddEquipToBag(Lantern, 1);
        _sheet.Set(Party.matesList, subType: 2, null);
        foreach (string tap in taps.Split()) Decide(tap);

        var items = KZLocalData.bagItem.GetBagItemsByType(KZItem.Type.Equip);
        // A stack is written out piece by piece, so two knives read "11 11" and a stack with the
        // count 0 leaves no trace.
        var bag = items.SelectMany(static item => Enumerable.Repeat(item.ID, item.iCount));
        Assert.Equal(left, $"{string.Join(' ', bag)}, worn {string.Join(' ', Wren.EquipDict.Keys)}");
        // Cells without a piece have the ID 0 and are skipped. The rest must agree with the data,
        // so the sheet was redrawn after the last tap.
        Assert.Equal(Wren.EquipDict.Keys, _sheet.equipCellArray.Select(static cell => ((KZItem)cell.data!).ID).Where(static id => id != 0));
        Assert.Empty(Game.Errors);
    }

    /// <summary>A level event that takes items away can leave a stack with the count 0.</summary>
    [Fact]
    public void Nothing_is_worn_from_an_empty_stack()
    {
        KZLocalData.bagItem.AddEquipToBag(Knife, 0);
        _sheet.Set(Party.matesList, subType: 2, null);
        Decide("Bag/0");
        Decide("Use");
        Assert.Empty(Wren.EquipDict);
    }

    [Fact]
    public void A_domain_is_paid_once_and_leads_to_the_next()
    {
        // The first domain costs 60 and leaves 90, the second costs 80 and leaves 10. A double tap
        // that paid twice would leave 30 after the first.
        KZLocalData.bagCurrency.lCoin = 150;
        _sheet.Set(Party.matesList, subType: 1, null);
        Decide("Domains/4");
        // The fourth domain can be looked at, but its card offers no button to unlock it while the
        // ones before it are locked.
        Assert.Null(SceneObject.Find("Unlock"));
        Decide("UICharacterDomainInfo/Card/Close");
        Decide("Domains/1");
        Decide("Unlock");
        Assert.Equal((90, "90"), (KZLocalData.bagCurrency.lCoin, _sheet.currencyText.Text));

        Decide("Domains/2");
        Decide("Unlock");
        Game.Step(30);
        Decide("Domains/3");
        Decide("Unlock");
        // The third attempt ends in an alert, with the 10 coins and the two domains unchanged.
        // SingleOrDefault throws if the double tap has opened two alerts.
        Assert.NotNull(SceneObject.FindAll<UIAlert>().SingleOrDefault());
        Assert.Equal(["Wren_Ember", "Wren_Wick"], Wren.DomainDictWithoutTrig.Keys);
        Assert.Equal((10, 80, 23), (KZLocalData.bagCurrency.lCoin, Wren.iMaxHp, (int)Wren.GetAttrTotalValue(KZCharacterAttrType.Atk)));
        Assert.Empty(Game.Errors);
    }

    [Fact]
    public void A_domain_is_unlocked_although_its_page_has_gone()
    {
        KZLocalData.bagCurrency.lCoin = 150;
        // Wren starts with 0 HP, so the check at the end can tell whether unlocking a domain has
        // raised them.
        Wren._SyncHpFromLua(0, Wren.iMaxHp);
        _sheet.Set(Party.matesList, subType: 1, null);
        Game.Step(2);
        // The domain's card opens in the same frame in which the sheet turns to Bram. Unlock must
        // still act on Wren, whose domain it was, while the sheet goes on showing Bram and the new
        // sum.
        TapInOneFrame(SceneObject.Find("Domains/1"), SceneObject.Find("Head2"));
        Decide("Unlock");
        Assert.Equal(("Bram", "90"), (_sheet.characterNameText.Text, _sheet.currencyText.Text));
        Assert.Single(Wren.DomainDictWithoutTrig);
        KZDataModelMgr.DestroyInstance();
        Assert.True(Wren.IsHpDead, "The domain's HP have revived her");
        Assert.Null(SceneObject.Find("Unlock"));
        Assert.Empty(Game.Errors);
    }

    [Fact]
    public void A_member_without_domains_gets_no_page_and_nobody_changes_clothes_in_a_battle()
    {
        Wren.AddEquipToBody(SDEquip.GetElement(Knife), returnToBag: true);
        // The other tests pass null as the third argument. Passing Bram's data opens the sheet at
        // him, and the bag stays shut for each member shown below.
        _sheet.Set(Party.matesList, subType: 1, Party.matesList[1].runtimeData);
        Assert.Equal("Bram, open Domains, shut Bag", Shown());
        Tap("Head3");
        // Isa has no domains, so the sheet falls back from Domains to Hero. It stays there when
        // Wren is chosen, although her Domains tab is open again.
        Assert.Equal("Isa, open Hero, shut Domains Bag", Shown());
        Assert.True(_sheet.domainLockArray[0].Active);
        Assert.Equal(3, _sheet.skillList.datas!.Length);
        Tap("Head1");
        Assert.Equal("Wren, open Hero, shut Bag", Shown());
        // Wren wears the knife in this hand, yet the tap must not open the card from which it
        // could be taken off.
        Tap("Hand");
        Assert.Null(UIManager.getInstance.GetUIInst(_UI_LEVEL_BAG_ITEMINFO));

        string Shown()
        {
            var tabs = _sheet.subpageToggleArray;
            // Single makes the test fail if two pages are open, or none. A page and its tab share
            // a name, which is how the two are compared.
            string open = _sheet.subpageObjectArray.Single(static page => page.Active).Name;
            Assert.Equal(open, tabs.Single(static tab => tab.Value).Name);
            var shut = tabs.Where(static tab => !tab.Interactable).Select(static tab => tab.Name);
            return $"{_sheet.characterNameText.Text}, open {open}, shut {string.Join(' ', shut)}";
        }
    }

    /// <summary>
    /// A row has 4 cells. The items fill whole rows, one more is added, and there are at least 4
    /// rows: 12 items need 3 + 1 rows, or 16 cells, while 13 need 4 + 1, or 20.
    /// </summary>
    [Theory]
    [InlineData(0, 16)]
    [InlineData(12, 16)]
    [InlineData(13, 20)]
    [InlineData(16, 20)]
    [InlineData(17, 24)]
    public void The_bag_ends_with_an_empty_row(int items, int cells)
    {
        // Each item gets its own ID, so they don't merge into one stack and each takes a cell.
        for (var i = 1; i <= items; i++) KZLocalData.bagItem.AddToBag(i, KZItem.Type.Rune, 1);
        _sheet.Set(Party.matesList, subType: 2, null);
        Assert.Equal(cells, _sheet.bagItemList.datas!.Length);
    }

    /// <summary>
    /// Taps the control twice in one frame, and waits until what it closes is gone. "Bag/0" is the first place of the bag.
    /// </summary>
    void Decide(string control)
    {
        Game.Step(2);
        // The target is looked up once, before the taps, so both hit the same object even if the
        // first one changes the bag. The bag's cells are found by their place: "Bag/1" is the
        // second child of the panel.
        var target = control.StartsWith("Bag/")
            ? _sheet.bagItemList.contentPanel.GetChild(int.Parse(control[4..])).Object
            : SceneObject.Find(control);
        TapTwiceInOneFrame(target);
        UIManager.getInstance.TickUIMgr(0);
        Game.Step(2);
    }
}
