using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Scenes;
using KZ;
using Player;
using Veltra.Framework.Lua;
using Xunit;

namespace Tests;

/// <summary>Every way into a battle that fails, and every way out of one, leaves nothing to the next battle.</summary>
public sealed class BattleEndTests(SamplePackage sample) : ArenaGame(sample)
{
    readonly List<string> _calls = [];

    [Fact]
    public void The_scripts_are_told_when_nothing_is_left_and_can_start_the_next_battle()
    {
        var hero = Attach(Bram, 0, hp: 90);
        int layer = hero.Layer;
        SDChapterBattle.GetElement("BT_0001")!.DropID = "0";
        KZGameBattleBooter.StartBattle("BT_0001", SceneObject.Find("Focus"), () =>
            {
                _calls.Add($"finished {KZBattleStatus.isInBattle} {SceneObject.Find("SHOW_POSES") != null}");
                Attach(Bram, 0);
                StartBattle();
            },
            (_, _) => throw new InvalidOperationException("wrong"),
            (_, text) => _calls.Add(text));
        StepUntil(() => Battle.curRound is { curRoundState: RoundState.Action }, "The first turn");
        Battle.ForceExitGame();
        StepUntil(() => _calls.Count > 1, "The end");
        Assert.Contains("90|0", _calls);
        Assert.Equal("finished False False", _calls[^1]);
        Assert.Equal(layer, hero.Layer);
        Assert.True(KZBattleStatus.isInBattle);
        StepUntil(() => Battle.curRound is { curRoundState: RoundState.Action }, "The next battle's first turn");
        Assert.All(Game.Errors, error => Assert.Contains("wrong", error));
    }

    [Theory]
    [InlineData("pack", "has no pack")]
    [InlineData("focus", "the object that marks its place")]
    [InlineData("hud", "HUD")]
    [InlineData("slot", "lacks the marker of a stand slot")]
    public void A_battle_that_cannot_start_is_logged_and_leaves_nothing(string missing, string error)
    {
        var row = SDChapterBattle.GetElement("BT_0001")!;
        string pack = row.MonsterID;
        var hud = SDUIList.GetElement((int)UITypes._UI_BATTLE_HUD)!;
        string path = hud.PrefabPath;
        Attach(Bram, 0);
        var focus = SceneObject.Find("Focus")!;
        var places = (SceneObject)ResourcesLoad.LoadObject("BundleResources/ScenePrefab/InScene_Battle_Pos_lua.prefab")!;
        var marker = places.GetAllBelow<KZLevelBattleAgent>(inactive: true).First(static agent => !agent.IsRoot && agent.Position == 3);
        if (missing == "slot") marker.Position = 2;
        if (missing == "pack") row.MonsterID = "None";
        if (missing == "hud") hud.PrefabPath = "None.prefab";
        KZGameBattleBooter.StartBattle("BT_0001", missing == "focus" ? null : focus, () => _calls.Add("finished"), null, null);
        Assert.Contains(Game.Errors, text => text.Contains(error));
        Assert.Equal((false, 1), (KZBattleStatus.isInBattle, KZGameBattleBooter.s_nBattleTag));
        Game.Log.Clear();

        row.MonsterID = pack;
        hud.PrefabPath = path;
        marker.Position = 3;
        RunsToTheFirstTurn();
        Assert.Empty(_calls);
    }

    public static TheoryData<BattleMoment> Moments => [.. Enum.GetValues<BattleMoment>()];

    /// <summary>Each way out is followed by a battle that must run to its end.</summary>
    [Theory]
    [MemberData(nameof(Moments))]
    public void A_battle_can_end_at_any_moment_and_leaves_nothing(BattleMoment moment)
    {
        (string Way, bool IsTold)[] ways = [("exit", true), ("stop", true), ("scripts", false), ("scene", false)];
        foreach (var (way, isTold) in ways)
        {
            _calls.Clear();
            KZGameBattleBooter.SetStringCallback("ChangeFog", _ => { });
            AttachParty();
            StartBattle(finished: () => _calls.Add(way), hasShows: moment == BattleMoment.Opening);
            AwaitMoment(moment);
            var random = Battle.sharedRandom;
            if (way == "exit") LeaveByHand();
            else if (way == "stop") Battle.StopBattle();
            else if (way == "scripts") LuaScriptMgr.Instance.ReStart();
            else EnterArena();
            Game.Step();
            Assert.Equal((false, 0, false),
                (KZBattleStatus.isInBattle, KZBattleStatus.iBackingReelCount, KZBattleStatus.isOpenedCharacterInfo));
            Assert.Equal((0, 0, 0), (Battle.SelfRoundPlayers.Count, Battle.EnemyRoundPlayers.Count, Battle.SkillPendingCount));
            Assert.Equal(isTold ? [way] : [], _calls);

            AttachParty();
            StartBattle("BT_Ambush");
            float end = Time.Now + 600;
            Assert.True(new BattlePlayer(Game).Fight(() => Time.Now > end), $"{way} at {moment}: the next battle has no end");
            LeaveByHand();
            Assert.Same(random, Battle.sharedRandom);
            Assert.Empty(Game.Errors);
            KZGameBattleBooter.battleLuaStrCallbacks.Clear();
        }
    }

