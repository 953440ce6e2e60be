/*
 * Plays small battles and checks what is seen of them: sections, places, numbers and events. A
 * test has Write make a case folder, gives the case to a BattleRun, and then lets Play go through
 * the commands or moves time on with Step. What is visible only for a while is gathered by a Watch
 * callback, which is set before Play and whose findings are checked afterwards. The battle is
 * reached through a static manager, which the tests use only once their run exists.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;
using KZ;
using Reel;
using Xunit;

namespace Tests.client.battle;

/// <summary>How a battle is shown, and that it goes on when something can't be shown.</summary>
public sealed class StagingTests(SamplePackage sample) : IClassFixture<SamplePackage>, IDisposable
{
    /// <summary>
    /// The start of a row, to which the theory adds further cells. Write turns the apostrophes into
    /// quotation marks.
    /// </summary>
    const string Show =
        "'ID': 'Wren_Bolt', 'PerformanceType': 1, 'SectionName': 'default', 'ReelEnterPath': 'BundleResources/Reel/Enter.prefab'";

    /// <summary>Notes how big its object is in each picture.</summary>
    sealed class SizeReader : ScriptComponent
    {
        public readonly List<float> Sizes = [];

        /// <summary>
        /// Adds one size per step, so the list is in order of time, which the test of the arrival
        /// relies on.
        /// </summary>
        protected override void LateStep() => Sizes.Add(Transform.LocalScale.x);
    }

    static KZGameBattleMgr Battle => KZGameBattleMgr.getInstance;

    /// <summary>
    /// xUnit creates the class anew for each test case, so every row of a theory has a folder of
    /// its own, which Dispose removes.
    /// </summary>
    readonly string _folder = Directory.CreateTempSubdirectory("case-").FullName;

    /// <summary>The cells of the skill's row in SDBattleReel, and what is logged.</summary>
    [Theory]
    [InlineData(Show + ", 'ReelBackPath': 'BundleResources/Reel/Back.prefab'", "")]
    [InlineData("'ID': 'Other'", "SDBattleReel has no row Wren_Bolt")]
    [InlineData("'ID': 'Wren_Bolt', 'PerformanceType': 0, 'ReelPath': 'Nowhere.prefab'", "Nowhere")]
    [InlineData("'ID': 'Wren_Bolt', 'PerformanceType': 1, 'SectionName': 'none'", "no section \"none\"")]
    [InlineData(Show + ", 'ReelBackPath': 'Nowhere.prefab'", "Nowhere")]
    [InlineData(Show + ", 'ReelBackPath': 'BundleResources/Reel/Enter.prefab'", "Back")]
    public void A_skill_has_its_result_and_shows_it_whatever_its_performance_lacks(string cells, string complaint)
    {
        // The row's key is taken from its own ID cell: split at the apostrophes, "'ID': 'Other'"
        // gives an empty text, ID, a colon and then Other at index 3. With that key the skill
        // finds no row Wren_Bolt.
        var battle = Write("battle Foes\nhero 101\nskill Sure R1", ("SDBattleReel", $"{{ '{cells.Split('\'')[3]}': {{ {cells} }} }}"));
        using var run = new BattleRun(sample, battle);
        bool hasNumber = false;
        // A number waits only for a while, so having seen it once is kept.
        run.Watch = () => hasNumber |= Battle.EnemyRoundPlayers.Keys.Any(Battle.battleShowExpress.HasWaitTips);
        var turns = run.Play(battle);

        Assert.StartsWith("1 L1 Sure R1:hit=", turns[0]);
        Assert.True(hasNumber);
        // Whoever walked out for the skill has to be back, even if the way back couldn't be shown.
        Assert.All(Battle.SelfRoundPlayers.Values.Concat(Battle.EnemyRoundPlayers.Values), AssertOnSlot);
        // Whether there are complaints is checked apart from their text, because every line
        // contains an empty text.
        Assert.Equal(complaint != "", run.Complaints.Length > 0);
        Assert.All(run.Complaints, line => Assert.Contains(complaint, line));
    }

    [Fact]
    public void The_camera_stands_on_the_side_that_acts_and_a_stopped_status_begins_anew()
    {
        var battle = Write("battle Foes\nhero 101\npass");
        using var run = new BattleRun(sample, battle);
        var places = new HashSet<float>();
        run.Watch = () =>
        {
            // Rounded, so that tiny differences between floats don't count as further places.
            if (Battle.curRound is { IsTakingCommand: true }) places.Add(MathF.Round(DirectorCamera.position.x, 2));
        };
        run.Play(battle);
        Assert.Equal([-0.15f, 0.15f], places);

        var show = Battle.battleShowExpress;
        var hero = Battle.SelfRoundPlayers.Values.First();
        int deaths = 0;
        float end = 0;
        var status = show.CreateCharacterStatus(hero)!;
        var (dead, stun) = (status.GetSectionByName("Dead")!, status.GetSectionByName("Stun")!);
        // The forced death is still playing when the stun is asked for without force. Its callback
        // counts how often the death is reported as over.
        show.TryPlayStatusSection(hero, dead, WrapMode.Once, ref end, () => deaths++, force: true);
        // The second time round shows that a section that was stopped can be started again.
        for (int i = 0; i < 2; i++)
        {
            show.TryPlayStatusSection(hero, stun, WrapMode.Loop, ref end, null, force: false);
            run.Step();
            Assert.True(status.isActive);
            show.TryStopSection(hero, stun, WrapMode.Loop);
            Assert.False(status.isActive);
        }
        // The callback ran once, and neither the later start nor the stops called it again.
        Assert.Equal(1, deaths);
    }

    /// <summary>
    /// The expected names are the sections of the hero's status in order. After a battle that is
    /// broken off, the loop of the stun is all that is seen.
    /// </summary>
    [Theory]
    [InlineData(true, "Stun", "Exit")]
    [InlineData(false, "Stun")]
    public void A_hero_cheers_only_after_a_win_and_undisturbed_by_the_loop_of_its_buff(bool isWon, params string[] expected)
    {
        const string Row = "'ID': 'Foes', 'MonsterID': 'Foes', 'DropID': '0', 'BTReelShow': '0,Closing'";
        var battle = Write("battle Foes\nhero 101", ("SDChapterBattle", $"{{ 'Foes': {{ {Row} }} }}"));
        using var run = new BattleRun(sample, battle);
        run.Play(battle);
        var hero = Battle.SelfRoundPlayers.Values.First();
        var status = Battle.battleShowExpress.CreateCharacterStatus(hero)!;
        hero.runData.buffContainer.AddBuff(new SDBattleBuff { ID = "Stunned", Phase = 2, BufEffectStatus = "Stun" }, 1, null);
        run.Step();
        hero.runData.buffContainer.OnSkillBackOutEvent(backing: false);
        // During a skill the stun's loop doesn't start.
        KZBattleStatus.isSkilling = true;
        // This step would start the loop if the flag didn't hold it back. The step after the flag
        // is cleared starts it.
        run.Step();
        Assert.NotEqual("Stun", status.playingSection?.name);
        KZBattleStatus.isSkilling = false;
        run.Step();

        // A section is noted only when it differs from the last one, so a loop over many steps
        // gives one entry.
        List<string?> shown = [];
        // The exit lasts longer than the closing show, which waits for its end.
        float left = 1;
        // At a fifth of its speed the exit takes five times as long.
        status.playbackSpeed = 0.2f;
        // The battle is won by taking 1000 HP from every foe, and otherwise broken off from
        // outside.
        if (isWon)
            foreach (var foe in Battle.EnemyRoundPlayers.Values) foe.runData.ReduceHp(1000);
        else Battle.ForceExitGame();
        // The limit turns a battle that never ends into a failed check below instead of a test
        // that hangs.
        for (int i = 0; i < 1000 && KZBattleStatus.isInBattle; i++)
        {
            if (status.isActive && status.playingSection?.name != shown.LastOrDefault()) shown.Add(status.playingSection?.name);
            // Keeps the time that was left when the status was last active. A value near 0 means
            // that the exit ran out by itself, while the 1 it starts with would fail the check.
            if (status.isActive) left = status.playTimeEnd - status.currentTime;
            run.Step();
        }
        Assert.Equal(expected, shown);
        if (isWon) Assert.Equal(0, left, 0.02f);
        Assert.False(KZBattleStatus.isInBattle);
        // No error: the exit wasn't interrupted, which would have ended the battle while the loop was about to begin.
        Assert.Empty(run.Complaints);
    }

    [Fact]
    public void A_turn_is_shown_to_its_end_with_the_outcome_of_its_skill()
    {
        var battle = Write("battle Foes\nhero 101\nhero 104\nskill Lucky R1\nskill All R1\npass");
        using var run = new BattleRun(sample, battle);
        // An array, so that it still holds those who leave the battle's own collections later.
        var everybody = Battle.SelfRoundPlayers.Values.Concat(Battle.EnemyRoundPlayers.Values).ToArray();
        // The damage numbers and the walks back last longer than the skill.
        SDTipEvent.GetElement("Damage")!.ProtectDuration = 5000;
        List<int> bars = [];
        KZSysEventMgr.RegEvent(KZSysEventType.BATTLE_HUD_OP, context => bars.Add(context!.intParam1));
        // Sorted and without repeats, so the expected list is in order of the text and says
        // nothing about time. A new entry belongs at its sorted place.
        SortedSet<string> shown = [];
        run.Watch = () =>
        {
            foreach (var cutscene in SceneObject.FindAll<Cutscene>())
            {
                // Slows only the cutscenes that have a section for the way back, so that the walk
                // outlasts the skill.
                if (cutscene.GetSectionByName("NPC_Back") is not null) cutscene.playbackSpeed = 0.2f;
                if (cutscene.Name.StartsWith("Effect"))
                    shown.Add($"{cutscene.Name} on {cutscene.groups.Find(static group => group.name == "self")!.actor!.Name}");
                if (cutscene.cutsceneTags is not { } tags) continue;
                // Joins the names of the tags that are set to 1: Hit and Crit together give
                // "HitCrit".
                string outcome = string.Concat(tags.keyValue.Where(static pair => pair.Value == 1).Select(static pair => pair.Key));
                shown.Add($"{tags.CutSceneTagId}: {outcome}, flipped {cutscene.isFlip}, speed {cutscene.playbackSpeed}");
            }
            // Checked at each call of Watch: the foremost hero stays to the left of the foremost
            // foe, also while they walk.
            Assert.True(Battle.SelfRoundPlayers.Values.Max(X) < Battle.EnemyRoundPlayers.Values.Min(X));
            // By the time a new turn begins, the walks back and the waiting numbers of the last
            // one must be over. The slow walks and the long numbers above make sure that there is
            // something to wait for.
            if (Battle.curRound is not { curRoundState: RoundState.NewTurn }) return;
            Assert.Equal(0, KZBattleStatus.iBackingReelCount);
            Assert.DoesNotContain(everybody, static one => Battle.battleShowExpress.HasWaitTips(one.instanceId));
        };
        run.Play(battle);
        string[] expected =
        [
            "All: Hit, flipped False, speed 1", "All: Hit, flipped True, speed 1.25", "Effect on 101_1", "Effect on 104_2", "Effect on 202",
            "Effect on 203", "Lucky: HitCrit, flipped False, speed 1", "Sure: Hit, flipped True, speed 1.25",
        ];
        Assert.Equal(expected, shown);
        // Each skill hides the bars first.
        Assert.Equal([0, 1, 0, 1], bars[..4]);
        Assert.DoesNotContain(everybody, static one => one.blurHelper!.isOmitBlur);

        static float X(KZCharacterBase one) => one.Transform.Position.x;
    }

    [Fact]
    public void An_actor_comes_out_to_its_place_and_who_makes_room_waits_for_the_cutscenes_sign()
    {
        var battle = Write("battle Barn\nhero 102\nskill Sure R2\nskill Push R1");
        using var run = new BattleRun(sample, battle);
        // The neighbour is the second foe, who isn't the target of the push but has to make room
        // for it.
        var (hero, neighbour) = (Battle.SelfRoundPlayers.GetAt(0).Value, Battle.EnemyRoundPlayers.GetAt(1).Value);
        var before = neighbour.Transform.Position;
        bool wasOut = false;
        run.Watch = () =>
        {
            // The actor is at the showing place only during its skill, so one sight of it within
            // 0.01 is enough.
            wasOut |= Battle.ShowingPosMap.TryGetValue(12, out var place)
                && Vector3.Distance(place.Transform.Position, hero.Transform.Position) < 0.01f;
            // In the first round the neighbour may not move until the flag says that the moving
            // has begun. The last check makes sure that it did move in the end.
            if (Battle.curRound is { nRoundState: 1, IsDoMovingRePosition: false }) Assert.Equal(before, neighbour.Transform.Position);
        };
        run.Play(battle);
        Assert.True(wasOut);
        Assert.NotEqual(before, neighbour.Transform.Position);
    }

    [Fact]
    public void Who_is_hit_shows_the_changed_reaction_if_its_status_has_it()
    {
        var battle = Write("battle Foes\nhero 101\nskill Sure R1\nskill Sure R2");
        using var run = new BattleRun(sample, battle);
        var foes = Battle.EnemyRoundPlayers.Values.ToArray();
        // The status has a section Stun but none called Unknown, so the second foe falls back to
        // GetHit, and does so without a complaint.
        foes[0].ChangedAnims[KZChangeAnimationType.GetHit] = "Stun";
        foes[1].ChangedAnims[KZChangeAnimationType.GetHit] = "Unknown";
        Battle.SelfRoundPlayers.Values.First().runData.GetSkillDataByID("Sure")!.HPEffectID = "0";
        HashSet<string> shown = [];
        run.Watch = () =>
        {
            for (int i = 0; i < foes.Length; i++)
            {
                var status = Battle.battleShowExpress.CreateCharacterStatus(foes[i])!;
                // The index in front tells the two foes apart. The set drops the repeats of later
                // steps, and its entries are sorted before they are compared.
                if (status.isActive) shown.Add($"{i} {status.playingSection!.name}");
            }
        };
        run.Play(battle);
        Assert.Equal(["0 Stun", "1 GetHit"], shown.Order());
        Assert.Empty(run.Complaints);
    }

    [Fact]
    public void Who_joins_is_first_seen_as_its_arrival_begins()
    {
        using var run = new BattleRun(sample, Write("battle Foes\nhero 101"));
        var foe = Battle.EnemyRoundPlayers.Values.First();
        var joined = Battle.SpawnBattlePlayer(foe, 202, KZGameBattleStandPos._E_POS_THIRD, playSpawnReel: true)!;
        // The reader is added before the first step, so it also sees the first picture.
        var sizes = joined.prefabTrans!.Find("Skeleton/Root")!.Object.Add<SizeReader>().Sizes;
        for (int i = 0; i < 5; i++) run.Step();
        // The sizes equal their sorted copy only if they never fall. Had the foe been seen at full
        // size first, as in 1, 0.1, 0.4, the sorted list would begin with 0.1 and differ.
        Assert.Equal(sizes.Order(), sizes);
    }

    [Fact]
    public void Who_shrinks_before_the_first_round_stands_on_its_slot()
    {
        using var run = new BattleRun(sample, Write("battle Foes\nhero 105"));
        var hero = Battle.SelfRoundPlayers.Values.First();
        // The battle isn't played: the round is ended by hand, and the ability is called directly,
        // so the change of bulk comes before a round has begun.
        Battle.EndOneRound(isDispatch: false);
        KZBattleAbility.DoAbility(hero, hero, "Link", "101", "", 0, 0, null, 1);
        Assert.Equal(1, hero.runData.iBulk);
        // The slot is looked up with the new bulk, so a hero left at the place of its former bulk
        // would fail.
        AssertOnSlot(hero);
    }

    [Fact]
    public void Icon_shows_come_one_after_the_other_and_a_missing_one_is_passed_over()
    {
        const string Shows = """
            {
              'A': { 'Type': 2, 'FinishType': 1, 'FinishDuration': 500 },
              'B': { 'Type': 2, 'FinishDuration': 250 }
            }
            """;
        var battle = Write("battle Foes\nhero 101", ("SDUIShow", Shows));
        using var run = new BattleRun(sample, battle);
        var context = new KZBattleSkillContext();
        foreach (var (character, show) in new[] { (1, "A"), (2, "None"), (3, "B") }) context.AddIconShow(character, show);
        var shows = new KZGameBattleSkillPreShow(context);
        int ticks = 0;
        // 0.125 is exact as a float, so four ticks make just 0.5 s, which isn't more than the
        // duration yet. The limit of 100 ends the loop if the shows never do.
        for (; !shows.IsAllShowDone && ticks < 100; ticks++) shows._PlaySkillPreShow(0.125f);
        // A starts, and ends 5 ticks later, when more than 0.5 s have passed. The missing show takes a tick. B starts, and ends in the next
        // one, because its time isn't counted from 0. The last tick finds no more shows.
        Assert.Equal(1 + 5 + 1 + 1 + 1 + 1, ticks);
    }

    public void Dispose() => Directory.Delete(_folder, true);

    static void AssertOnSlot(KZCharacterBase character)
    {
        // The slot depends on position, side and bulk, which are read at the moment of the check.
        var slot = Battle.GetBattleStandPosAgent(character.runData.battleStandPos, character.isLeftSide, character.runData.iBulk)!;
        Assert.Equal(0, Vector3.Distance(slot.Transform.Position, character.Transform.Position), 0.01f);
    }

    /// <summary>
    /// Writes a battle case with the project's tables, or those that are given. Their apostrophes stand for quotation marks.
    /// </summary>
    BattleCase Write(string text, params (string Name, string Json)[] tables)
    {
        // The given tables come after the copies and so replace those of the same name. Copy
        // doesn't overwrite, so a second call in one test would throw.
        foreach (string file in Directory.GetFiles(BattleCasesTests.Own)) File.Copy(file, Path.Join(_folder, Path.GetFileName(file)));
        // Every apostrophe is replaced, so a cell's text can't contain one.
        foreach (var (name, json) in tables) File.WriteAllText(Path.Join(_folder, name + ".txt"), json.Replace('\'', '"'));
        File.WriteAllText(Path.Join(_folder, "case.txt"), text);
        return new(_folder, ".");
    }
}
