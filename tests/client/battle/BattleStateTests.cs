using System.Linq;
using Engine;
using KZ;
using Player;
using Xunit;

namespace Tests;

/// <summary>Battles in a level. A stand-in plays the level's state.</summary>
public sealed class BattleStateTests : ArenaGame
{
    sealed class Level(SceneObject root) : GameState(GameStateId.Level)
    {
        public override string defaultLevelName => "";

        public override void OnWillEnterState() { }

        public override void OnSwitchStatus(bool on)
        {
            if (on) KZEntityMgr.getInstance.OnSwitchSceneRoot(root);
        }
    }

    readonly GameStateMgr _states;
    readonly KZCharacterBase _hero;

    public BattleStateTests(SamplePackage sample) : base(sample)
    {
        _states = new SceneObject().Add<GameStateMgr>();
        var root = new SceneObject();
        KZEntityMgr.getInstance.OnChangeEntityRoot(root);
        _states.Register(new Level(root));
        _states.SetDefaultState(GameStateId.Level, immediate: true);
        KZEntityFactory.getInstance.m_vHeroSpawnPoint = new(3, 0.5f, 0);
        _hero = KZEntityFactory.getInstance.CreateMainHeroByConf()!;
        SDChapterBattle.GetElement("BT_0001")!.BTReelShow = "0";
        Game.Step(3);
    }

    [Fact]
    public void The_party_fights_in_the_level_and_the_hero_comes_back_to_it()
    {
        int layer = _hero.Object.Layer;
        var idle = _hero.GetState(KZCharacterState.StateType.E_IDLE)!;
        for (int battle = 1; battle <= 2; battle++)
        {
            _states.SetNextState(GameStateId.Battle, force: false);
            StepUntil(() => Battle.curRound is { curRoundState: RoundState.Action }, "The first turn");
            Assert.Equal(KZDataModelMgr.getInstance.CharacterModel.matesList.Count, Battle.SelfRoundPlayers.Count);
            Assert.Contains(_hero, Battle.SelfRoundPlayers.Values);
            Assert.All(Battle.SelfRoundPlayers.Values, hero => Assert.NotEmpty(hero.runData.skillDataList));
            Assert.Equal((1, 1, 0.5f), (KZBattleStatus.curRound, idle.StateAnimWay, Battle.BattleArenaRoot!.Transform.Position.y));

            Battle.ForceExitGame();
            StepUntil(() => _states.IsInState(GameStateId.Level), "The way back");
            Game.Step();
            Assert.Equal((false, layer, 0), (KZBattleStatus.isInBattle, _hero.Object.Layer, idle.StateAnimWay));
            Assert.Empty(Battle.SelfRoundPlayers);
        }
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
        _states.SetNextState(GameStateId.Level, force: false);
        StepUntil(() => _states.IsInState(GameStateId.Level), "The way back");
        Game.Step();
        Assert.Equal((false, 0, false), (KZBattleStatus.isInBattle, KZBattleStatus.iBackingReelCount, KZBattleStatus.isOpenedCharacterInfo));

        _states.SetNextState(GameStateId.Battle, force: false);
        float end = Time.Now + 600;
        Assert.True(new BattlePlayer(Game).Fight(() => Time.Now > end));
        Assert.Empty(Game.Errors);
    }

    [Fact]
    public void A_battle_that_cannot_start_leads_back_to_the_level()
    {
        SDChapterBattle.GetElement("BT_0001")!.MonsterID = "None";
        _states.SetNextState(GameStateId.Battle, force: false);
        Game.Step(3);
        Assert.True(_states.IsInState(GameStateId.Level));
        Assert.False(KZBattleStatus.isInBattle);
        Assert.Contains("has no pack None", Assert.Single(Game.Errors));
    }
}
