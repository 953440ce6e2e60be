/*
 * Opens the views that close a battle or a journey, and the one that describes an item, and
 * compares their texts with data set up beforehand. The battle and summary views read what the
 * battle manager and the bag hold, so these are filled before the view is set. Callbacks write to
 * a shared list, which shows that a double tap in one frame is answered once.
 */
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;
using Xunit;
using static KZ.KZBattleDetailValue;

namespace Tests;

/// <summary>The result of a battle, the summary of a journey and the details of an item.</summary>
public sealed class ResultViewTests(SamplePackage sample) : LevelViewGame(sample)
{
    const int Wren = 101, Bram = 102, Toad = 201;

    readonly List<string> _told = [];

    /// <summary>The rows of the party, followed by those of its enemies.</summary>
    static UIBalanceDetailCell[] Cells => SceneObject.FindAll<UIBalanceDetailCell>();

    static IEnumerable<string> Values => Cells.Select(static cell => cell.valueText.Text);

    [Fact]
    public void Drops_are_taken_once()
    {
        // The second drop has no ItemID and is still shown, by its number.
        SDDropPack[] drops = [new() { ItemType = 2, ItemID = 1, Number = 2 }, new() { ItemType = 3, Number = 45 }];
        Open<UIBalanceBattle>(UITypes._UI_LEVELEVENT_BATTLE_WIN).Set([.. drops], () => _told.Add("taken"));
        Game.Step(2);
        Assert.Equal(["2", "45"], SceneObject.FindAll<UIItemCell>().Select(static cell => cell.countText!.Text));
        TapTwiceInOneFrame("Take");
        Assert.Equal(["taken"], _told);
        Assert.Empty(SceneObject.FindAll<UIBalanceBattle>());
        Assert.Empty(Game.Errors);
    }

    /// <summary>The bar of a fighter fills only the first time it is shown, and that of one who has done nothing stays empty.</summary>
    [Fact]
    public void Each_tab_shows_what_the_fighters_have_done()
    {
        // The two numbers are a fighter's own value and the one it is measured against: Bram's 30
        // of 40 gives 75 %, Wren's 10 of 40 gives 25 %. The last argument puts a row with the
        // party or with its enemies.
        KZGameBattleMgr.getInstance.UIAnalysisList.AddRange(
        [
            new(ValueType.Damage, 30, 40, "Bram", Bram, true), new(ValueType.Receive, 0, 8, "Bram", Bram, true),
            new(ValueType.Damage, 10, 40, "Wren", Wren, true), new(ValueType.Receive, 8, 8, "Wren", Wren, true),
            new(ValueType.Damage, 9, 9, "Toad", Toad, false), new(ValueType.Receive, 40, 40, "Toad", Toad, false),
        ]);
        Open<UIBalanceBattle>(UITypes._UI_LEVELEVENT_BATTLE_WIN).Set([], null);
        Tap("Details");
        Game.Step(6);
        // After these few frames the numbers are still running up, so they must differ from the
        // final ones.
        Assert.NotEqual(["30 / 75%", "10 / 25%", "9 / 100%"], Values);
        Game.Step(30);
        Assert.Equal(["30 / 75%", "10 / 25%", "9 / 100%"], Values);

        Tap("Receive");
        // This tab is shown for the first time, so its bars need time to fill as well.
        Game.Step(30);
        Assert.Equal(["0 / 0%", "8 / 100%", "40 / 100%"], Values);
        Tap("Damage");
        // No waiting here: a tab that has been shown before must have its final numbers as soon as
        // the tap is done.
        Assert.Equal(["30 / 75%", "10 / 25%", "9 / 100%"], Values);
        Assert.Equal([0.75f, 0.25f, 1], Cells.Select(static cell => cell.valueSlider.Value));
    }

