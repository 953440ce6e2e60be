/*
 * Plays a whole battle through its HUD and checks what the bars, the panels and the bag show and
 * which commands they let through. A finger taps controls and bars, while a second player that
 * needs no HUD passes for those whose turn isn't wanted. Tests usually wait for the turn of a hero
 * with AwaitTurn, act, let the run step or the finger wait, and then read labels and bars. Nothing
 * changes on the screen until the run has stepped. Warnings and errors are collected all the while
 * and fail the test when it is disposed.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;
using Player;
using Tests.client.battle;
using Xunit;
using static KZ.UIBarStatusType;

namespace Tests.client.screens.battle;

/// <summary>Bram, Tolle, Isa and Wren, from the front, against three toads, played with a finger.</summary>
public sealed class BattleHudTests : IClassFixture<SamplePackage>, IDisposable
{
    const int Bram = 102, Isa = 103, Wren = 101, Tolle = 104;

    readonly List<string> _complaints = [];
    readonly BattleRun _run;
    readonly BattlePlayer _player;
    readonly Finger _finger;

    public BattleHudTests(SamplePackage sample)
    {
        // Comes before the run is made, so that messages from the start of the battle are caught
        // too.
        Log.Received += Listen;
        _run = new(sample, new(System.IO.Path.Join(SamplePackage.Source, "../tests/client/screens/battle"), "."));
        _player = new(_run);
        _finger = new(_run);
    }

    static KZGameBattleMgr Battle => KZGameBattleMgr.getInstance;

    /// <summary>The heroes from the front.</summary>
    static KZCharacterBase[] Heroes => [.. Battle.SelfRoundPlayers.Values.OrderBy(hero => hero.runData.battleStandPos)];

    static KZCharacterBase[] Toads => [.. Battle.EnemyRoundPlayers.Values.OrderBy(toad => toad.runData.battleStandPos)];

    /// <summary>
    /// A character for each hero and each toad, from the front: "o" if it can be the target of the skill, or change places with the hero,
    /// "O" if the skill would also hit the next one, and otherwise ".".
    /// </summary>
    [Fact]
    public void A_command_marks_whom_it_reaches()
    {
        (int Hero, string Control, string Marked)[] cases =
        [
            (Isa, "Skill0", ".... ..o"), // the back rank
            (Isa, "Skill1", ".... ooo"),
            (Isa, "Switch", "oo.o ..."), // three places forward, one back
            (Wren, "Skill1", "oooo ..."),
            (Wren, "Skill2", ".... OOo"), // an area
            (Wren, "Skill3", ".... ..."), // not from her place
            (Tolle, "Skill2", "OOOo ..."),
            (Tolle, "Skill3", "o.oo ..."), // not himself
            (Bram, "Switch", ".o.. ..."),
        ];
        // Cases of one hero are tapped through in a single turn, as choosing another control takes
        // the place of the last choice.
        foreach (var turn in cases.GroupBy(one => one.Hero))
        {
            AwaitTurn(turn.Key);
            foreach (var (_, control, marked) in turn)
            {
                Tap(control);
                // The control's name is on both sides only to show in the message which case has
                // failed.
                Assert.Equal($"{control} {marked}", $"{control} {string.Concat(Heroes.Select(Mark))} {string.Concat(Toads.Select(Mark))}");
            }
        }

        static char Mark(KZCharacterBase character)
        {
            var bar = BarOf(character);
            // A skill's mark and a move's mark count alike here, since only one of the two can be
            // meant by the chosen control.
            if (!bar.TestStatus(STATUS_GREEN_WAIT | STATUS_RED_WAIT | STATUS_MOVE_FRONT | STATUS_MOVE_BACK)) return '.';
            return bar.TestStatus(STATUS_LEFT_AOE_TAG | STATUS_RIGHT_AOE_TAG) ? 'O' : 'o';
        }
    }

    [Fact]
    public void A_skill_tells_what_it_does_or_why_it_cant()
    {
        AwaitTurn(Isa);
        Tap("Skill0");
        Assert.Equal("20-31", TextOf("SkillInfo/Rates/Hurt/Value"));
        Assert.Equal("+15%", TextOf("SkillInfo/Rates/Crit/Value"));
        // SceneObject.Find passes over what is hidden, so finding nothing means that the row isn't
        // shown.
        Assert.False(SceneObject.Find("SkillInfo/Rates/Hit"));
        Assert.Equal("oo.. ..oo", $"{Lit("Self")} {Lit("Targets")}");

        AwaitTurn(Wren);
        Tap("Skill2");
        Assert.Equal("ooo. oo.", $"{Lit("Targets")} {Lit("Lines")}");
        Tap("Skill3");
        Assert.True(SceneObject.Find("SkillInfo/Invalid/Stand"));
        Assert.False(SceneObject.Find("SkillInfo/Invalid/Target"));
        // Wren can't use the skill from her place, so the tap on a toad must leave her turn open.
        Hit(Toads[0]);
        Assert.Equal(Wren, BattlePlayer.Actor!.SDData.ID);

        AwaitTurn(Bram);
        Tap("Skill1");
        Assert.Equal("8-13 × 3", TextOf("SkillInfo/Rates/Hurt/Value"));

        // Hidden parts are read too, or the places after them would move up in the string. A part
        // is lit if it is active and isn't drawn with the sprite PlaceOther.
        static string Lit(string row) => string.Concat(SceneObject.Find("SkillInfo/" + row)!.GetAllBelow<Image>(inactive: true)
            .Select(static part => part.Object.Active && (!part.Sprite || part.Sprite.Name != "PlaceOther") ? 'o' : '.'));
    }

    [Fact]
    public void The_panel_shows_the_hero_who_acts_or_who_acts_next()
    {
        AwaitTurn(Isa);
        _run.Step();
        Assert.False(SceneObject.Find("Switch/Circle"));
        // Makes the toad fast enough to act before the next hero, so that there is a time in which
        // the panel shows who comes next.
        Toads[0].runData.AdditionalSpeed = 100;
        Toads[0].runData.OnResetRound();
        // Wren keeps a single skill.
        Heroes[3].runData.skillDataList.RemoveAll(static skill => skill.ID != "Wren_Swing");
        Assert.True(_player.Do(new(BattleAction.Pass)));
        while (!IsEnemyToAct) _run.Step();
        _run.Step();
        var next = Battle.GetNextActionHero()!;
        Assert.Equal(next.SDData.Name, TextOf("Hero/Name"));
        Tap("Party");
        // While an enemy is to act, the button must not open the characters' window.
        Assert.Empty(SceneObject.FindAll<UICharacter>());

        // Only when the turn has begun is it known which skills can be used.
        while (!BattlePlayer.Actor)
        {
            // The panel already shows the next hero, but the skills must stay out of reach until
            // the turn begins.
            Assert.False(Finger.Reach("Skill0") is not null);
            _run.Step();
        }
        AwaitTurn(Wren);
        _run.Step();
        Assert.True(SceneObject.Find("Switch/Circle"));
        Tap("Party");
        Assert.Single(SceneObject.FindAll<UICharacter>());
        Tap("Tabs/Domains");
        Tap("Domains/1");
        Tap("Unlock");
        _run.Step();
        // The panel has to follow the health that the unlocked domain gives, without a new turn.
        Assert.Equal("80 / 80", TextOf("Hero/Heart/Text"));
    }

    [Fact]
    public void A_bar_shows_what_its_character_has_and_how_that_changes()
    {
        AwaitTurn(Isa);
        var (bram, toad) = (BarOf(Heroes[0]), BarOf(Toads[0]));
        Heroes[0].runData.AddHp(-60);
        // Lets the bar settle at the lower value, so that the healing below starts from rest.
        _finger.Wait(1);
        Heroes[0].runData.AddHp(30);
        Heroes[0].runData.TryAddCharacterAttr(KZCharacterAttrType.Pressure, 25);
        Toads[0].runData.AddHp(-36);
        Toads[0].runData.AddBlock(18);
        _finger.Wait(0.25f);
        // From full health, 120 - 60 + 30 = 90 of 120 is 0.75 for Bram, and 72 - 36 = 36 of 72 is
        // 0.5 for the toad, whose block of 18 is 0.25.
        Assert.Equal((0.75f, 0.125f), (bram.hpChangeSlider.Value, bram.pressurePercent.Value));
        Assert.Equal((0.5f, 0.25f), (toad.hpPercent.Value, toad.blockHpPrecent.Value));
        // The two sliders trade places. After healing, the change slider jumps ahead and the
        // health follows; after a hit, the health jumps and the change slider follows. Both are
        // still on their way here and have arrived half a second later.
        Assert.InRange(bram.hpPercent.Value, 0.6f, 0.7f);
        Assert.InRange(toad.hpChangeSlider.Value, 0.6f, 0.8f);
        _finger.Wait(0.5f);
        Assert.Equal((0.75f, 0.5f), (bram.hpPercent.Value, toad.hpChangeSlider.Value));

        foreach (var buff in (string[])["Poisoned", "Marked", "Dazed"])
            Toads[0].buffContainer.AddBuff(SDBattleBuff.GetElement(buff)!, 2, null);
        _finger.Wait(1);
        // Three buffs fit without the mark for more, and the fourth turns it on.
        Assert.False(toad.moveBuffImage.Active);
        Assert.Equal(["2", "2", "2"], toad.buffList.GetAllBelow<Label>().Select(static label => label.Text));
        Toads[0].buffContainer.AddBuff(SDBattleBuff.GetElement("Heartened")!, 1, null);
        _finger.Wait(1);
        Assert.True(toad.moveBuffImage.Active);
        new SceneObject("Summon").Add<Summon>();
        for (var i = 0; i < 3; i++)
        {
            _run.Step();
            // No buff cell may show its icon in the first steps after the bars have been made
            // anew.
            Assert.DoesNotContain(SceneObject.FindAll<UIInternalBuffIconCell>(), static cell => cell.icon.Enabled);
        }
        // The summoning has replaced the bars, so the ones fetched above are no longer those on
        // the screen.
        bram = BarOf(Heroes[0]);
        toad = BarOf(Toads[0]);

        Heroes[0].runData.iActionPoint = 2;
        // The points were set directly, and this flag makes the HUD read them again.
        KZBattleStatus.isActionPointChange = true;
        _run.Step();
        Assert.Equal((false, true, true), (bram.roundOnce.Active, bram.roundTwice.Active, toad.roundOnce.Active));

        // A dead character's bar stays away in all later turns.
        Toads[2].runData.AddHp(-1000);
        _finger.Wait(2);
        AwaitTurn(Wren);
        // Four heroes and two of the three toads.
        Assert.Equal(6, SceneObject.FindAll<UIInternalBarInfo>().Length);
    }

    [Fact]
    public void Who_has_become_another_one_looks_and_acts_like_that()
    {
        const int Wisp = 202;
        // One place forward and none back. The rows are changed before the characters take them
        // over.
        SDCharacter.GetElement(Wren)!.MoveRange = "1,0";
        SDCharacter.GetElement(Wisp)!.SkillAiStrategy = 1;
        AwaitTurn(Isa);
        // Heroes[2] is Isa. Her own ID stays, which is why AwaitTurn still finds her below.
        Change(Heroes[2], Wren);
        foreach (var toad in Toads) Change(toad, Wisp);
        Assert.True(_player.Do(new(BattleAction.Pass)));
        AwaitTurn(Isa);
        Tap("Switch");
        // With Wren's range she reaches only the place in front of her, which is that of
        // Heroes[1].
        Assert.Equal([Heroes[1]], Heroes.Where(static hero => BarOf(hero).TestStatus(STATUS_MOVE_FRONT | STATUS_MOVE_BACK)));
        Assert.Equal("Wren", SceneObject.Find("Hero/HeadPic/Picture")!.Get<Image>()!.Sprite!.Name);
        // The toads have used a skill by now, so the enemy's choice works with the other
        // character's skills.
        Assert.Contains(Toads, static toad => toad.runData.lastReleaseSkillId is not null);

        static void Change(KZCharacterBase character, int id) =>
            KZBattleAbility.DoAbility(character, character, "Link", $"{id}", "", 0, 0, null, 1);
    }

    [Fact]
    public void The_bars_follow_their_characters_to_another_shape_of_the_window()
    {
        AwaitTurn(Isa);
        _finger.Wait(1);
        // Makes the window square, so that positions calculated for the old width would be wrong.
        Screen.Resize(Screen.Height, Screen.Height);
        _finger.Wait(0.1f);
        var place = KZCameraManager.getInstance.CastWorldToUIPos(Toads[2].Transform.Position);
        Assert.Equal(0, Vector3.Distance(new(place.x, place.y + 1, 0), BarOf(Toads[2]).Transform.Position), 0.01f);
        foreach (var character in (KZCharacterBase[])[Heroes[0], Toads[2]])
        {
            var top = KZCameraManager.getInstance.CastWorldToUIPos(character.FindBindNodeByName("top")!.Position);
            // The bar has to float a little above the node at the character's head, for the front
            // hero and for the last toad alike.
            Assert.InRange(BarOf(character).hpPercent.Transform.Position.y - top.y, 5, 15);
        }
    }

    [Fact]
    public void The_bars_fade_as_fast_as_a_performance_asks()
    {
        AwaitTurn(Isa);
        _run.Step();
        KZSysEventMgr.PushEvent(KZSysEventType.BATTLE_HUD_OP, new() { intParam1 = 0, strParam1 = "2" });
        _finger.Wait(0.5f);
        // The text "2" is the duration of the fade: after 0.5 of 2 seconds, 1 - 0.25 = 0.75 is
        // left.
        Assert.Equal(0.75f, SceneObject.Find("UIBattleHUD/Bars")!.Get<CanvasGroup>()!.Alpha, 0.02f);
    }

    [Fact]
    public void A_tap_that_does_nothing_says_why()
    {
        AwaitTurn(Isa);
        Hit(Toads[0]);
        Assert.Equal("Choose a skill first", TextOf("TapTip/Text"));
        Tap("Skill0");
        // Skill0 reaches only the last toad, so the first is refused and the third is accepted.
        Hit(Toads[0]);
        Assert.Equal("This skill can't be aimed there", TextOf("TapTip/Text"));
        Hit(Toads[2]);
        // No hero is awaiting a command any more, so the tap was taken as the order.
        Assert.False(BattlePlayer.Actor);
    }

    [Fact]
    public void A_skill_that_was_chosen_for_a_fallen_hero_is_not_used_in_the_next_turn()
    {
        AwaitTurn(Isa);
        Tap("Skill1");
        // Kept because the actor changes as soon as the next turn begins.
        var fallen = BattlePlayer.Actor!;
        fallen.runData.ReduceHp(fallen.runData.iMaxHp);
        while (Battle.curRound is not { IsTakingCommand: true } round || round.curPlayer == fallen) _run.Step();
        // The turn has just begun, and the HUD still shows the last one.
        BarOf(Toads[0]).Get<Button>()!.Clicked.Invoke();
        // Still waiting for a command, so the click with the old choice has done nothing.
        Assert.True(Battle.curRound!.IsTakingCommand);
    }

    [Fact]
    public void An_acting_enemy_is_marked_and_the_panel_shows_who_is_next()
    {
        AwaitTurn(Isa);
        Assert.False(SceneObject.Find("EnemyTurn"));
        AwaitEnemy();
        _run.Step();
        // Comparing whole lists also shows that no other toad is marked.
        Assert.Equal([Battle.curRound!.curPlayer], Toads.Where(static toad => BarOf(toad).Transform.Find("EnemyTurn")!.Object.Active));
        Assert.True(SceneObject.Find("Hero/Next"));
    }

    [Fact]
    public void Each_enemy_waits_a_moment_before_it_acts()
    {
        // The second round shows that the wait starts again for each turn and isn't used up by the
        // first.
        for (int turn = 0; turn < 2; turn++)
        {
            AwaitEnemy();
            float begin = Time.Now;
            while (IsEnemyToAct) _run.Step();
            // AwaitEnemy returns in the step in which the enemy's turn is open, so the time until
            // it acts is the wait from the table, give or take a frame.
            Assert.Equal(SDHelper.GetSDConfigValueFloat("EnemeyAiWait"), Time.Now - begin, 0.05f);
        }
    }

    [Fact]
    public void A_held_bar_opens_the_details_and_an_enemy_waits_for_them()
    {
        AwaitTurn(Isa);
        Toads[0].runData.TryAddCharacterAttr(KZCharacterAttrType.Atk, 4);
        Toads[0].runData.TryAddCharacterAttr(KZCharacterAttrType.Spd, -2);
        // Chosen before the bar is held, to show further down that opening the details neither
        // uses nor drops the skill.
        Tap("Skill1");
        Hold(Toads[0]);
        Assert.Equal("Mire Toad", TextOf("Details/Name"));
        var cells = SceneObject.Find("Details/Attributes")!.GetAllBelow<UICharacterAttrCell>();
        var colors = cells.Select(static cell => cell.attrValueText.Color).ToArray();
        Assert.True(colors[1].g > colors[1].r, "A raised attack isn't green");
        Assert.True(colors[6].r > colors[6].g, "A lowered speed isn't red");
        // Holding the toad's bar hasn't counted as a tap with the chosen skill.
        Assert.Equal(Isa, BattlePlayer.Actor!.SDData.ID);
        Tap("Details/Close");
        Hold(Heroes[0]);
        Assert.Equal("Bram", TextOf("Details/Name"));
        // Bram is the first of the heroes and Wren the last, so the arrow goes round the end of
        // the row.
        Tap("Details/Right");
        Assert.Equal("Wren", TextOf("Details/Name"));
        Tap("Details/Close");
        Hit(Toads[0]);
        Assert.False(BattlePlayer.Actor);

        AwaitEnemy();
        Hold(Toads[0]);
        // Far longer than the enemy waits otherwise, and it still hasn't acted.
        _finger.Wait(5);
        Assert.True(IsEnemyToAct);
        Tap("Details/Close");
        _finger.Wait(1);
        Assert.False(IsEnemyToAct);
    }

    [Fact]
    public void Items_are_tapped_or_dragged_onto_those_they_are_for()
    {
        const string Nettles = "UIBattleBag/Sheet/Items/Nettles";
        const string Tea = "UIBattleBag/Sheet/Items/Tea";
        const string Firecracker = "UIBattleBag/Sheet/Items/Firecracker";
        AwaitTurn(Isa);
        Tap("Hero/Bag");
        Assert.True(SceneObject.Find("toudingjiantou_huangse"), "Nothing shows whose turn it is");
        Tap(Nettles);
        Tap("Hero/Bag");
        _finger.Wait(1);
        // Closing the bag must also drop the item that was picked in it.
        Assert.True(Battle.selectLuaItem == null, "The item is still picked");

        Hold(Toads[0]);
        Assert.True(SceneObject.Find("Details/Empty"));
        Tap("Hero/Bag");
        Tap(Nettles);
        Hit(Heroes[0]);
        // The nettles aren't for heroes, so nothing is used up. The tap on the toad then takes
        // one.
        Assert.Equal("2", TextOf(Nettles + "/Count"));
        // Only an item that needs no single target offers this area to tap.
        Assert.False(SceneObject.Find("Bag/Air"));
        Hit(Toads[0]);
        Assert.Equal("1", TextOf(Nettles + "/Count"));
        _finger.Wait(1);
        Assert.EndsWith("Layers: 3", Assert.Single(SceneObject.FindAll<UIInternalBuffDetailCell>()).desc.Text);
        Tap("Details/Close");

        _finger.Drag(Tea, Center(Heroes[0]));
        // Bram has full health, so the tea is refused and the count stays.
        Assert.Equal(("2", "They don't need it now"), (TextOf(Tea + "/Count"), TextOf("TapTip/Text")));
        Heroes[0].runData.AddHp(-50);
        _finger.Drag(Tea, Center(Heroes[0]));
        // 120 - 50 + 30 from the tea = 100.
        Assert.Equal(100, Heroes[0].runData.iCurHp);

        Tap(Firecracker);
        Tap("Bag/Air");
        // Each toad has lost 10 of its 72, though none was aimed at.
        Assert.All(Toads, toad => Assert.Equal(62, toad.runData.iCurHp));

        // It costs no action, and the bag closes with the turn.
        Assert.Equal(Isa, BattlePlayer.Actor!.SDData.ID);
        Assert.True(SceneObject.Find("UIBattleBag"));
        // Ends the turn through the round itself, since the bag is still open over the panel.
        Assert.True(Battle.curRound!.DoPass());
        _finger.Wait(1);
        Assert.False(SceneObject.Find("UIBattleBag"));
    }

    [Fact]
    public void A_lost_battle_goes_on_for_coins_or_ends()
    {
        Lose();
        // Refused until the last performance has been taken back.
        KZBattleStatus.iBackingReelCount = 1;
        Tap("Revive");
        _finger.Wait(1);
        // The tap was accepted by the button, but nobody has come back yet.
        Assert.Empty(Heroes);
        // Revive isn't tapped again: once the count is 0, the revival goes through by itself.
        KZBattleStatus.iBackingReelCount = 0;
        _run.Step();
        // The bars must be fully visible again after the defeat.
        Assert.Equal(1, SceneObject.Find("UIBattleHUD/Bars")!.Get<CanvasGroup>()!.Alpha);
        AwaitTurn(Isa);
        Assert.All(Heroes, hero => Assert.Equal(1, hero.runData.fHpPercent));
        Assert.Equal(4, Heroes.Length);

        Lose();
        Tap("GiveUp");
        _run.Step();
        Assert.False(KZBattleStatus.isInBattle);
        Assert.False(SceneObject.Find("UIBattleHUD"));

        void Lose()
        {
            AwaitTurn(Isa);
            // Heroes is a copy, so the battle may remove the fallen while the loop runs.
            foreach (var hero in Heroes) hero.runData.AddHp(-1000);
            while (Finger.Reach("Revive") is null) _run.Step();
            Assert.StartsWith("0 / ", TextOf("Hero/Heart/Text"));
        }
    }

    [Fact]
    public void A_fight_that_is_called_off_during_a_skill_ends_after_it()
    {
        AwaitTurn(Isa);
        Tap("Skill1");
        Hit(Toads[0]);
        // The button is hidden at this moment, so it is looked up below its parent and shown by
        // hand.
        SceneObject.Find("UIBattleHUD")!.Transform.Find("Frame/Leave")!.Object.SetActive(true);
        Tap("Leave");
        Tap("CallOff");
        // The fight must not be over while the skill is still running.
        Assert.Equal((true, false), (KZBattleStatus.isSkilling, Battle.IsBattleOver));
        while (KZBattleStatus.isSkilling) _run.Step();
        _run.Step();
        Assert.True(Battle.IsBattleOver);
    }

    /// <summary>Nothing that a player does here is an error.</summary>
    public void Dispose()
    {
        // Listening ends only after the run is disposed, so messages from its end count as well.
        // The check comes last, because a failing one would skip the rest.
        _run.Dispose();
        Log.Received -= Listen;
        Assert.Empty(_complaints);
    }

    /// <summary>Has all bars created again at the moment at which a battle does.</summary>
    sealed class Summon : ScriptComponent
    {
        /// <summary>
        /// Pushed from within a frame step and not from the test, then switched off so that it
        /// happens once.
        /// </summary>
        protected override void FrameStep()
        {
            KZSysEventMgr.PushEvent(KZSysEventType.BATTLE_SUMMON);
            Enabled = false;
        }
    }

    void Listen(string text, string trace, LogKind kind)
    {
        // Warnings count as complaints too, not only errors.
        if (kind != LogKind.Log) _complaints.Add(text);
    }

    /// <summary>
    /// Throws if the character has no bar or two of them, so it also guards against bars left
    /// behind. Fetch the bar again after a summoning.
    /// </summary>
    static UIInternalBarInfo BarOf(KZCharacterBase character) =>
        SceneObject.FindAll<UIInternalBarInfo>().Single(bar => bar.Holder == character);

    /// <summary>
    /// False between turns and before the first round, when no one is being asked for a command.
    /// </summary>
    static bool IsEnemyToAct => Battle.curRound is { IsTakingCommand: true } round && !round.curPlayer!.isLeftSide;

    /// <summary>
    /// Works only for a label that is shown, as hidden ones aren't found.
    /// </summary>
    static string TextOf(string label) => SceneObject.Find(label)!.Get<Label>()!.Text;

    static Vector2 Center(KZCharacterBase character)
    {
        var bar = (RectTransform)BarOf(character).Transform;
        // The bar's position is its pivot, which need not be in the middle, so the centre of its
        // rectangle is converted.
        return bar.ToWorldPoint(bar.Rect.Center);
    }

    void Hit(KZCharacterBase character) => _finger.Tap(Center(character));

    /// <summary>
    /// Held for 0.4 seconds, the touch opens the details where a short one gives a command.
    /// </summary>
    void Hold(KZCharacterBase character) => _finger.Tap(Center(character), seconds: 0.4f);

    /// <summary>The others pass.</summary>
    void AwaitTurn(int hero)
    {
        while (_player.AwaitTurn(() => Battle.IsBattleOver)!.SDData.ID != hero) Assert.True(_player.Do(new(BattleAction.Pass)));
    }

    /// <summary>The heroes pass.</summary>
    void AwaitEnemy()
    {
        // Returns at once if an enemy is already to act, so a test that wants the next enemy has
        // to let this one act first.
        while (!IsEnemyToAct)
        {
            if (BattlePlayer.Actor) _player.Do(new(BattleAction.Pass));
            else _run.Step();
        }
    }

    /// <summary>
    /// A control may still be moving or covered, so the finger keeps trying for up to 3 seconds.
    /// </summary>
    void Tap(string control) => Assert.True(_finger.TapWhenReached(control, GiveUpAfter(3)), $"{control} can't be hit");

    static Func<bool> GiveUpAfter(float seconds)
    {
        // The end is fixed when the function is made and is in game time, so it comes nearer only
        // while the run steps.
        var end = Time.Now + seconds;
        return () => Time.Now > end;
    }
}
