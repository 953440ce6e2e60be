using System.Collections.Generic;
using System.Linq;
using Engine;
using KZ;
using Player;
using Xunit;

namespace Tests;

/// <summary>Who stands where when a battle begins, and after a revival.</summary>
public sealed class BattlePlayerTests(SamplePackage sample) : ArenaGame(sample)
{
    [Fact]
    public void Heroes_close_ranks_from_the_front_and_the_dead_stay_out()
    {
        Attach(Wren, 3);
        Attach(OldMoss, 1);
        var dead = Attach(Isa, 0, hp: 0);
        StartBattle();
        Assert.Equal("101@2 105@0", Side(Battle.SelfRoundPlayers));
        Assert.True(dead.Transform.Position.x < -9000);

        // A character that fills two slots stands between them.
        float Middle(int slot) => Battle.GetBattleStandPosition(slot, isLeft: true).x;
        Assert.Equal((Middle(0) + Middle(1)) / 2, Battle.SelfRoundPlayers.GetAt(1).Value.Transform.Position.x, 0.001f);

        Dictionary<int, int> slots = [];
        Battle.battlePosCallback = slots.Add;
        Battle.StopBattle();
        var party = KZDataModelMgr.getInstance.CharacterModel.matesList;
        Assert.Equal(
            [(Wren, 2, 2), (OldMoss, 0, 0), (Isa, 3, 3)],
            party.TakeLast(3).Select(member => (member.iCharacterID, member.iPos, slots[member.iInstanceID])));
        Assert.Empty(Game.Errors);
    }

    // A pack is a list of character ids, of which 204 fills two slots. The enemies are expected as Side writes them.
    [Theory]
    [InlineData(0, "204 201 204 201", "204@0 201@2")]
    [InlineData(0, "0 201 99 204 201", "201@0 204@1 201@3", "SDCharacter has no row 99")]
    [InlineData(4, "204", "204@0 204@2")]
    [InlineData(3, "204", "204@0 204@2")]
    [InlineData(4, "204 201 201 201 201", "201@0 201@1 201@2 201@3")] // the fourth pick is too big for the last slot
    [InlineData(1, "201", "201@0")]
    [InlineData(4, "99", "", "RndMonsterInList error")]
    [InlineData(2, "201 202", "201@0 201@1", null, -1)]
    [InlineData(0, "201 204 201", "201@0 204@1 201@3", null, 10, -1)]
    public void A_pack_fills_the_slots_of_its_side(
        int shapeNum, string pack, string expected, string? error = null, int weight = 10, int toadShape = 1)
    {
        var row = SDChapterBattle.GetElement("BT_0001")!;
        row.ShapeNum = shapeNum;
        row.MonsterID = "Mixed";
        SDCharacter.GetElement(Toad)!.Shape = toadShape;
        int serial = 0;
        var free = SDChapterMonster.GetIntEleMap()!.Values.Cast<SDChapterMonster>().ToArray();
        foreach (string id in pack.Split(' '))
        {
            free[serial].MonsterID = "Mixed";
            free[serial].Weight = weight;
            free[serial++].CharactID = int.Parse(id);
        }
        Attach(Bram, 0);
        StartBattle();
        Assert.Equal(expected, Side(Battle.EnemyRoundPlayers));
        if (error is null) Assert.Empty(Game.Errors);
        else Assert.Contains(Game.Errors, text => text.Contains(error));
    }

    [Fact]
    public void A_revival_fills_the_slots_that_there_are()
    {
        Attach(Wren, 2);
        Attach(OldMoss, 3);
        StartBattle();
        var enemy = Battle.EnemyRoundPlayers.GetAt(0).Value;
        enemy.buffContainer.AddBuff(SDBattleBuff.GetElement("Stone")!, 1, null);
        var summoned = Battle.SpawnBattlePlayer(Battle.SelfRoundPlayers.GetAt(0).Value, Isa, KZGameBattleStandPos._E_POS_FOUR, false)!;
        summoned.runData.ReduceHp(1000);
        foreach (var hero in Battle.SelfRoundPlayers.Values.ToArray()) hero.runData.ReduceHp(1000);
        StepUntil(() => Battle.IsBattleOver, "The loss");
        Assert.Equal("", Side(Battle.SelfRoundPlayers));

        Assert.True(Battle.ReliveHeros());
        Assert.False(Battle.IsBattleOver);
        // The slots go to the members of the party first, also to Bram, who wasn't in the battle. None is left for the summoned character.
        // Wren is in the party twice.
        Assert.DoesNotContain(summoned, Battle.SelfRoundPlayers.Values);
        Assert.All(Battle.SelfRoundPlayers.Values, hero => Assert.Equal(hero.runData.iMaxHp, hero.runData.iCurHp));
        Assert.Equal("101@0 105@1 102@3", Side(Battle.SelfRoundPlayers));
        int round = KZBattleStatus.curRound;
        StepUntil(() => KZBattleStatus.curRound > round, "The next round");
        // The enemies keep their buffs, because the battle goes on for them.
        Assert.NotNull(enemy.buffContainer.GetExistBuffByID("Stone"));
        Assert.Empty(Game.Errors);
    }

