/*
 * Gives each test a game of its own in the Arena scene: xUnit makes a new instance for each test,
 * whose constructor starts the game and whose Dispose ends it. Tests build heroes with Attach and
 * begin with StartBattle. AwaitMoment then brings about a chosen BattleMoment through
 * BattlePlayer, Finger or direct damage, and steps the game until IsAt recognises it.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using KZ;
using Player;
using Xunit;

namespace Tests;

/// <summary>Base of the tests that start battles of the sample game as its scripts do, without a window.</summary>
public abstract class ArenaGame : IClassFixture<SamplePackage>, IDisposable
{
    protected const int Wren = 101, Bram = 102, Isa = 103, OldMoss = 105, Toad = 201, Snapper = 204;

    protected ArenaGame(SamplePackage sample)
    {
        Game = new(options => options with { Package = sample.File, Scene = "" });
        var launcher = new SceneObject("Launcher");
        // Has to come before EnterArena, which replaces the scene and would otherwise take the
        // launcher with it.
        SceneObject.KeepAcrossScenes(launcher);
        launcher.Add<KZLuaLauncher>();
        launcher.Add<StaticDataManager>();
        EnterArena();
    }

    protected TestGame Game { get; }

    protected static KZGameBattleMgr Battle => KZGameBattleMgr.getInstance;

    /// <summary>Replaces the scene.</summary>
    protected void EnterArena()
    {
        ResourcesLoad.LoadScene("Arena");
        Game.Step(2);
        KZGameBattleBooter.InitCamera();
    }

    /// <summary>Makes a hero as the scripts do.</summary>
    internal static SceneObject Attach(int id, int slot, float? hp = null, bool isMain = false)
    {
        var row = SDCharacter.GetElement(id)!;
        var body = new SceneObject(row.Name);
        ResourcesLoad.LoadInstantiate(SDCharacterModel.GetElement(row.ModleID)!.PrefabPath)!.Transform.SetParent(body.Transform);
        // The values go by position: the hero's hp comes first, then the maximum. Without hp the
        // maximum stands in both places, so the hero starts unhurt.
        float[] values = [hp ?? row.MaxHP, row.MaxHP, row.Atk, row.Hit, row.HitRes, row.Crit, row.CritRes, row.Spd, row.MaxActionPoint, 0];
        KZGameBattleBooter.AttachHero(body, id, Utils.GenerateNextID(), row.Name, slot, values, isMain);
        return body;
    }

    /// <summary>Without an opening, so that the first round begins at once.</summary>
    protected static void StartBattle(string id = "BT_0001", Action? finished = null, bool hasShows = false)
    {
        // The row has to be changed before the booter is called. An id without a row is passed on
        // as it is.
        if (!hasShows && SDChapterBattle.GetElement(id) is { } row) row.BTReelShow = "0";
        KZGameBattleBooter.StartBattle(id, SceneObject.Find("Focus"), finished, null, null);
    }

    /// <summary>The ids of a side's characters with their slots from the front, like "102@0 101@1".</summary>
    protected static string Side(IDictionary<int, KZCharacterBase> side) =>
        string.Join(' ', side.Values.Select(player => $"{player.SDData.ID}@{(int)player.runData.battleStandPos}"));

    /// <summary>Plays until the battle has come to a moment at which leaving it is delicate.</summary>
    protected void AwaitMoment(BattleMoment moment)
    {
        var player = new BattlePlayer(Game);
        // Waiting for a turn could play past the opening or a camera turn, so these two are
        // watched for from the first frame and have no case below.
        if (moment is not (BattleMoment.Opening or BattleMoment.CameraTurn)) player.AwaitTurn(static () => false);
        switch (moment)
        {
            case BattleMoment.Skill or BattleMoment.TakeBack:
                Assert.True(player.Do(BattlePlayer.SensibleChoice(BattlePlayer.Actor!)));
                break;
            case BattleMoment.ChangeOfPlaces:
                // Needs a second hero on the side; with the actor alone, First throws.
                var friend = Battle.SelfRoundPlayers.Values.First(static hero => hero != BattlePlayer.Actor);
                Assert.True(player.Do(new(BattleAction.Switch, "", friend)));
                break;
            case BattleMoment.Bag: Assert.True(new Finger(Game).TapWhenReached("Hero/Bag", static () => false)); break;
            case BattleMoment.Details: Assert.True(new Finger(Game).TapWhenReached("Hero/HeadPic", static () => false)); break;
            case BattleMoment.Defeat: KillAll(Battle.SelfRoundPlayers); break;
            case BattleMoment.Drops: KillAll(Battle.EnemyRoundPlayers); break;
        }
        StepUntil(() => IsAt(moment), $"{moment}");

        static void KillAll(IDictionary<int, KZCharacterBase> side)
        {
            // Loops over a copy, so a death may change the side's dictionary meanwhile.
            foreach (var one in side.Values.ToArray()) one.runData.ReduceHp(1000);
        }
    }

    /// <summary>
    /// Skill and TakeBack begin with the same action and differ only in what is awaited here. Drops
    /// has no arm of its own and falls to the last one, as would a new moment that isn't listed.
    /// </summary>
    static bool IsAt(BattleMoment moment) => moment switch
    {
        BattleMoment.Opening => KZBattleStatus.isEnteringBattle,
        BattleMoment.CameraTurn => Battle.battleShowExpress.IsCameraTurnning,
        BattleMoment.Skill => KZBattleStatus.isSkilling,
        BattleMoment.TakeBack => KZBattleStatus.iBackingReelCount > 0,
        BattleMoment.ChangeOfPlaces => Battle.curRound!.nRoundState > 0,
        BattleMoment.Bag => SceneObject.Find("UIBattleBag"),
        BattleMoment.Details => KZBattleStatus.isOpenedCharacterInfo,
        BattleMoment.Defeat => SceneObject.Find("GiveUp"),
        _ => SceneObject.Find("Take"),
    };

    protected void StepUntil(Func<bool> condition, string what, float seconds = 20)
    {
        // The condition is checked before each frame, so one that already holds plays none. The
        // time limit is checked only while it doesn't hold.
        for (float end = Time.Now + seconds; !condition(); Game.Step()) Assert.True(Time.Now < end, $"{what} doesn't happen");
    }

    public void Dispose() => Game.Dispose();
}
