using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using KZ;
using Reel;
using Xunit;
using static KZ.GameStateId;

namespace Tests;

/// <summary>The level of the sample game, entered as from the login screen.</summary>
public sealed class LevelStateTests : IClassFixture<SamplePackage>, IDisposable
{
    readonly TestGame _game;
    readonly GameStateMgr _states;

    public LevelStateTests(SamplePackage sample)
    {
        _game = new(options => options with { Package = sample.File, Scene = "" });
        var launcher = new SceneObject("Launcher");
        SceneObject.KeepAcrossScenes(launcher);
        launcher.Add<KZLuaLauncher>();
        launcher.Add<StaticDataManager>();
        _states = launcher.Add<GameStateMgr>();
        _states.SetNextStateWithLoading(Level);
        _game.Step(20);
        SDChapterBattle.GetElement("BT_0001")!.BTReelShow = "0";
    }

    static KZGameBattleMgr Battle => KZGameBattleMgr.getInstance;
    static KZCharacterBase Hero => KZEntityMgr.getInstance.GetHero()!;

    /// <summary>What the player sees of the level: hero, camera and layers.</summary>
    static List<Vector3> Places =>
    [
        Hero.Transform.Position,
        Hero.Transform.Forward,
        DirectorCamera.position,
        DirectorCamera.renderCamera!.Transform.Forward,
        new(DirectorCamera.fieldOfView, 0, 0),
        .. SceneObject.FindAll<KZPallaxLayerAgent>().Select(static layer => layer.Transform.Position),
    ];

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(false, 70)]
    [InlineData(true, 1)]
    public void The_level_goes_on_where_the_battle_broke_in(bool isFallen, int hp)
    {
        KZCtrlAdaptor.getInstance.OnStartMove(Vector3.Right, 1);
        _game.Step(60);
        var before = Places;
        _states.SetNextState(GameStateId.Battle, force: false);
        StepUntil(static () => Battle.curRound is { curRoundState: RoundState.Action }, "The first turn");
        if (isFallen) Hero.runData.ReduceHp(1000);
        _game.Step(60);
        Battle.ForceExitGame();
        StepUntil(() => _states.IsInState(Level), "The way back");
        _game.Step(2);

        Assert.All(Places.Zip(before), static pair => Assert.Equal(0, (pair.First - pair.Second).Length, 0.001f));
        Assert.Equal((hp, KZCharacterState.StateType.E_IDLE, true), (Hero.runData.iCurHp, (KZCharacterState.StateType)Hero.GetCurStateType, Hero.IsActiveTick));
    }

    void StepUntil(Func<bool> condition, string what)
    {
        for (float end = Time.Now + 20; !condition(); _game.Step()) Assert.True(Time.Now < end, $"{what} doesn't happen");
    }
}
