using System.Collections.Generic;
using System.Linq;
using System.Text;
using Engine;
using KZ;
using Xunit;

namespace Tests;

/// <summary>The sample's altar, which takes sun stones and moon stones.</summary>
public sealed class AltarViewTests(SamplePackage sample) : LevelViewGame(sample)
{
    const string Sun = "5", Moon = "6", Tea = "1";

    readonly List<string> _told = [];

    static string Bag => string.Join(' ', KZLocalData.bagItem.bagItemDic!.Values.Select(static item => $"{item.ID}:{item.iCount}"));

    /// <summary>
    /// There are three sun stones (5) and three moon stones (6). "s" and "m" tap one, "s2" drags a sun onto the second slot, and "x"
    /// leaves. Expected are the stones that are left, and the combination that is chosen: a 0 for a sun and a 1 for a moon.
    /// </summary>
    [Theory]
    [InlineData("s m x", "5:3 6:3", "closed")]
    [InlineData("s1 s1 m1 m3", "5:3 6:1", "")]
    [InlineData("s s m m", "5:1 6:2", "")]
    [InlineData("s s m x", "5:3 6:3", "closed")]
    [InlineData("m m m", "5:3", "111")]
    [InlineData("s s m m2 s3", "5:1 6:2", "010")]
    [InlineData("s m s s x", "5:1 6:2", "010")]
    public void Stones_are_never_lost_or_made(string actions, string bag, string told)
    {
        Open("5,6", stones: 3);
        foreach (string action in actions.Split()) Do(action);
        Assert.Equal((bag, told), (Bag, string.Join(' ', _told)));
        Assert.Empty(Game.Errors);
    }

    /// <summary>At the second tap the count below the stone hasn't been redrawn yet.</summary>
    [Fact]
    public void Two_taps_in_one_frame_use_a_single_stone_once()
    {
        Open("5,6", stones: 1);
        TapTwiceInOneFrame(SceneObject.Find(Sun)!.Transform.Parent!.Object);
        Do("m");
        Assert.Equal("", Bag);
        TapTwiceInOneFrame("Leave");
        Assert.Equal(("5:1 6:1", "closed"), (Bag, string.Join(' ', _told)));
    }

    /// <summary>
    /// Combinations are binary numbers: 0 is a sun and 1 a moon. If tea counted as 2, moon, tea and sun would be 8, like "1000".
    /// </summary>
    [Fact]
    public void A_third_kind_of_stone_matches_nothing_and_a_bad_row_is_left_out()
    {
        const string Rows = """{ "1": { "SN": 1, "Comb": "2x" }, "3": { "SN": 3, "Comb": "1000" }, "4": { "SN": 4, "Comb": "101" } }""";
        StaticDataManager.Instance!.LoadText(nameof(SDSlotComb), Encoding.UTF8.GetBytes(Rows));
        KZLocalData.bagItem.AddPropToBag(1, 1);
        Open("5,6,1", stones: 2, lastComb: 4);
        Assert.Equal(2, SceneObject.FindAll<UIAltarCombCell>().Length);
        Assert.Equal(2, Game.Errors.Length);
        foreach (string action in new[] { "m", "t", "s" }) Do(action);
        Assert.Empty(_told);
        foreach (string action in new[] { "m3", "s2" }) Do(action);
        Assert.Equal(["101"], _told);
    }

    [Fact]
    public void The_full_row_is_seen_before_the_altar_goes()
    {
        KZLocalData.bagItem.AddPropToBag(5, 3);
        KZLevelEventManager.getInstance.CreateEvent(new(KZNextEvent.Type.Altar, "Shrine", null), null);
        Game.Step(3);
        foreach (string stone in new[] { "s", "s", "s" }) Do(stone);
        KZLevelEventManager.getInstance.Tick(0);
        Assert.True(SceneObject.Find("Card/Answer"));
        Assert.All(SceneObject.FindAll<UIAltarSlotCell>(), static slot => Assert.Equal(1, slot.slotImage.Color.a));
        Game.Step(60);
        KZLevelEventManager.getInstance.Tick(0);
        Assert.False(SceneObject.Find("Card/Answer"));
    }

    void Open(string plugs, int stones, int lastComb = 3)
    {
        KZLocalData.bagItem.AddPropToBag(5, stones);
        KZLocalData.bagItem.AddPropToBag(6, stones);
        var altar = SDAltar.GetElement("Shrine")!;
        altar.PlugID = plugs;
        altar.EndCombID = lastComb;
        Open<UIAltar>(UITypes._UI_LEVELEVENT_ALTAR).Set(altar, () => _told.Add("closed"), comb => _told.Add(comb.Comb));
        Game.Step(3);
    }

    void Do(string action)
    {
        var finger = new Finger(Game);
        if (action == "x")
        {
            finger.Tap("Leave");
            return;
        }
        string stone = action[0] switch { 's' => Sun, 'm' => Moon, _ => Tea };
        if (action.Length == 1) finger.Tap(stone);
        else finger.Drag(stone, CenterOfSlot(action[1] - '1'));
        Game.Step(2);
    }

    static Vector2 CenterOfSlot(int index) => Finger.MiddleOf(SceneObject.Find("Card/Slots")!.Transform.GetChild(index).Object)!.Value;
}
