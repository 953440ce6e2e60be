/*
 * Opens the views for choices, dialogue, dragging and trade directly and plays through them with a
 * simulated finger. Each view gets its rows and a callback from the test, and what the callbacks
 * write to a shared list is compared at the end. Trade also works on KZLocalData, whose coins and
 * bag have to change along with the view.
 */
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;
using Xunit;
using static KZ.UITypes;

namespace Tests;

/// <summary>The views in which a level event talks, asks and trades.</summary>
public sealed class TalkViewTests(SamplePackage sample) : LevelViewGame(sample)
{
    const int Tea = 1, Charm = 11;

    readonly List<string> _told = [];

    /// <summary>The answers, of which "no" can't be chosen, the numbers of those that are tapped, and the one that is chosen.</summary>
    [Theory]
    [InlineData("yes no", "1 2", "yes1")]
    [InlineData("yes no yes", "2 3 1", "yes3")]
    [InlineData("no no no no", "4", "no4")]
    public void A_question_takes_one_answer_whose_condition_holds(string answers, string taps, string told)
    {
        // The titles are numbered from 1, as the answers on screen are. In "yes no yes" with taps
        // 2, 3 and 1, the second is refused, the third is taken and the first comes too late.
        // Where no condition holds at all, as in the last case, the tapped answer is expected to
        // count.
        var rows = answers.Split().Select((answer, i) => new SDLevelChoice
        {
            ChoiceTitle = $"{answer}{i + 1}",
            ConditionID = answer == "no" ? "CheckField" : "0",
            ConditionPara = "",
        });
        // There is one view for each number of answers, and their ids follow one another from two
        // upwards: four answers open the id two after _UI_LEVELEVENT_CHOICE2.
        Open<UIChoice>(_UI_LEVELEVENT_CHOICE2 + answers.Split().Length - 2).Set([.. rows], row => _told.Add(row.ChoiceTitle));
        Game.Step();
        foreach (string answer in taps.Split()) new Finger(Game).Tap($"Answers/{answer}");
        Assert.Equal([told], _told);
    }

    [Fact]
    public void The_first_tap_completes_a_line_and_the_next_goes_on_once()
    {
        const string Line = "The lanterns are going out.";
        var view = Open<UIDialogue>(_UI_LEVELEVENT_DIALOGUE);
        var row = new SDLevelDialogue { CurSpeaker = 2, LeftCharacterModel = 101, RightCharacterModel = 104, DialogueText = Line };
        view.Set(row, () => _told.Add("next"));
        Game.Step(5);
        // The text is written letter by letter, and after five frames it must be under way but far
        // from complete.
        Assert.InRange(view.contentText.Text.Length, 3, 7);
        // Switching the view off and on must not start the text again: five frames from the
        // beginning give at most 7 letters, and the range below starts at 8.
        view.Object.SetActive(false);
        view.Object.SetActive(true);
        Game.Step(5);
        Assert.Equal(Line[..view.contentText.Text.Length], view.contentText.Text);
        Assert.InRange(view.contentText.Text.Length, 8, 14);
        // CurSpeaker counts from 1, so speaker 2 lights the second glow.
        Assert.Equal((false, true), (view.glowArray[0].Active, view.glowArray[1].Active));
        Tap("Box");
        Assert.Equal((Line, 0), (view.contentText.Text, _told.Count));
        TapTwiceInOneFrame("Box");
        Assert.Equal(["next"], _told);
    }

    [Fact]
    public void A_handle_is_dragged_and_not_tapped()
    {
        var rows = SDLevelDragButton.GetStrEleMap()!.Values.Cast<SDLevelDragButton>();
        Open<UIDragButton>(_UI_LEVELEVENT_DRAGBUTTON).Set([.. rows], row => _told.Add(row.ID));
        Game.Step();
        Game.Step();
        // The second child belongs to the second row of the table, whose ID is expected below.
        var handle = SceneObject.Find("Options")!.Transform.GetChild(1).Find("DragButton/Handle")!;
        var point = Finger.MiddleOf(handle.Object)!.Value;
        var finger = new Finger(Game);
        // Press and release without movement must not trigger the handle.
        finger.Tap(point);
        Assert.Empty(_told);
        finger.Drag(point, point + new Vector2(200, 0));
        Assert.Equal(["Winch_2"], _told);
    }

    [Fact]
    public void Nothing_is_bought_twice_or_without_the_coins()
    {
        // The first two prices, 40 and 180, use up the 220 coins exactly, so the third can't be
        // paid although it costs only 1.
        SDLevelCargoPack[] packs =
        [
            new() { ItemType = 2, ItemID = Tea, Number = 2, Value = 40 },
            new() { ItemType = 1, ItemID = Charm, Number = 1, Value = 180 },
            new() { ItemType = 2, ItemID = Tea, Number = 1, Value = 1 },
        ];
        List<KZCargoInfo> cargo = [.. packs.Select(static pack => new KZCargoInfo(pack))];
        KZLocalData.bagCurrency.lCoin = 220;
        Open<UITrade>(_UI_LEVELEVENT_TRADE).Set("Isa's boat", cargo, () => _told.Add("close"), pack => _told.Add($"{pack.Value}"));
        Game.Step();

        Buy(0);
        Buy(1);
        Assert.Equal((0, "0"), (KZLocalData.bagCurrency.lCoin, SceneObject.Find("Money/Text")!.Get<Label>()!.Text));
        // Goods that are sold can't be opened again.
        Assert.Null(Finger.Reach(Good(0)));
        Tap(Good(2));
        // Both taps fail for lack of coins, but they must raise a single alert between them.
        TapTwiceInOneFrame("Buy/Card/Buy");
        Assert.False(cargo[2].bSold);
        Assert.Single(SceneObject.FindAll<UIAlert>());
        Tap("Answers/Confirm");
        UIManager.getInstance.TickUIMgr(0);
        // Buy taps twice, so a double purchase would show here as four teas or two charms.
        Assert.Equal([(Tea, KZItem.Type.Prop, 2), (Charm, KZItem.Type.Equip, 1)],
            KZLocalData.bagItem.bagItemDic!.Values.Select(static item => (item.ID, item.eType, item.iCount)));

        // The card of the unsold goods is still open and has to be closed before "Leave" can be
        // tapped.
        Tap("Buy/Card/Back");
        TapTwiceInOneFrame("Leave");
        Assert.Equal(["40", "180", "close"], _told);
        Assert.Empty(Game.Errors);
    }

    /// <summary>Opens the goods and taps their "Buy" button twice in one frame.</summary>
    void Buy(int index)
    {
        Tap(Good(index));
        TapTwiceInOneFrame("Buy/Card/Buy");
    }

    static SceneObject Good(int index) => SceneObject.Find("Card/Goods")!.Transform.GetChild(index).Object;
}
