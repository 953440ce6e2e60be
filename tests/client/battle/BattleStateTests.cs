/*
 * Moves between the walk through a level and a battle by asking GameStateMgr for the next state.
 * The constructor starts the state machine and loads the level, and each test begins from there.
 * State changes take frames, so a test steps the game until a state or moment is reached before it
 * acts or compares. Some tests change table rows or run data in memory first, which must happen
 * before the battle is asked for.
 */
using System.Collections.Generic;
using System.Linq;
using Engine;
using KZ;
using Player;
using Reel;
using Xunit;
using static KZ.KZCharacterState.StateType;

namespace Tests;

/// <summary>Battles in the level of the sample game.</summary>
public sealed class BattleStateTests : ArenaGame
{
    readonly GameStateMgr _states;

    public BattleStateTests(SamplePackage sample) : base(sample)
    {
        var machine = new SceneObject("Machine");
        // Loading the level changes the scene, and the state machine must outlive that.
        SceneObject.KeepAcrossScenes(machine);
        _states = machine.Add<GameStateMgr>();
        // Without events nothing stops the hero's walk.
        SDLevelEventIndex.GetElement("LakeRoad")!.EndEventID = 0;
        _states.SetNextStateWithLoading(GameStateId.Level);
        Game.Step(20);
        SDChapterBattle.GetElement("BT_0001")!.BTReelShow = "0";
    }

    static KZCharacterHero Hero => KZEntityMgr.getInstance.GetHero()!;

    /// <summary>What the player sees of the level.</summary>
    static Vector3[] View =>
    [
        Hero.Transform.Position,
        Hero.Transform.Forward,
        DirectorCamera.position,
        DirectorCamera.renderCamera!.Transform.Forward,
        new(DirectorCamera.fieldOfView, 0, 0),
        .. SceneObject.FindAll<KZPallaxLayerAgent>().Select(static layer => layer.Transform.Position),
    ];

    /// <summary>A battle breaks into a walk. The expected HP are those with which Wren walks on.</summary>
    [Theory]
    [InlineData("won", 70)]
    [InlineData("won without Wren", 1)]
    [InlineData("won after a revival", 70)]
    public void The_level_goes_on_where_the_battle_broke_in(string way, int hp)
    {
        var party = KZDataModelMgr.getInstance.CharacterModel.matesList;
        // A bonus gained during the walk. It is added once, and both battles must leave the total
        // as it is.
        Hero.runData.AddOneAttr(KZCharacterAttrType.Atk, 5, isVirginal: false);
        float attack = Hero.runData.GetAttrTotalValue(KZCharacterAttrType.Atk);
        // The second battle shows whether the first one left anything behind, such as a lost bonus
        // or a hero still registered.
        for (int battle = 1; battle <= 2; battle++)
        {
            // The hero is walking when the battle breaks in, so the place to return to isn't the
            // one where the level began.
            KZCtrlAdaptor.getInstance.OnStartMove(Vector3.Right, 1);
            Game.Step(60);
            var before = View;
            _states.SetNextState(GameStateId.Battle, force: false);
            StepUntil(static () => Battle.curRound is { curRoundState: RoundState.Action }, "The first turn");
            // The heroes in battle must carry the run data of the party, in the party's order.
            Assert.Equal(party.Select(static member => member.runtimeData),
                Battle.SelfRoundPlayers.Values.Select(static hero => hero.runData));
            Assert.All(party, static member => Assert.NotEmpty(member.runtimeData.skillDataList));
            Assert.Equal(attack, Hero.runData.GetAttrTotalValue(KZCharacterAttrType.Atk));

            // More than her HP, so Wren falls. The level gives her back with 1 HP, not 0, and the
            // second battle starts from that.
            if (way == "won without Wren") Hero.runData.ReduceHp(1000);
            if (way == "won after a revival")
            {
                // The revival can be chosen only once the defeat is reached, and the battle must
                // then get back to a turn.
                AwaitMoment(BattleMoment.Defeat);
                Assert.True(new Finger(Game).TapWhenReached("Revive", static () => false));
                StepUntil(static () => Battle.curRound is { curRoundState: RoundState.Action }, "The revival");
            }
            Game.Step(60);
            Battle.ForceExitGame();
            StepUntil(() => _states.IsInState(GameStateId.Level), "The way back");
            Game.Step(2);
            // Each part of the view is a vector, even the field of view, so one tolerance serves
            // for them all.
            Assert.All(View.Zip(before), static pair => Assert.Equal(0, (pair.First - pair.Second).Length, 0.001f));
            // Wren must be idle although she was walking when the battle began.
            Assert.Equal((hp, (int)E_IDLE, true), (Hero.runData.iCurHp, Hero.GetCurStateType, Hero.IsActiveTick));
            Assert.Equal((false, 0), (KZBattleStatus.isInBattle, Battle.SelfRoundPlayers.Count));
        }
        Assert.Empty(Game.Errors);
    }