    [Fact]
    public void Heroes_can_be_revived_again_and_again()
    {
        KZLocalData.bagCurrency.lCoin = 0;
        AttachParty();
        StartBattle(finished: () => _calls.Add("finished"));
        for (int loss = 0; loss < 2; loss++)
        {
            AwaitMoment(BattleMoment.Defeat);
            Assert.True(new Finger(Game).TapWhenReached("Revive", static () => false));
            StepUntil(static () => !Battle.IsBattleOver, "The revival");
            Assert.All(Battle.SelfRoundPlayers.Values, static hero => Assert.Equal(1, hero.runData.fHpPercent));
        }
        AwaitMoment(BattleMoment.Drops);
        LeaveByHand();
        Assert.Equal(["finished"], _calls);
        Assert.Equal(Battle.DetailAnalysisData.Distinct().Count(), Battle.DetailAnalysisData.Count);
        foreach (var side in Battle.UIAnalysisList.GroupBy(static row => (row.eType, row.bTeammate)))
            Assert.All(side, row => Assert.Equal(side.Sum(static one => one.fValue), row.fMaxValue));
        Assert.Empty(Game.Errors);
    }

    [Fact]
    public void A_buff_can_call_somebody_in_as_the_battle_begins_and_as_it_ends()
    {
        var hero = Attach(Bram, 0).Get<KZCharacterBase>()!;
        var row = new SDBattleBuff
        {
            ID = "Calls", Tag = "", Phase = (int)KZBuffPhase.EnterBattle, Opportunity = (int)KZBuffOppo.BuffRemove,
            AfterBattleHandle = 1, SingleTriggerID = "Call_Wisp", LayersTriggerID = "0",
        };
        hero.buffContainer.AddBuff(row, 1, null);
        hero.buffContainer.RemoveBuff(row.ID);
        StartBattle(finished: () => _calls.Add("finished"));
        StepUntil(() => Battle.curRound is { curRoundState: RoundState.Action }, "The first turn");
        Assert.Equal("102@1 202@0", Side(Battle.SelfRoundPlayers));
        hero.buffContainer.AddBuff(row, 1, null);
        LeaveByHand();
        Assert.Equal(["finished"], _calls);
        Assert.Empty(Game.Errors);
    }

    [Fact]
    public void A_second_battle_is_refused_while_one_runs_and_drops_are_taken_once()
    {
        KZGameBattleBooter.OnClickGetBattleDrop();
        Attach(Bram, 0);
        StartBattle(finished: () => _calls.Add("first"));
        StartBattle(finished: () => _calls.Add("second"));
        Assert.Contains("another one is running", Assert.Single(Game.Errors));
        KZGameBattleBooter.OnClickGetBattleDrop();
        KZGameBattleBooter.OnClickGetBattleDrop();
        Assert.Equal(["first"], _calls);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_drops_are_taken_by_the_player_or_count_as_taken_when_their_view_fails(bool hasView)
    {
        const string Module = "Chapter/Action/UIActionBattleDrop";
        if (!hasView) LuaScriptMgr.Instance.luaState!.GetTable("package.loaded")![Module] = "broken";
        Attach(Bram, 0);
        StartBattle(finished: () => _calls.Add("finished"));
        StepUntil(() => Battle.curRound is { curRoundState: RoundState.Action }, "The first turn");
        Battle.ForceExitGame();
        if (hasView)
        {
            Game.Step(60);
            Assert.Empty(_calls);
            Assert.True(new Finger(Game).TapWhenReached(static () => SceneObject.Find("Take"), () => _calls.Count > 0));
            Assert.Empty(Game.Errors);
        }
        else Assert.Contains(Module, Assert.Single(Game.Errors));
        Assert.Equal(["finished"], _calls);
    }

    /// <summary>Each battle is broken off during an enemy's skill, with its cutscene, tips and effects.</summary>
    [Fact]
    public void Battles_that_end_in_the_middle_of_a_skill_leave_no_objects()
    {
        var player = new BattlePlayer(Game);
        List<int> objects = [];
        for (int battle = 0; battle < 4; battle++)
        {
            var hero = Attach(OldMoss, 0);
            StartBattle();
            player.AwaitTurn(static () => false);
            Assert.True(player.Do(new(BattleAction.Pass)));
            StepUntil(static () => KZBattleStatus.isSkilling && KZBattleStatus.isHpChange, "A hit");
            Game.Step(battle * 5);
            Battle.StopBattle();
            SceneObject.Destroy(hero);
            Game.Step(2);
            objects.Add(SceneManager.AllRoots().Sum(static root => root.GetAllBelow<Transform>(inactive: true).Length));
        }
        Assert.Single(objects.Skip(1).Distinct());
        Assert.Empty(Game.Errors);
    }

    static void AttachParty()
    {
        Attach(Bram, 0);
        Attach(Wren, 1);
    }

    /// <summary>Calls the battle off as soon as it lets the player, and answers what it then asks.</summary>
    void LeaveByHand()
    {
        var finger = new Finger(Game);
        StepUntil(() =>
        {
            Battle.ForceExitGame();
            if (Finger.Reach("Take") is { } take) finger.Tap(take);
            if (Finger.Reach("GiveUp") is { } giveUp) finger.Tap(giveUp);
            return !KZBattleStatus.isInBattle;
        }, "The end");
    }

    void RunsToTheFirstTurn()
    {
        Attach(Bram, 0);
        StartBattle();
        StepUntil(() => Battle.curRound is { curRoundState: RoundState.Action }, "The first turn");
        Assert.Equal(1, KZBattleStatus.curRound);
        Assert.Empty(Game.Errors);
    }
}
