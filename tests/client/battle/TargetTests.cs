/*
 * Checks which rings appear below characters when a skill or an item is chosen, and what happens
 * when an item kills. The constructor puts three heroes in place, Fight starts a battle and steps
 * until the first of them is to act, and each test then calls the battle manager directly. Rings
 * turns the visible rings into one text, which is compared with the expected names and positions.
 */
using System.Collections.Generic;
using System.Linq;
using Engine;
using KZ;
using Scripting;
using Veltra.Framework.Lua;
using Xunit;

namespace Tests;

/// <summary>The rings below possible targets, and items, which need no skill to have some.</summary>
public class TargetTests : ArenaGame
{
    /// <summary>
    /// The first two are values of an item's UseTargetType, and Whole is one of SingleOrGroup.
    /// </summary>
    const int Friends = 1, Enemies = 2, Whole = 2;

    public TargetTests(SamplePackage sample) : base(sample)
    {
        // These places count from 0, but the positions in the theory's rows from 1: Isa, at 2, is
        // reached by position 3.
        Attach(OldMoss, 0);
        Attach(Isa, 2);
        Attach(Wren, 3);
    }

    static KZCharacterBase Actor => Battle.curRound!.curPlayer!;

    // The snapper fills the first two slots of the enemies' side, and the wisp stands behind it. Rings explains the names.
    [Theory]
    [InlineData(KZSkillRangeType.Enemy, "1,2", false, "hongse_1.8m@1.55")]
    [InlineData(KZSkillRangeType.Enemy, "2|3", false, "hongse_1.8m@1.55 hongse_0.85m@3.20")]
    [InlineData(KZSkillRangeType.Enemy, "1,2,3", true, "hongse_2.75m@2.10")]
    [InlineData(KZSkillRangeType.Enemy, "3,4", true, "hongse_0.85m@3.20")]
    [InlineData(KZSkillRangeType.Enemy, "4", true, "")]
    [InlineData(KZSkillRangeType.Friend, "1,2,3,4", true, "lvse_3.7m@-2.65")]
    [InlineData(KZSkillRangeType.Friend, "1,3", false, "lvse_1.8m@-1.55 lvse_0.85m@-3.20")]
    [InlineData(KZSkillRangeType.FriendWithoutSelf, "1,2,3,4", false, "lvse_1.8m@-1.55 lvse_0.85m@-4.30")]
    [InlineData(KZSkillRangeType.Self, "", false, "lvse_0.85m@-3.20")]
    public void Rings_lie_below_whom_a_skill_can_reach(KZSkillRangeType range, string positions, bool isArea, string rings)
    {
        Fight("BT_Ferry");
        var skill = SDBattleSkill.CloneOne(Actor.runData.skillDataList[0]);
        skill.SkillTarget = (int)range;
        skill.TargetPosition = positions;
        skill.AoeTag = isArea ? 1 : 0;
        // With AoeTag set, one ring spans all who are reached: "1,2,3" gives a single ring of 2.75
        // m at 2.10 instead of one for each foe.
        Battle.SetSkillTargetStatus(skill, Actor);
        Assert.Equal(rings, Rings());
        Battle.SetSkillTargetStatus(null, Actor);
        // The rings are looked for only after a step, in which their removal can take effect.
        Game.Step();
        Assert.Equal("", Rings());
    }

    [Theory]
    [InlineData(Friends, Whole, "lvse_3.7m@-2.65")]
    [InlineData(Enemies, 1, "hongse_1.8m@1.55 hongse_0.85m@3.20")]
    [InlineData(3, Whole, "")]
    public void A_picked_item_marks_its_side_until_it_is_put_down(int side, int count, string rings)
    {
        Fight("BT_Ferry");
        var row = SDItemProps.GetElement(1)!;
        // The row is changed before the click, which gets only an item with an ID and so depends
        // on the row for the rest.
        row.UseTargetType = side;
        row.SingleOrGroup = count;
        Battle.OnClickBagItem(Item(1));
        Assert.Equal(rings, Rings());
        Battle.OnCancelSelectItem();
        Game.Step();
        Assert.Equal(("", true), (Rings(), Battle.selectLuaItem == null));
    }

    [Fact]
    public void Whoever_an_item_kills_is_reported_and_leaves_and_then_the_hero_acts()
    {
        const int Firecracker = 4;
        Fight("BT_0001");
        List<string> events = [];
        KZSysEventMgr.RegEvent(KZSysEventType.BATTLE_PLAYER_DEAD_BY_ITEM, context => events.Add($"dead {context!.intParam1}"));
        KZSysEventMgr.RegEvent(KZSysEventType.BATTLE_ITEM_USING, context => events.Add($"used {context!.intParam1}"));
        var hero = Actor;
        var toads = Battle.EnemyRoundPlayers.Values.ToArray();
        // Leaves the first two toads with 1 HP each, so the item kills them but not the third.
        foreach (var toad in toads[..2]) toad.runData.ReduceHp(toad.runData.iCurHp - 1);
        Assert.True(Battle.HasSameCharacterModel(toads[2]));

        Battle.ProcessUseItemTrigger(Item(Firecracker), null);
        // Both deaths are reported before the use of the item.
        Assert.Equal([$"dead {toads[0].instanceId}", $"dead {toads[1].instanceId}", "used -1"], events);
        // The dead are still in the collection here. They leave it during the steps below.
        Assert.Contains(toads[1].instanceId, Battle.EnemyRoundPlayers.Keys);
        Battle.SetSkillTargetStatus(hero.runData.GetSkillDataByID("Isa_Sure"), hero);
        Assert.Single(Rings().Split(' '));
        // Until they have left, the hero can't pass: either no command is taken, or DoPass refuses
        // it.
        Assert.False(Battle.curRound!.IsTakingCommand && Battle.curRound.DoPass());

        StepUntil(() => Battle.curRound!.IsTakingCommand, "The rest of the turn");
        Assert.Equal((hero, $"{Toad}@0"), (Actor, Side(Battle.EnemyRoundPlayers)));
        Assert.False(Battle.HasSameCharacterModel(toads[2]));
        // Using the item hasn't ended the turn. Another hero is next only after the pass.
        Assert.Equal(hero, Battle.GetNextActionHero());
        Assert.True(Battle.curRound.DoPass());
        Assert.NotEqual(hero, Battle.GetNextActionHero());
        Assert.False(Battle.IsTakingItem(hero));
    }

    static LuaTable Item(int id)
    {
        // Nests the tables as item, sdItemProps and ID, with the ID as text.
        var item = LuaScriptMgr.Instance.luaState!.NewTable();
        item.NewTable("item").NewTable("sdItemProps").Set("ID", id.ToString());
        return item;
    }

    /// <summary>
    /// The names and x positions of the rings that are shown, like "hongse_1.8m@1.55". The names hold colour and width: hongse is red, for
    /// enemies, and lvse green, for friends.
    /// </summary>
    static string Rings() => string.Join(' ',
        from renderer in SceneObject.FindAll<SpriteRenderer>()
        let ring = renderer.Transform.Parent
        where ring && ring.Name.EndsWith('m') && ring.Name.Contains("se_")
        select $"{ring.Name}@{ring.Position.x:0.00}");

    /// <summary>Starts the battle, in which a hero acts first.</summary>
    void Fight(string id)
    {
        StartBattle(id);
        StepUntil(() => Battle.curRound is { IsTakingCommand: true }, "The first turn");
        // The expected rings rely on Isa acting, because Self and FriendWithoutSelf are seen from
        // her place.
        Assert.Equal(Isa, Actor.SDData.ID);
    }
}
