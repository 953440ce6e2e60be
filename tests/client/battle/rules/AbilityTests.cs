/*
 * Checks what the abilities of KZBattleAbility do to characters, buffs, skills, slots and
 * animations. Characters join a side through Join or Place of the base class. An ability then runs
 * directly through DoAbility, or through KZBattleTrigger.ProcessAbility where the row itself
 * matters, as for its show or its error text. Results are read from the run data, from the skill
 * context that goes through the calls, or from Changes, which compares the state before and after.
 * Moves end only when the round is ticked, and removed buffs leave when the registry is ticked, so
 * such tests tick before they look.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using KZ;
using Xunit;

namespace Tests;

/// <summary>
/// DoAbility gets the source, the target, the ability, two parameter texts, a target number, a
/// range number, the context and a multiplier. The numbers 0 and 0 reach just the character passed
/// as the target, so tests that pass them look at the ability alone.
/// </summary>
public sealed class AbilityTests(CharacterPackage package) : BattleRulesGame(package)
{
    // Ann has 60 of 120 HP, a shield of 5 and 10 Atk. The first random number lies at 0.384 of its range. Changes writes what is expected.
    [Theory]
    [InlineData("DoNothing", "", "", 1, "tips 1")]
    [InlineData("HpPlus", "", "10,10,0", 3, "HP 90, healed 30, draws 1, tips 3")]
    [InlineData("HpPlus", "", "10,20,0", 1, "HP 73, healed 13, draws 1, tips 3")]
    [InlineData("HpPlus", "", "-10,-20,0.1", 1, "HP 55, shield 0, draws 1, tips 4")]
    [InlineData("HpPlus", "", "0,20,0.25", 2, "HP 120, tips 3")]
    [InlineData("Vampire", "1", "7", 2, "HP 74")]
    [InlineData("Vampire", "2", "0.5", 1, "HP 100")]
    [InlineData("GiveBlock", "", "20", 3, "shield 65")]
    [InlineData("Suicide", "", "", 1, "HP 0, shield 0")]
    [InlineData("OmitAction", "", "2", 3, "omitted 2, tips 4")]
    [InlineData("ExtraAction", "", "1", 2, "points 2")]
    [InlineData("ChangeAttr", "atk,1", "4", 2, "Atk 18, tips 3")]
    [InlineData("ChangeAttr", "Atk,2", "0.5", 1, "Atk 5, tips 4")]
    [InlineData("ChangeAttr", "Atk,3", "10", 1, "tips 3")]
    [InlineData("ChangeAttr", "HP,3", "200", 1, "HP 200, most HP 200, tips 3")]
    [InlineData("ChangeAttr", "HP,1", "-20", 1, "HP 40, most HP 100, tips 4")]
    [InlineData("ChangePressure", "1", "15", 1, "queued Dread 15, Pressure 15")]
    [InlineData("SufferDamageRatio", "", "0.25", 2, "suffered 1.5")]
    [InlineData("ShootDamageRatio", "", "-0.25", 1, "dealt 0.75")]
    [InlineData("BuffGive", "Poison", "2", 3, "buffs Poison 6, tips 1")]
    [InlineData("BuffGive", "Blessing", "2", 3, "tips 2")]
    [InlineData("ChangeSkillList", "Mend", "", 1, "skills Mend:/:-1:-1")]
    [InlineData("SkillDataChange", "Cut|1,2|3|4|1", "", 1, "skills Cut:1,2/3:4:1 Mend:/:-1:-1")]
    [InlineData("FightBack", "", "", 1, "")]
    public void An_ability_changes_its_character(string ability, string param, string extraParam, int multiplier, string expected)
    {
        // The lost 60 HP leave room for healing, and the shield shows that damage uses it up
        // first: in the HpPlus row with -10 and -20, Ann loses 10 in all, 5 from the shield and 5
        // from her HP.
        var ann = Join(Ann, slot: 0);
        ann.runData.ReduceHp(60);
        ann.runData.AddBlock(5);
        // Blessing is tagged Good, so its row ends with tips 2 and no buff, while Poison, tagged
        // Bad, arrives with 2 times 3 layers.
        ann.runData.AddImmuneBuffTag("Good");
        // Changes names the watched values that differ afterwards, so the comparison also fails on
        // a side effect that the row doesn't list. For "10,20,0" the draw gives 10 + 0.384 * 10 =
        // 13.84, of which 13 arrive: HP 60 becomes 73. If the first number is 0, as in
        // "0,20,0.25", nothing is drawn.
        Assert.Equal(expected, Changes(ann, context =>
        {
            // Only the second Vampire row needs these two damages: they add up to 80, half of that
            // is 40, and HP goes from 60 to 100. Describe has no entry for them, so they don't
            // disturb the other rows.
            context.AddDamage(ann, -30);
            context.AddDamage(ann, -50);
            // The multiplier doesn't reach all abilities. GiveBlock 20 with 3 adds 60 to the
            // shield of 5, but OmitAction 2 with 3 still omits 2.
            return KZBattleAbility.DoAbility(ann, ann, ability, param, extraParam, 0, 0, context, multiplier);
        }));
    }

    // The letters are heroes, and x and y are enemies. It is a's turn. A skill of b has x and y as targets and is hitting y. The ability's
    // source is c, and its target d.
    [Theory]
    [InlineData(0, 0, "d")]
    [InlineData(1, 0, "y")]
    [InlineData(2, 0, "b")]
    [InlineData(4, 0, "c")]
    [InlineData(5, 0, "a")]
    [InlineData(0, 1, "abcd")]
    [InlineData(0, 2, "xy")]
    [InlineData(1, 2, "abcd")]
    [InlineData(0, 3, "abc")]
    [InlineData(0, -1, "")]
    public void An_ability_reaches_whom_its_row_names(int target, int range, string expected)
    {
        Place("abcd");
        Heroes['x'] = Join(Ann, 0, isLeft: false);
        Heroes['y'] = Join(Ann, 1, isLeft: false);
        // The turn starts after everybody has joined. The speeds are equal, so a, who joined
        // first, is the one that target 5 finds.
        StartTurn();
        // The index counts from 0, so 1 means y, the second entry. Target 1 reads that entry, and
        // target 2 reads the source of the skill, which differs here from the source of the
        // ability.
        var context = new KZBattleSkillContext
        {
            iSourceId = Heroes['b'].instanceId, iTargetsId = [Heroes['x'].instanceId, Heroes['y'].instanceId], targetIndex = 1,
        };
        // The target number first picks one character, and the range then goes out from there: 1
        // is the whole side, 2 the opposite side, 3 the side without the picked one, and -1
        // nobody. Target 1 with range 2 starts from the enemy y and therefore reaches the heroes
        // abcd.
        KZBattleAbility.DoAbility(Heroes['c'], Heroes['d'], "GiveBlock", "", "1", target, range, context, 1);
        // Nobody had a shield before, so having one marks a character as reached.
        Assert.Equal(expected, string.Concat(Heroes.Where(hero => hero.Value.runData.hasBlock).Select(hero => hero.Key)));
        // The context keeps the last character that was reached, so the last expected letter also
        // checks the order. With nobody reached, the id stays 0.
        Assert.Equal(expected == "" ? 0 : Heroes[expected[^1]].instanceId, context.lastAbilityTargetInstID);
    }

    // Each letter is a hero. While a skill hits its second target, c takes that one's place. "!" is added if the row's show for that plays.
    [Theory]
    [InlineData("ab", "", "ac!")]
    [InlineData("cb", "", "cb")]
    [InlineData("ab", "IgnoreTargetChange", "ab")]
    [InlineData("ab", "Suicide", "ab")]
    public void A_guard_takes_the_place_of_the_current_target(string targets, string before, string expected)
    {
        Place("abc.");
        var guard = Heroes['c'];
        var context = new KZBattleSkillContext { iTargetsId = [.. targets.Select(name => Heroes[name].instanceId)], targetIndex = 1 };
        // The guard uses this ability on itself beforehand. After Suicide it is dead, and a dead
        // guard takes nobody's place.
        if (before != "") KZBattleAbility.DoAbility(guard, guard, before, "", "", 0, 0, context, 1);
        var row = new SDBattleTrigger
        {
            ID = "X", AbilityID = "TargetChange", AbilityTarget = 0, AbilityRange = 0, PreSkillShowID = "Show",
        };
        // The show is named in the row, which DoAbility doesn't get, so this goes through
        // ProcessAbility.
        KZBattleTrigger.ProcessAbility(row, guard, guard, context, 1);
        string after = string.Concat(context.iTargetsId.Select(id => Heroes.First(hero => hero.Value.instanceId == id).Key));
        // The list of shows is null until one is added, so it tells whether the guard's show
        // played. It must stay null when the targets stay as they were.
        Assert.Equal(expected, context.buffIconShowMapIds is null ? after : after + "!");
    }

    // Ann has Poison, tagged Bad, and Blessing, tagged Good. Expected are her buffs with their layers, then her neighbour's.
    [Theory]
    [InlineData("BuffRemove", "2,Bad", "", "Blessing 1 | ")]
    [InlineData("BuffRemove", "1,0", "", " | ")]
    [InlineData("BuffMove", "1,Ba,0,3", "", "Blessing 1 | Poison 2")]
    [InlineData("BuffMove", "1,Ba,0,1", "", "Poison 2 Blessing 1 | Poison 2")]
    [InlineData("ChangeBuffLayers", "Poison,1", "-5", "Blessing 1 | ")]
    [InlineData("ChangeBuffLayers", "Poison,2", "3", "Poison 6 Blessing 1 | ")]
    [InlineData("ChangeBuffLayers", "Poison,3", "5", "Poison 5 Blessing 1 | ")]
    public void An_ability_changes_the_buffs_of_its_character(string ability, string param, string extraParam, string expected)
    {
        KZCharacterBase[] people = [Join(Ann, 0), Join(Ann, 1)];
        people[0].buffContainer.AddBuff(SDBattleBuff.GetElement("Poison")!, 2, null);
        people[0].buffContainer.AddBuff(SDBattleBuff.GetElement("Blessing")!, 1, null);
        Registry.TickObjects(0);
        // The last two numbers of BuffMove work like a target and a range. Range 3 is the side
        // without Ann, so Poison leaves her for the neighbour; range 1 is the whole side, so she
        // gets it back as well. The multiplier 2 doesn't touch ChangeBuffLayers with 3: it sets 5
        // layers, not 10. A count that falls below 1, as 2 layers with -5 do, ends the buff.
        KZBattleAbility.DoAbility(people[0], people[0], ability, param, extraParam, 0, 0, null, 2);
        // A buff that has ended is only marked at first and is dropped on a tick, so without this
        // one it could still be listed.
        Registry.TickObjects(0);
        Assert.Equal(expected, string.Join(" | ", people.Select(
            person => string.Join(' ', person.buffContainer.GetExistBuffList().Select(buff => $"{buff.sBuffId} {buff.iCurLayer}")))));
    }

    [Fact]
    public void Who_resists_a_buff_is_noted()
    {
        var ann = Join(Ann, slot: 0);
        var context = new KZBattleSkillContext();
        // Two tags are given in one parameter. Poison carries the second, Bad, so the test would
        // fail if only the first were read.
        KZBattleAbility.DoAbility(ann, ann, "ImmuneBuff", "Good,Bad", "", 0, 0, context, 1);
        var result = KZBattleAbility.DoAbility(ann, ann, "BuffGive", "Poison", "1", 0, 0, context, 1);
        Registry.TickObjects(0);
        // Tips 2 is the same answer that a tag set by AddImmuneBuffTag leads to, and no buff may
        // be left in the list.
        Assert.Equal((2, 0), (result!.iTipsTag, ann.buffContainer.GetExistBuffList().Count));
        Assert.Equal(["Poison"], context.immutesBuffs![ann.instanceId]);
    }

    [Fact]
    public void A_skill_goes_on_with_a_changed_copy_of_its_casters_row()
    {
        var ann = Join(Ann, slot: 0);
        var own = ann.runData.GetSkillDataByID("Cut")!;
        // This value is set on Ann's own row, so finding it in the changed data proves that the
        // copy was made from her row and not from elsewhere.
        own.TriggerID = "Hurt";
        var context = new KZBattleSkillContext { sSkillId = "Cut", iSourceId = ann.instanceId };
        var row = new SDBattleTrigger
        {
            ID = "X", AbilityID = "SkillHitDataChange", AbilityPara = "2,1,3", AbilityTarget = 0, AbilityRange = 0,
        };
        // ProcessAbility only returns the changed data; HandleReturn puts it into the context,
        // where the skill finds it. The parameter "2,1,3" fills SkillHitType, SkillHit and AtkMod
        // in that order.
        KZBattleTrigger.HandleReturn(KZBattleTrigger.ProcessAbility(row, ann, ann, context, 1), context);
        var changed = context.changedSkillData!;
        Assert.Equal((2, 1f, 3f, "Hurt"), (changed.SkillHitType, changed.SkillHit, changed.AtkMod, changed.TriggerID));
        // The change belongs to this one use of the skill, so the caster's row must keep its old
        // AtkMod.
        Assert.NotEqual(3, own.AtkMod);
    }

    [Fact]
    public void New_skills_come_with_the_talents_and_a_new_shape_with_its_skills()
    {
        var (ann, ben) = (Join(Ann, slot: 0), Join(Ann, slot: 1));
        var context = new KZBattleSkillContext { iSourceId = ann.instanceId };
        // The talent has to be there before the skills change, because the new skill gets the
        // talent's trigger appended to its SelfTriggerID, after a "|".
        ann.runData.AddTalent("Rest", "Rest");
        KZBattleAbility.DoAbility(ann, ann, "ChangeSkillList", "Mend", "", 0, 0, context, 1);
        Assert.EndsWith("|s", Assert.Single(ann.runData.skillDataList).SelfTriggerID);

        List<KZSysEventType> heard = [];
        foreach (var type in (KZSysEventType[])[KZSysEventType.BATTLE_SUMMON, KZSysEventType.BATTLE_BUFF_UPDATE_LAYER])
            KZSysEventMgr.RegEvent(type, _ => heard.Add(type));
        KZBattleAbility.DoAbility(ann, ann, "Link", "1", "", 0, 0, context, 1);
        // ChangeSkillList had left only Mend, so Cut can only have come back with the new shape.
        Assert.Equal(["Cut", "Mend"], ann.runData.skillDataList.Select(static skill => skill.ID));
        Assert.Equal([KZSysEventType.BATTLE_SUMMON, KZSysEventType.BATTLE_BUFF_UPDATE_LAYER], heard);

        // Ann took her shape before this flag was set and Ben takes his after it, which is why
        // only his model is hidden below.
        KZBattleStatus.isSkilling = true;
        KZBattleAbility.DoAbility(ann, ben, "Link", "1", "", 0, 0, context, 1);
        // The context keeps the caster apart from the others: Ann is the source and has a field of
        // her own, while Ben is listed by his instance id.
        Assert.Equal(1, context.selfShapedCharacter);
        Assert.Equal([ben.instanceId], context.targetShapedCharacters);
        // During a skill the new model stays hidden until the cutscene shows it.
        Assert.Equal((true, false), (IsShown(ann), IsShown(ben)));

        // A hidden model is still there but scaled to zero, so its scale is what has to be
        // checked.
        static bool IsShown(KZCharacterBase character) => character.GetPrefabtransByModelID(1)!.LocalScale != Engine.Vector3.Zero;
    }

    [Fact]
    public void An_ability_changes_how_its_character_idles()
    {
        var ann = Join(Ann, slot: 0);
        Step();
        // A first number of 1 puts Attack in the place of Idle. The call with 0 and the same two
        // names takes that back, and then no entry may remain in ChangedAnims.
        KZBattleAbility.DoAbility(ann, ann, "AniChange", "1,Idle,Attack", "", 0, 0, null, 1);
        Step(6);
        Assert.Equal("Attack", Shown(ann.prefabTrans));
        KZBattleAbility.DoAbility(ann, ann, "AniChange", "0,Idle,Attack", "", 0, 0, null, 1);
        Assert.Empty(ann.ChangedAnims);
    }

    [Fact]
    public void A_changed_animation_ends_with_the_battle()
    {
        var ann = Join(Ann, slot: 0);
        KZBattleAbility.DoAbility(ann, ann, "AniChange", "1,Idle,Attack", "", 0, 0, null, 1);
        Step();
        // Nothing takes the change back by an ability here; leaving the battle alone must remove
        // the replaced clip and bring back the usual idle animation.
        Battle.OnExitBattle();
        Step(6);
        Assert.Equal(("Common_Idle", null), (Shown(ann.prefabTrans), ann.playableGraphComponent!.GetClipByName("Idle")));
    }

    [Fact]
    public void The_dead_are_not_healed()
    {
        var ann = Join(Ann, slot: 0);
        // Suicide has to come first, so that both ways of healing meet a character with no HP.
        // HpPlus needs three numbers, hence its own parameter.
        foreach (string ability in (string[])["Suicide", "HpPlus", "Vampire"])
            KZBattleAbility.DoAbility(ann, ann, ability, "1", ability == "HpPlus" ? "9,9,1" : "9", 0, 0, null, 1);
        Assert.True(ann.runData.IsHpDead);
    }

    // Place explains how the party is written, and Drawn how it is after the abilities. Those joined by "&" are used at once; ";" waits
    // until all heroes have reached their new slots. "close" fills the gaps.
    [Theory]
    [InlineData("abcd", "a KnockMove 1 & b KnockMove 2", "bacd")]
    [InlineData("abcd", "d KnockMove -9", "dabc")]
    [InlineData("abc.", "a Shuffle 2", "bac.", 1)]
    [InlineData("abc.", "a Shuffle 0", "abc.", 1)]
    [InlineData("aabc", "a Shuffle 3", "baac", 1)]
    [InlineData("abc.", "b Prison & b Prison & b Release & b Release", "abc.")]
    [InlineData("abcd", "b Prison & a KnockMove 1 ; b KnockMove 1", "a.cd")]
    [InlineData("aabc", "a Prison ; close ; a Release", "bcaa")]
    [InlineData("aab.", "a Prison ; close ; b Call 1|Anns,Anns ; a Release", "*baa", 1)]
    [InlineData("aa..", "a Summon Anns,1 & a Summon Ogres,1", "aa*.", 2)]
    [InlineData("aabc", "a Summon Anns,1", "aabc")]
    [InlineData("abc.", "c Prison & a Summon Ogres,1 & c Release", "abc.", 1)]
    [InlineData("aa..", "a Link 1 & a Summon Anns,1", "a*..", 1)]
    [InlineData("abc.", "a KnockMove 1 & a Summon Anns,1", "bac.", 1)]
    [InlineData("a...", "a Summon Anns,1 & a DeSummon 1 & a DeSummon 0", "a+..", 1)]
    [InlineData("ab..", "a Call 0|Anns", "*ab.", 1)]
    [InlineData("ab..", "a Call 4|Anns", "a*b.", 1)]
    [InlineData("aab.", "a Call 2|Anns", "aa*b", 1)]
    [InlineData("ab..", "b Call 1|Ogres,Anns", "**ab", 1)]
    [InlineData("ab..", "b Call 1|Anns,Ogres,Anns", "*ab.", 2)]
    [InlineData("abcd", "a Call 1|Anns", "abcd")]
    [InlineData("abc.", "a KnockMove 1 & a Call 1|Anns", "bac.", 1)]
    [InlineData("abc.", "a Link 2", "aabc")]
    [InlineData("abcd", "a Link 2", "abcd")]
    [InlineData("aabc", "a Link 1", "ab.c")]
    public void An_ability_moves_a_side(string before, string acts, string after, int draws = 0)
    {
        Place(before);
        // Moves are carried out by the current round, so one must exist before the first ability
        // is used.
        var round = NewRound();
        // While a move is going on, another one is ignored: after "a KnockMove 1" the party is
        // bacd, and "b KnockMove 2" in the same step changes nothing. Only a new step, after
        // everybody has arrived, can move somebody again.
        foreach (string step in acts.Split(" ; "))
        {
            foreach (string act in step.Split(" & "))
            {
                if (act == "close")
                {
                    // Gaps stay until this is called. From "aabc" with a in prison, b and c move
                    // up to slots 0 and 1, and a returns behind them to slots 2 and 3.
                    round.DoDeadMoving();
                    continue;
                }
                string[] words = act.Split(' ');
                var hero = Heroes[words[0][0]];
                // Prison and Release have no third word, so they get null as their parameter. A
                // prisoner's slots stay reserved: in "aab." with a in prison, b calls two Anns,
                // but only one joins, because a still needs two of the four slots.
                KZBattleAbility.DoAbility(hero, hero, words[1], words.ElementAtOrDefault(2), "", 0, 0, null, 1);
            }
            EndMoves(round);
        }
        // The draws show how far a call got. "b Call 1|Anns,Ogres,Anns" on "ab.." places an Ann,
        // then draws an ogre that needs two slots where one is free, and stops there: two draws,
        // and the last Ann isn't tried although she would fit.
        Assert.Equal((after, draws), (Drawn(), Battle.sharedRandom.Draws));
    }

    [Fact]
    public void What_begins_with_a_new_member_summons_nobody_to_its_slot()
    {
        var caller = Join(Ann, 0, isLeft: false);
        NewRound();
        // This callback runs while the first summoned enemy is joining, so the second summon
        // happens in the middle of the first.
        KZGameBattleBooter.battleLuaObjCallbacks["AddMonsterFog"] = _ =>
        {
            // The callbacks are cleared before the second summon; if that one did add somebody, it
            // would otherwise start a third, and so on.
            KZGameBattleBooter.battleLuaObjCallbacks.Clear();
            Summon();
        };
        Summon();
        // The caller stands in slot 0 and a single new enemy in slot 1, so the inner summon has
        // put nobody on top of it.
        Assert.Equal([0, 1], Battle.EnemyRoundPlayers.Values.Select(static enemy => (int)enemy.runData.battleStandPos));

        void Summon() => KZBattleAbility.DoAbility(caller, caller, "Summon", "Anns,1", "", 0, 0, null, 1);
    }

    [Fact]
    public void What_abilities_add_to_attributes_ends_with_the_battle_or_with_its_buff()
    {
        var ann = Join(Ann, slot: 0);
        var data = ann.runData;
        var ofLevel = new KZBattleFunctionReturn();
        // This change is made outside DoAbility and outlasts the battle. Atk goes from 10 to 1010,
        // then to 1015 by ChangeAttr and to 1019 by Braced, which adds 4.
        KZBattleAbility.ChangeCharacterAttr(ref ofLevel, data, KZCharacterAttrType.Atk, 1, 1000);
        Do("ChangeAttr", "Atk,1", "5");
        KZBattleStatus.isHpChange = false;
        Do("ChangePressure", "1", "7");
        Assert.True(KZBattleStatus.isHpChange);
        Do("OmitAction", "", "1");
        Do("BuffGive", "Braced", "1");
        data.AdditionalSpeed = 3;
        Assert.Equal(1019, data.GetAttrTotalValue(KZCharacterAttrType.Atk));

        data.OnFinishBattle();
        // Only the 5 of ChangeAttr are gone. The 4 of Braced stay as long as the buff does and end
        // with it below, which leaves 1010.
        Assert.Equal(1014, data.GetAttrTotalValue(KZCharacterAttrType.Atk));
        // Pressure is kept after the battle, while omitted actions and additional speed go back to
        // 0.
        Assert.Equal((7, 0, 0), (data.iCurPressure, data.iDelayActionCount, data.AdditionalSpeed));
        data.buffContainer.RemoveBuff("Braced");
        Assert.Equal(1010, data.GetAttrTotalValue(KZCharacterAttrType.Atk));

        void Do(string ability, string param, string extraParam) =>
            KZBattleAbility.DoAbility(ann, ann, ability, param, extraParam, 0, 0, null, 1);
    }

    // Ann has 60 of 120 HP.
    [Theory]
    [InlineData(1, 50)]
    [InlineData(3, 200)]
    public void A_change_of_HP_that_ends_leaves_the_maximum_as_it_was(int changeType, float value)
    {
        var data = Join(Ann, slot: 0).runData;
        data.ReduceHp(60);
        var result = new KZBattleFunctionReturn();
        // ChangeCharacterAttr returns a reference to what it added, and RemoveAttrByRef takes
        // exactly that back. Type 1 adds 50 to both HP and maximum, and type 3 sets both to 200;
        // afterwards HP must be 60 again, not the full 120.
        data.RemoveAttrByRef(KZBattleAbility.ChangeCharacterAttr(ref result, data, KZCharacterAttrType.HP, changeType, value));
        Assert.Equal((60, 120), (data.iCurHp, data.iMaxHp));
    }

    [Fact]
    public void Who_is_still_imprisoned_at_the_end_stands_behind_the_others()
    {
        var (ogre, ann) = (Party.GetCharacterByChId(Ogre)!, Party.GetCharacterByChId(Ann)!);
        foreach (var member in (KZCharacterData[])[ann, ogre]) Battle.AddPlayer(Factory.CreateMateWithID(member, usingDirectorAPI: true)!);
        ogre.runtimeData.SetBattlePosition(1);
        // A slot of -1 means that the character stands nowhere, as in prison.
        ann.runtimeData.SetBattlePosition(-1);
        Battle.OnExitBattle();
        var slots = new Dictionary<int, int>();
        KZGameBattleMgr.RefreshBattlePos(slots.Add);
        // The big ogre moves up to slot 0 and fills 0 and 1, so the first slot free for Ann is 2.
        // Her party data gets the same slot.
        Assert.Equal((0, 2, 2), (slots[ogre.iInstanceID], slots[ann.iInstanceID], ann.iPos));
    }

    [Theory]
    [InlineData("Missing", "", "", "unknown ability id = Missing")]
    [InlineData("UnLink", "", "", "unknown ability id = UnLink")]
    [InlineData("ChangeAttr", "Atk,9", "5", "unknown changeType 9", 0)]
    [InlineData("ChangeAttr", "Attack,1", "5", "there is no attribute 'Attack': SDBattleTrigger X, AbilityPara \"Attack,1\"")]
    [InlineData("ChangeAttr", "Atk", "5", "DoChangeAttr() error parameter length: SDBattleTrigger X, AbilityPara \"Atk\"")]
    [InlineData("HpPlus", "", "5,x,0", "'x' is no number: SDBattleTrigger X, AbilityPara \"\", AbilityMultiplyPara \"5,x,0\"")]
    [InlineData("GiveBlock", "", "", "a number is missing")]
    [InlineData("Shuffle", "-1", "", "a distance can't be negative")]
    [InlineData("BuffGive", "Lost", "1", "DoBuffGive() sdBuff is null")]
    [InlineData("Link", "99", "", "SDCharacter has no row 99", 0)]
    public void A_faulty_parameter_is_logged_once_and_does_nothing(
        string ability, string param, string extraParam, string error, int range = 1)
    {
        var ann = Join(Ann, slot: 0);
        // A second hero makes range 1 reach two characters, so an error that was logged for each
        // of them would show up twice.
        Join(Ann, slot: 1);
        var row = new SDBattleTrigger
        {
            ID = "X", AbilityID = ability, AbilityPara = param, AbilityMultiplyPara = extraParam, AbilityTarget = 0, AbilityRange = range,
        };
        string changes = Changes(ann, context => KZBattleTrigger.ProcessAbility(row, ann, ann, context, 1));
        // A faulty parameter may still return the tips tag 3, but no value of the character or of
        // the context may differ.
        Assert.Contains(changes, new[] { "", "tips 3" });
        AssertErrors(error);
    }
}