    [Fact]
    public void The_summary_adds_up_what_the_party_is_worth()
    {
        KZBattleAnalysis record = new() { isLeft = true };
        record.AddAnalysis(KZAnalysisType._ANALYSIS_KILL_ENEMY, 7);
        record.AddAnalysis(KZAnalysisType._ANALYSIS_KILL_BOSS, 1);
        KZGameBattleMgr.getInstance.DetailAnalysisData.Add(record);
        // Items in the bag count towards the worth, so the bag gets a piece of equipment and a
        // prop.
        KZLocalData.bagItem.AddEquipToBag(12, 1);
        KZLocalData.bagItem.AddPropToBag(5, 1);
        var view = Open<UIBalanceLevel>(UITypes._UI_LEVELEVENT_LEVELOVER);
        view.Set(() => _told.Add("home"));
        Game.Step(2);
        int[] scores = [.. view.scoreTextArray.Select(static label => int.Parse(label.Text))];
        // The 7 and the 1 are the kills recorded above. The second number is only required to be
        // positive, so that the test doesn't depend on its exact value.
        Assert.True(scores is [0, > 0, 7, 0, 1, 400], string.Join(' ', scores));
        // The total takes in the second and the last number. The counts of kills are shown but not
        // added themselves.
        Assert.Equal($"{scores[1] + scores[5]}", view.totalScoreText.Text);
        TapTwiceInOneFrame("Home");
        Assert.Equal(["home"], _told);
    }

    /// <summary>An item, and what the screen says about it, with the buttons that can be tapped.</summary>
    [Theory]
    [InlineData(KZItem.Type.Prop, 5, 3, false, "Sun Stone 3 stars:0")]
    [InlineData(KZItem.Type.Equip, 12, 1, false, "Storm Lantern 1 stars:2 Recycle Use:Put on")]
    [InlineData(KZItem.Type.Equip, 12, 3, false, "Storm Lantern 3 stars:2 One All Use:Put on")]
    [InlineData(KZItem.Type.Equip, 12, 3, true, "Storm Lantern 1 stars:2 Recycle Use:Take off")]
    [InlineData(KZItem.Type.Equip, 33, 2, false, "Ferryman's Charm 2 stars:2 Use:Put on")]
    public void An_item_offers_what_can_be_done_with_it(KZItem.Type type, int id, int count, bool worn, string shown)
    {
        // Opened through the manager and not with Open, because the end of the test relies on the
        // manager to remove the view.
        var info = (UIBagItemInfo)UIManager.PushUI(UITypes._UI_LEVEL_BAG_ITEMINFO, isDirect: true)!;
        info.Set(new(id, type, count, worn), one => _told.Add(one ? "one" : "all"), () => _told.Add("use"));
        Game.Step(3);
        string[] said = [info.itemName.Text, info.itemCount.Text, $"stars:{info.starList.contentPanel.ChildCount}"];
        // A button counts as offered if a finger can reach it, so hidden and covered ones are both
        // left out.
        string[] offered = [.. new[] { "Recycle", "One", "All", "Use" }.Where(static button => Finger.Reach(button) is not null)];
        // "Use" is the last name in the list, so if it is offered it is the last element. Its
        // label is appended, which tells "Put on" from "Take off".
        if (offered is [.., "Use"]) offered[^1] += $":{info.operateBtnText.Text}";
        Assert.Equal(shown, string.Join(' ', [.. said, .. offered]));
        // The prop offers no button, so there is nothing left to tap.
        if (offered.Length == 0) return;

        // The callback gets false for "All", which is told as "all". The view must stay open after
        // it, as "Use" is tapped next.
        if (offered.Contains("All")) Tap("All");
        TapTwiceInOneFrame("Use");
        Assert.Equal(offered.Contains("All") ? ["all", "use"] : ["use"], _told);
        // The manager takes the closed view away in its tick, and the object is gone after the
        // next frame.
        UIManager.getInstance.TickUIMgr(0);
        Game.Step();
        // A destroyed engine object converts to false, though the variable still refers to it.
        Assert.False(info);
    }
}
