/*
 * Runs chains of level events frame by frame and checks which steps appear, when the hero is
 * released and what is logged. Place puts an element with a made-up event row on a free point, and
 * firing it starts a chain whose steps become children of the canvas. Tick then drives the event
 * managers and the engine together. The tests read progress from the canvas, the hold flag and the
 * coins, all of which belong to state shared by every chain in a test.
 */
using System;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;
using Reel;
using Xunit;

namespace Tests;

/// <summary>Chains of events on a small floor. The hero stands there, and the gate can be moved.</summary>
public sealed class LevelEventTests : CharacterGame
{
    /// <summary>
    /// A chain that hangs fails after this many frames with the names of its steps, instead of
    /// looping forever.
    /// </summary>
    const float ChainFrames = 60;

    readonly Canvas _canvas = new SceneObject("Canvas").Add<Canvas>();
    readonly SceneObject _gate = new("Gate");
    readonly KZCharacterHero _hero;

    public LevelEventTests(CharacterPackage package) : base(package)
    {
        ElementTests.AddFloors();
        KZEntityFactory.DestroyInstance();
        _hero = (KZCharacterHero)Factory.CreateMainHeroByConf()!;
        UIManager.getInstance.SwitchCanvas(_canvas);
        // The gate is registered under a name, by which an event can find it and move it.
        new SceneObject("Movables").Add<KZMovableAgent>().movableNodeArray = [new() { name = "Gate", gameObject = _gate }];
    }

    static KZLevelEventManager Events => KZLevelEventManager.getInstance;
    static bool IsHeld => KZCtrlAdaptor.getInstance.bLevelEventPlaying;
    static long Coins => KZLocalData.bagCurrency.lCoin;

    /// <summary>The ids of the current steps of all running chains.</summary>
    string Steps => string.Join(' ', EngineUtils.GetAllChildren(_canvas.Object).Select(static step => step.Name));

    // Type and id of the first step, and the ids of all steps that are there when the last one is done.
    [Theory]
    [InlineData("Trigger", "End", "End")]
    [InlineData("Trigger", "Fork", "Fork Go End Go End End")]
    [InlineData("Trigger", "Unsure", "Unsure End")]
    [InlineData("Trigger", "Glow", "Glow End")]
    [InlineData("Trigger", "Lift", "Lift End")]
    [InlineData("Trigger", "Flash", "Flash End")]
    [InlineData("Trigger", "Map", "Map")]
    [InlineData("Reel", "Show", "Show End")]
    [InlineData("DragButton", "Never", "Never")]
    [InlineData("Trigger", "Unlit", "Unlit End", "SDInterEventIndex has no row Lost")]
    [InlineData("Trigger", "Odd", "Odd", "unknown type 9")]
    [InlineData("Trigger", "Vague", "Vague End", "Transmit '3,x,1'")]
    [InlineData("Trigger", "Stuck", "Stuck End", "[DoBackDown] movable-gameobject is null")]
    [InlineData("Trigger", "Focus", "Focus End",
        "[DoDepthOfField] error parameter length: SDLevelTrigger Focus, AbilityPara '1,2,3' needs 4 numbers")]
    [InlineData("Reel", "Alone", "Alone End", "the level has no actor boss")]
    [InlineData("Reel", "NoShow", "NoShow", "There is no cutscene")]
    [InlineData("Dialogue", "Talk", "Talk", "SDUIList 10002 gives no UIDialogue")]
    [InlineData("Choice", "One", "One", "the pack has 1 rows")]
    [InlineData("DragButton", "Lost", "Lost", "the pack has no rows")]
    [InlineData("Trigger", "Lost", "Lost", "KZLevelTrigger Lost: SDLevelTrigger has no such row")]
    [InlineData("Battle", "Lost", "Lost", "SDLevelBattle has no such row")]
    [InlineData("Trade", "Lost", "Lost", "SDLevelTrade has no such row")]
    [InlineData("Altar", "Lost", "Lost", "SDAltar has no such row")]
    public void A_chain_holds_the_hero_until_its_last_step_is_done(string type, string id, string steps, params string[] errors)
    {
        // The element has an effect of its own before the chain, which must not show up among the
        // steps.
        var element = Place(type, id, preEffect: "Glow");
        // The second run shows that an element can be fired again and that the first run left
        // nothing behind.
        for (int run = 0; run < 2; run++)
        {
            element.FireEvent();
            // The hero is held from the moment of firing, before any tick.
            Assert.True(IsHeld);
            string seen = "";
            for (int frame = 0; IsHeld; frame++)
            {
                Assert.True(frame < ChainFrames, $"Still there: {Steps}");
                // The steps are read before the tick that may release the hero. The last value is
                // therefore what stood on the canvas just before the chain closed, including steps
                // that were already done.
                seen = Steps;
                Tick();
            }
            Assert.Equal((steps, ""), (seen, Steps));
            AssertErrors(errors);
        }
        // An End step pays one coin. Fork has three of them, so its two runs make six coins.
        Assert.Equal(2 * steps.Split(' ').Count(static step => step == "End"), Coins);
    }