    [Fact]
    public void Who_had_fallen_before_a_battle_can_be_revived_in_it_twice_and_fall_again()
    {
        var mate = KZDataModelMgr.getInstance.CharacterModel.matesList.Find(static member => !member.isMainHero)!;
        // Done before the battle starts, so the mate enters it fallen and only a revival brings
        // him onto a slot.
        mate.runtimeData.SetAttrToFixedValue(KZCharacterAttrType.HP, 0);
        _states.SetNextState(GameStateId.Battle, force: false);
        for (int loss = 0; loss < 2; loss++)
        {
            AwaitMoment(BattleMoment.Defeat);
            Assert.True(new Finger(Game).TapWhenReached("Revive", static () => false));
            // The blow waits until a hero takes commands, when the revival is over. The mate's
            // fall then leaves one hero, and the loop waits for the next defeat.
            StepUntil(static () => Battle.curRound is { IsTakingCommand: true }, "The revival");
            mate.runtimeData.ReduceHp(1000);
            StepUntil(static () => Battle.SelfRoundPlayers.Count == 1, "The fall");
        }
        Battle.ForceExitGame();
        StepUntil(() => _states.IsInState(GameStateId.Level), "The way back");
        Assert.Empty(Game.Errors);
    }

    /// <summary>The level takes the player back at a bad moment, and the next battle runs to its end.</summary>
    [Theory]
    [InlineData(BattleMoment.CameraTurn)]
    [InlineData(BattleMoment.Skill)]
    [InlineData(BattleMoment.TakeBack)]
    [InlineData(BattleMoment.ChangeOfPlaces)]
    [InlineData(BattleMoment.Bag)]
    [InlineData(BattleMoment.Details)]
    [InlineData(BattleMoment.Defeat)]
    public void A_level_can_leave_its_battle_at_any_moment(BattleMoment moment)
    {
        _states.SetNextState(GameStateId.Battle, force: false);
        AwaitMoment(moment);
        // The level is asked for directly, without ForceExitGame, so leaving the state has to end
        // the battle and reset its status by itself.
        _states.SetNextState(GameStateId.Level, force: false);
        StepUntil(() => _states.IsInState(GameStateId.Level), "The way back");
        Game.Step();
        Assert.Equal((false, 0, false),
            (KZBattleStatus.isInBattle, KZBattleStatus.iBackingReelCount, KZBattleStatus.isOpenedCharacterInfo));

        // A second battle finds leftovers that the status doesn't show. It gets 600 seconds of
        // game time, after which the player gives up and the assertion fails.
        _states.SetNextState(GameStateId.Battle, force: false);
        float end = Time.Now + 600;
        Assert.True(new BattlePlayer(Game).Fight(() => Time.Now > end));
        Assert.Empty(Game.Errors);
    }

    [Fact]
    public void A_battle_that_cannot_start_leads_back_to_the_level()
    {
        // No monster pack has this name. The battle must log that as its only error and hand back
        // to the level within three frames.
        SDChapterBattle.GetElement("BT_0001")!.MonsterID = "None";
        _states.SetNextState(GameStateId.Battle, force: false);
        Game.Step(3);
        Assert.True(_states.IsInState(GameStateId.Level));
        Assert.False(KZBattleStatus.isInBattle);
        Assert.Contains("has no pack None", Assert.Single(Game.Errors));
    }
}
