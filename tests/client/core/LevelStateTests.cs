/*
 * Each run of the sample level is started by Begin, which makes a state machine, sends it to the
 * level and steps the game. The tests then leave the run in different ways, or break a table
 * beforehand, and look at what remains in the static managers. Beginning condenses the state of a
 * fresh run into one value, so that two runs can be compared. The managers outlive a machine, so a
 * test has to remove the old machine before it begins the next run.
 */
using System;
using System.Linq;
using Engine;
using KZ;
using Xunit;
using static KZ.GameStateId;

namespace Tests;

/// <summary>How the runs of the sample game's level begin and end.</summary>
public sealed class LevelStateTests(SamplePackage sample) : ArenaGame(sample)
{
    static KZCharacterHero? Hero => KZEntityMgr.getInstance.GetHero();

    /// <summary>What a new run begins with.</summary>
    static object Beginning
    {
        // The party is flattened to a string because a list in the tuple would be compared by
        // reference. The tuple is boxed and compared by value. Reading it needs a living hero.
        get
        {
            var party = KZDataModelMgr.getInstance.CharacterModel.matesList;
            return (
                Hero!.Transform.Position, Hero.curFloor, Hero.iMoveSpeed, AppHelper.gameWorldHour, KZLocalData.bagCurrency.lCoin,
                KZGameBattleMgr.getInstance.DetailAnalysisData.Count,
                string.Join(' ', party.Select(static member => $"{member.iCharacterID}:{member.runtimeData.iCurHp}")));
        }
    }

    /// <summary>
    /// Each way out of a run, also in the middle of a load and of a battle, and when the state machine itself is destroyed.
    /// </summary>
    [Theory]
    [InlineData(Level, false)]
    [InlineData(Level, true)]
    [InlineData(GameStateId.Battle, false)]
    [InlineData(GameStateId.Battle, true)]
    [InlineData(Loading, false)]
    [InlineData(Loading, true)]
    public void A_run_leaves_nothing_to_the_next(GameStateId where, bool isDestroyed)
    {
        var machine = Begin(20);
        object beginning = Beginning;
        // A second load is cut off after 5 frames. The hero must still be there then, since the
        // next lines use it.
        if (where == Loading)
        {
            machine.SetNextStateWithLoading(Level);
            Game.Step(5);
        }
        // From here on the values that Beginning reads are disturbed: coins, hit points, the count
        // of analysis data, and the position through 30 frames of walking. Without this the last
        // comparison would prove little.
        KZLocalData.bagCurrency.AddCoin(50);
        Hero!.runData.ReduceHp(10);
        KZGameBattleMgr.getInstance.DetailAnalysisData.Add(new());
        KZCtrlAdaptor.getInstance.OnStartMove(Vector3.Right, 1);
        Game.Step(30);
        if (where == GameStateId.Battle)
        {
            machine.SetNextState(GameStateId.Battle, force: false);
            Game.Step(60);
        }
        if (isDestroyed) SceneObject.Destroy(machine.Object);
        else machine.SetNextState(Login, force: false);
        Game.Step(3);
        Assert.Null(Hero);
        Assert.Null(KZCtrlAdaptor.getInstance.heroAgent);
        Assert.Null(KZLevelController.getInstance.pSceneLevelData);
        Assert.Equal((false, false, 1f), (KZBattleStatus.IsInLevel, KZBattleStatus.isInBattle, Time.Scale));

        // In the destroyed cases the machine is already gone and converts to false, so null is
        // passed on. Otherwise the old machine has to go, because it is kept across scenes and
        // would run beside the new one.
        SceneObject.DestroyNow(machine ? machine.Object : null);
        Begin(20);
        Assert.Equal(beginning, Beginning);
        Assert.Empty(Game.Errors);
    }

    [Fact]
    public void A_trader_has_sold_nothing_when_the_next_run_begins()
    {
        // The first pass marks the cargo as sold, and the second fails at the first assertion if a
        // mark has survived.
        for (int run = 0; run < 2; run++)
        {
            var machine = Begin(20);
            KZLevelEventManager.getInstance.CreateEvent(new(KZNextEvent.Type.Trade, "Isas_Boat", null), null);
            Game.Step();
            foreach (var cargo in SceneObject.FindFirst<UITrade>()!.cargoList.datas!.Cast<KZCargoInfo>())
            {
                Assert.False(cargo.bSold);
                cargo.bSold = true;
            }
            SceneObject.DestroyNow(machine.Object);
            Game.Step();
        }
    }

    [Theory]
    [InlineData("SDStage has no row Nowhere")]
    [InlineData("SDSceneLevel has no row Nowhere")]
    [InlineData("Nowhere")]
    [InlineData("SDStage Lake: PresetNode is 'some' and no list of whole numbers")]
    [InlineData("The party has no main hero: see SDMate")]
    public void A_level_that_cannot_start_leads_back_to_the_login_screen(string error)
    {
        // The expected message also selects which table entry is broken. This comes before Begin,
        // as the tables are read during the load.
        switch (error)
        {
            case "SDStage has no row Nowhere": SDConfig.GetElement("LoadStage")!.ConfigValue = "Nowhere"; break;
            case "SDSceneLevel has no row Nowhere": SDStage.GetElement("Lake")!.InitLevel = "Nowhere"; break;
            case "Nowhere": SDSceneLevel.GetElement("LakeRoad")!.LevelName = "Nowhere"; break;
            case "The party has no main hero: see SDMate":
                foreach (var mate in SDMate.GetIntEleMap()!.Values.Cast<SDMate>()) mate.CharacterID = 0;
                break;
            default: SDStage.GetElement("Lake")!.PresetNode = "some"; break;
        }
        var machine = Begin(20);
        Assert.True(machine.IsInState(Login));
        // Assert.Single also demands that one failure is reported once, with no errors following
        // from it.
        Assert.Contains(error, Assert.Single(Game.Errors));
    }

    GameStateMgr Begin(int frames)
    {
        var machine = new SceneObject("Machine");
        // The machine has to be kept before the load is requested, or the change of scene would
        // take it away.
        SceneObject.KeepAcrossScenes(machine);
        var states = machine.Add<GameStateMgr>();
        states.SetNextStateWithLoading(Level);
        Game.Step(frames);
        return states;
    }
}