    /// <summary>At a sign-out, the scene is unloaded a frame before the level ends.</summary>
    [Fact]
    public void A_chain_ends_when_its_steps_go_with_their_scene()
    {
        Place("Trigger", "Lift").FireEvent();
        for (int i = 0; i < ChainFrames && Steps != "Lift End"; i++) Tick();
        Assert.Equal("Lift End", Steps);
        // The canvas takes the running steps with it. The chain has to notice that they are gone
        // and release the hero, without an error.
        SceneObject.DestroyNow(_canvas.Object);
        Tick(2);
        AssertErrors();
        Assert.False(IsHeld);
    }

    /// <summary>This happens in a second journey after a sign-out.</summary>
    [Fact]
    public void A_cutscene_can_be_played_again_after_its_bundle_was_unloaded()
    {
        var element = Place("Reel", "Show");
        for (int run = 0; run < 2; run++)
        {
            element.FireEvent();
            Tick(20);
            AssertErrors();
            Assert.False(IsHeld);
            Assert.Null(SceneObject.FindFirst<Cutscene>());
            // Clearing after the cutscene has gone forces the second run to load its bundle anew.
            KZAssetManager.getInstance.Clear();
        }
    }

    [Fact]
    public void The_hero_is_free_when_the_last_chain_has_ended()
    {
        Place("Trigger", "Lift", point: 0).FireEvent();
        var second = Place("Trigger", "Go", point: 1);
        second.FireEvent();
        // Six frames are enough for the short chain but not for the lift, so the hero must still
        // be held by the first chain.
        Tick(6);
        Assert.Equal(("Lift", true), (Steps, IsHeld));
        second.FireEvent();
        Tick();
        Assert.Equal("Lift Go", Steps);
        // By now both chains are over, and the gate has reached its height of 2.
        Tick(20);
        Assert.Equal(("", false, 2f), (Steps, IsHeld, _gate.Transform.Position.y));
    }

    [Fact]
    public void Triggers_in_a_circle_end_with_an_error()
    {
        Place("Trigger", "Circle").FireEvent();
        // The circle may go on for 999 frames. The limit on triggers without a view then ends the
        // chain and frees the hero, so that bad data can't hold him forever.
        Tick(999);
        Assert.True(IsHeld);
        Tick(3);
        Assert.Equal(("", false), (Steps, IsHeld));
        AssertErrors("Circle is the 1000th without a view");
    }

    /// <summary>The hero begins on floor 3. Floors 1 and 3 have a point with the transmit flag 7.</summary>
    [Theory]
    [InlineData("Down", 1, 3)]
    [InlineData("Down Third", 3, 1)]
    [InlineData("Down Home", 3, 0)]
    [InlineData("Down Home Home", 3, 0, "[DoTransmit] cannot find target ElementPoint")]
    [InlineData("Down Up", 1, 3, "[DoTransmit] cannot find target ElementPoint")]
    public void The_hero_is_sent_to_another_floor(string triggers, int floor, int lastFloor, params string[] errors)
    {
        // The points with index 3 on these two floors become the only marked targets.
        foreach (int target in new[] { 1, 3 }) KZElementPointManager.instance!.GetElementNoOccupied(target, 3)!.iTransmitFlag = 7;
        // The hero starts at x 0 and the marked points are at x 2, so the final position shows
        // that he was really sent.
        _hero.MoveTo(0, 3, 5);
        // Home goes back to the last floor and resets it to 0. Down Home thus ends on floor 3 with
        // last floor 0, and a second Home has no target, logs an error and leaves him where he is.
        Run(triggers.Split(' '));
        AssertErrors(errors);
        Assert.Equal((floor, lastFloor), (_hero.curFloor, _hero.lastFloor));
        Assert.Equal(new Vector3(2, floor, 5), _hero.Transform.Position);
    }