    [Fact]
    public void A_buff_of_birth_acts_in_the_first_turn()
    {
        var row = SDCharacter.GetElement(Bram)!;
        row.BornBuffs = "Poisoned";
        row.Spd = 1000;
        Attach(Bram, 0);
        StartBattle();
        StepUntil(static () => Battle.curRound is { curRoundState: RoundState.Action }, "The first turn");
        Assert.Equal(row.MaxHP - 3, Battle.curRound!.curPlayer!.runData.iCurHp);
    }

    /// <summary>In the second battle the enemies go on, because one has a skill for itself.</summary>
    [Theory]
    [InlineData("BT_0001", true)]
    [InlineData("BT_Ferry", false)]
    public void The_imprisoned_are_released_when_their_side_has_not_acted_for_ten_rounds(string battle, bool withEnemies)
    {
        Attach(OldMoss, 0);
        Attach(Wren, 2);
        StartBattle(battle);
        var player = new BattlePlayer(Game);
        player.AwaitTurn(static () => false);
        foreach (var one in Battle.SelfRoundPlayers.Values.Concat(withEnemies ? Battle.EnemyRoundPlayers.Values : []))
            KZBattleAbility.DoAbility(one, one, "Prison", "", "", 0, 0, null, 1);
        Assert.True(Battle.curRound!.DoPass());
        float end = Time.Now + 300;
        player.AwaitTurn(() => Time.Now > end);
        Assert.Equal((12, "105@0 101@2"), (KZBattleStatus.curRound, Side(Battle.SelfRoundPlayers)));
        Assert.Empty(Game.Errors);
    }

    [Fact]
    public void Who_is_revived_while_the_death_is_still_shown_stays_alive()
    {
        Attach(Bram, 0, hp: 1);
        StartBattle();
        Assert.True(new BattlePlayer(Game).Fight(static () => false, BattlePlayer.PassingChoice));
        StepUntil(Battle.ReliveHeros, "The revival");
        var hero = Battle.SelfRoundPlayers.Values.First();
        for (float end = Time.Now + 2; Time.Now < end; Game.Step()) Assert.False(hero.IsDeadState());
        Assert.Empty(Game.Errors);
    }

    [Fact]
    public void Who_is_killed_by_a_skill_leaves_when_the_figure_has_dissolved()
    {
        Attach(Bram, 0);
        StartBattle();
        var player = new BattlePlayer(Game);
        var hero = player.AwaitTurn(static () => false)!;
        hero.runData.GetSkillDataByID("Bram_Flurry")!.SkillHitType = 1;
        var foe = Battle.EnemyRoundPlayers.Values.First();
        foe.runData.ReduceHp(foe.runData.iCurHp - 1);
        Assert.True(player.Do(new(BattleAction.Skill, "Bram_Flurry", foe)));
        var look = new PropertyBlock();
        float dissolved = 0;
        StepUntil(() =>
        {
            if (!Battle.EnemyRoundPlayers.ContainsKey(foe.instanceId)) return true;
            foe.GetBelow<Renderer>()!.GetBlock(look);
            dissolved = look.GetFloat(KZPrefabShaderFinderComponent.ShaderPropertyName_Dissolve);
            return false;
        }, "The end of the figure");
        Assert.Equal(1, dissolved);
    }

    [Fact]
    public void Who_falls_together_with_the_last_enemy_has_lost()
    {
        Attach(Bram, 0);
        StartBattle();
        bool isLost = false;
        KZSysEventMgr.RegEvent(KZSysEventType.BATTLE_OVER_LOSE, _ => isLost = true);
        foreach (var one in Battle.SelfRoundPlayers.Values.Concat(Battle.EnemyRoundPlayers.Values).ToArray()) one.runData.ReduceHp(1000);
        StepUntil(() => Battle.IsBattleOver, "The end");
        Assert.True(isLost);
    }
}