    [Theory]
    [InlineData("Stop|Replace|Rise|Unknown")]
    [InlineData("Replace|Stop|Rise|Unknown")]
    public void An_event_can_end_its_element_and_bring_others(string triggers)
    {
        // The bar separates several triggers of one event. Stop stands before or after Replace,
        // and both orders must give the same outcome, so ending the element doesn't cancel the
        // triggers behind it.
        var element = Place("Trigger", triggers);
        element.FireEvent();
        Tick(5);
        AssertErrors("[DoEventNew] can not find target SDLevelEvent");
        // Sorting makes the comparison independent of the order in which the scene returns its
        // elements.
        string[] places = [.. SceneObject.FindAll<KZElement>().Select(static other => other.Name).Order()];
        Assert.Equal(["1 (3|3)", "2 (1|1)"], places);
        // The point of the ended element isn't offered as free again.
        Assert.Null(KZElementPointManager.instance!.GetElementNoOccupied(1, 0));
        // Firing an element that has ended starts no chain, so the hero stays free.
        element.FireEvent();
        Assert.False(IsHeld);
    }

    [Fact]
    public void A_won_battle_goes_on_and_gives_its_drops_if_it_has_a_result()
    {
        Place("Battle", "Brawl").FireEvent();
        Tick();
        Assert.Equal("Brawl", KZGameBattleMgr.getInstance.pChapterBattleTrig!.ID);
        Fight(true);
        Tick();
        Assert.Equal(("Brawl End", 0), (Steps, KZLocalData.bagItem.GetBagItemsByType(KZItem.Type.Prop).Count));
        // The first chain must be over before the second battle, or its End step would still be in
        // the string.
        Tick(2);

        // Point 0 was used by the first battle, so this one needs another.
        Place("Battle", "Feast", point: 1).FireEvent();
        Tick();
        Fight(true);
        Tick(2);
        AssertErrors("Feast: there is no result view");
        Assert.Equal(("Feast End", 2), (Steps, KZLocalData.bagItem.GetBagItemById(5)!.iCount));
    }

    [Fact]
    public void A_lost_battle_ends_the_run_and_one_without_a_result_only_its_chain()
    {
        Place("Battle", "Brawl").FireEvent();
        Tick();
        // Without a result the chain is dropped with an error, and the hero can walk on.
        Fight(null);
        Tick(2);
        AssertErrors("Brawl: the battle has no result");
        Assert.False(IsHeld);

        // These coins exist only to be lost: a defeat clears them, and the hero stays held at the
        // battle step.
        KZLocalData.bagCurrency.AddCoin(5);
        Place("Battle", "Brawl", point: 1).FireEvent();
        Tick();
        Fight(false);
        Assert.Equal(("Brawl", true, 0), (Steps, IsHeld, Coins));
    }

    /// <summary>The level is switched off during a battle.</summary>
    void Fight(bool? isWin)
    {
        _canvas.Object.SetActive(false);
        // Only the engine is stepped here, as the level's events don't tick during a battle.
        Game.Step(3);
        // The result is told while the canvas is still off, so the battle step finds it when it
        // comes back. Null tells nothing.
        if (isWin is { } known) KZLevelController.getInstance.FinishBattle(known);
        _canvas.Object.SetActive(true);
    }

    void Run(string[] triggers)
    {
        // Two frames let one trigger finish before the next, which depends on the floor that the
        // hero has reached.
        foreach (string trigger in triggers)
        {
            Events.CreateEvent(new(KZNextEvent.Type.Trigger, trigger, null), null);
            Tick(2);
        }
    }

    void Tick(int frames = 1)
    {
        for (int i = 0; i < frames; i++)
        {
            // The managers tick before the engine's frame, so objects they create or destroy are
            // handled in the same step.
            KZInterEventMgr.getInstance.TickEvents(TestGame.Frame);
            Events.Tick(TestGame.Frame);
            Game.Step();
        }
    }

    static KZElement Place(string type, string id, int point = 0, string preEffect = "0")
    {
        int nextType = (int)Enum.Parse<KZNextEvent.Type>(type);
        var row = new SDLevelEvent { ID = 5, NextType = nextType, NextID = id, PreEffect = preEffect, PrefabPath = "Bare.prefab" };
        // The point has to be free, since an occupied one comes back as null. Tests that place two
        // elements must therefore use different points.
        KZElementGenerator.getInstance.CreateElementAtPoint(row, KZElementPointManager.instance!.GetElementNoOccupied(1, point)!);
        // The new element is found by its point index alone, without the floor. Single throws if
        // another element has the same index.
        return SceneObject.FindAll<KZElement>().Single(element => element.elementPoint!.iPointIndex == point);
    }
}
