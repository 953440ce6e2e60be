/*
 * Tests how the factory turns table rows, party records and objects placed by the scripts into
 * heroes, monsters, bosses and pets, and what it leaves behind when that fails. Creating a
 * character finds its row and model, fills its run data with skills, talents and buffs, and enters
 * it in the registry. Attaching instead uses an object that already has a model and may do so for
 * one battle after another, so those tests repeat the call and look for remains of the earlier
 * round. Tests change table rows, configuration values and script callbacks before the call that
 * reads them.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using KZ;
using Xunit;

namespace Tests;

public class EntityFactoryTests(CharacterPackage package) : CharacterGame(package)
{
    /// <summary>
    /// The first two values are the current and the maximum health, 40 and 90, as the attached hero
    /// shows below.
    /// </summary>
    static readonly float[] s_attrs = [40, 90, 7, 1, 0, 0, 0, 5, 1, 0];

    [Fact]
    public void A_level_gets_its_hero_boss_and_pet()
    {
        Factory.m_vHeroSpawnPoint = new(4, 1, 0);
        var hero = (KZCharacterHero)Factory.CreateMainHeroByConf()!;
        Assert.Same(hero, Registry.GetHero());
        // The party's record and the hero must share one object, or changes in the level would not
        // reach the party.
        Assert.Same(Party.GetMainHeroData()!.runtimeData, hero.runData);
        Assert.Equal(("Nessa-MainHero", Factory.m_vHeroSpawnPoint), (hero.Name, hero.Transform.Position));
        Assert.Equal(Vector3.One, hero.prefabTrans!.LocalScale);
        Assert.True(hero.isMainHero && hero.isLevelHero && !hero.IsUsingDirectorApi);
        // Going back down a floor must not lower the highest floor reached.
        hero.curFloor = 3;
        hero.curFloor = 2;
        Assert.Equal(3, hero.maxFloor);

        var boss = Factory.CreateMonsterBoss()!;
        Assert.Same(boss, Registry.GetLevelBoss());
        Assert.Equal(("2", KZEntityType.Monster, new Vector3(-1, 1, 1)), (boss.Name, boss.entityType, boss.Transform.LocalScale));
        Assert.Equal(("Bare", new Vector3(1, 2, 3)), (boss.prefabTrans!.Name, boss.prefabTrans.LocalScale));
        Assert.Equal(250, boss.Transform.LocalEulerAngles.y, 0.001f);

        var crow = Factory.CreateCrow()!;
        Assert.Same(Registry.GetRoot!.Transform.Find("Nessa_Crow"), crow.Transform.Parent);
        Assert.Equal((Factory.m_vHeroSpawnPoint, new Vector3(2, 2, 2)), (crow.Transform.Position, crow.Transform.LocalScale));

        // A boss ID of 0 means that the level has no boss, which gives null without an error.
        SDConfig.GetElement("LevelBossID")!.ConfigValue = "0";
        Assert.Null(Factory.CreateMonsterBoss());
        SDConfig.GetElement("InitHeroModel")!.ConfigValue = "2";
        Assert.Equal("Bare", Factory.CreateMainHeroByConf()!.prefabTrans!.Name);
    }

    [Fact]
    public void Heroes_and_monsters_of_a_battle_begin_facing_left()
    {
        Assert.Equal(-1, Hero().Transform.Forward.x, 0.001f);
        Assert.Equal(-1, Factory.CreateMonsterWithId(Ann, true)!.Transform.Forward.x, 0.001f);
    }

    /// <summary>
    /// The three rows fail at different depths: no character row, a character whose model row is
    /// missing, and a model row whose asset can't be loaded.
    /// </summary>
    [Theory]
    [InlineData(77, "SDCharacter has no row 77")]
    [InlineData(6, "SDCharacterModel has no row 99")]
    [InlineData(7, "model '0' can't be loaded")]
    public void A_missing_row_or_model_gives_no_character_and_leaves_nothing(int id, string error)
    {
        Assert.Null(Factory.CreateMonsterWithId(id, true));
        AssertErrors(error);
        // No step comes before this check, so a failed creation may not leave an object even for
        // the rest of the frame.
        Assert.Equal((0, 0), (Registry.Count, Registry.GetRoot!.Transform.ChildCount));
    }

    [Fact]
    public void A_broken_cell_or_a_missing_pet_leaves_nothing()
    {
        // The bad cell throws through to the caller, unlike a missing row, which is logged and
        // gives null. In both cases registry and scene are empty after the next frame.
        Assert.Throws<FormatException>(() => Factory.CreateMonsterWithId(8, true));
        SDConfig.GetElement("NessaPetModel")!.ConfigValue = "5";
        Assert.Null(Factory.CreateCrow());
        AssertErrors("SDCharacterPetModel has no row 5");
        Step();
        Assert.Equal((0, 0), (Registry.Count, Registry.GetRoot!.Transform.ChildCount));
    }

    [Fact]
    public void Unknown_skills_and_talents_are_skipped()
    {
        var monster = Factory.CreateMonsterWithId(9, true)!;
        monster.runData.AddTalent("Flight", "");
        KZEntityFactory.ExecuteTalentTrigger(monster, containsSelfTrigger: false);
        // One bad ID must not stop the rest: each is logged, and the valid passive skill and
        // battle skill are still there.
        AssertErrors("SDPassiveSkill has no row Gone", "SDBattleSkill has no row Lost", "SDCharacterTalent has no row Flight");
        Assert.Equal(("P", "Cut"), (monster.runData.passiveSkillList.Single(), monster.runData.skillDataList.Single().ID));
    }

    [Fact]
    public void Pooled_models_go_to_the_next_characters_in_order()
    {
        SceneObject[] pool = [Model(), Model(), Model(), Model()];
        foreach (var model in pool) Factory.AddPreCreateMonster(model);
        // A pooled model that was destroyed in the meantime is skipped, so the first hero gets the
        // second model.
        SceneObject.DestroyNow(pool[0]);
        Assert.Same(pool[1].Transform, Hero().prefabTrans);
        // Models are handed out by order and not by kind, so the monster gets the next one
        // although it is another character.
        Assert.Same(pool[2].Transform, Factory.CreateMonsterWithId(Ogre, true)!.prefabTrans);
        // Clearing destroys what is left in the pool. The two models in use stay alive, because
        // they belong to characters by now.
        Factory.ClearPreCreateMonster();
        Assert.NotSame(pool[3].Transform, Hero().prefabTrans);
        Step();
        Assert.Equal([false, true, true, false], pool.Select(model => model != null));
    }

    // The talents edit the skill's list of triggers, which is "100|10" at first.
    [Theory]
    [InlineData("Less", "Less", "100||")]
    [InlineData("Less More", "More Less", "100|||")]
    [InlineData("Swap Less", "Swap Less", "||7|")]
    [InlineData("Less Swap Less", "Less Swap", "|||7")]
    public void Talents_edit_whole_entries_of_the_skill_copies_by_floor(string talents, string order, string triggers)
    {
        var monster = Factory.CreateMonsterWithId(Ann, true)!;
        // Less empties the entry 10, but not the 10 inside 100, and each talent appends one entry,
        // which may be empty. Less gives "100||". Swap empties 100 and appends 7, so Swap then
        // Less goes from "|10|7" to "||7|".
        foreach (string talent in talents.Split(' ').Prepend("Rest")) monster.runData.AddTalent(talent, talent);
        KZEntityFactory.ExecuteTalentTrigger(monster, containsSelfTrigger: false);
        // More runs before Less although it was added later, and a talent that is added twice
        // counts once.
        Assert.Equal("Rest " + order, string.Join(' ', monster.runData.TalentList));
        Assert.Equal(triggers, monster.runData.GetSkillDataByID("Cut")!.TriggerID);
        // The talents work on the monster's own copy, so the table row must still have its first
        // value.
        Assert.Equal("100|10", SDBattleSkill.GetElement("Cut")!.TriggerID);
        var mend = monster.runData.GetSkillDataByID("Mend")!;
        Assert.Equal(("|s", "|p", "|d", ""), (mend.SelfTriggerID, mend.PreTriggerID, mend.AfterDamageTriggerID, mend.AfterSkillTriggerID));
    }

    [Fact]
    public void A_monster_has_its_born_buffs_and_the_scripts_can_put_mist_at_its_feet()
    {
        List<SceneObject> shown = [];
        KZGameBattleBooter.battleLuaObjCallbacks["AddMonsterFog"] = shown.Add;
        SDCharacter.GetElement(Ogre)!.BornBuffs = "Poison|0,Blessing";
        var monster = Factory.CreateMonsterWithId(Ogre, true)!;
        // In a debug battle no mist is requested, so the list holds the first monster alone.
        KZBattleStatus.isDebugBattle = true;
        Factory.CreateMonsterWithId(Ogre, true);
        Step();
        Assert.Equal([monster.Object], shown);
        // Commas separate the buffs. The part after the bar doesn't set the layers, since Poison
        // still has 1.
        Assert.Equal("Poison 1, Blessing 1", Buffs(monster));
    }

    [Fact]
    public void An_attached_hero_has_the_talents_and_equipment_that_the_scripts_name()
    {
        // The scripts are asked by the hero's string ID. The talent is named twice and must be
        // applied once, as "100||" shows.
        KZGameBattleBooter.battleLuaStringFuncs["GetTalent"] = id => id == "ann" ? "Less|Less" : "";
        KZGameBattleBooter.battleLuaStringFuncs["GetEquipList"] = id => id == "ann" ? "1,2" : "";
        SDCharacterTalent.GetElement("Less")!.CharacterTrigger = "Hurt|0|Hurt";
        SDCharacter.GetElement(Ann)!.BornBuffs = "Poison";
        SDEquip.GetElement(2)!.EquipBuffID = "Blessing";
        var placed = new SceneObject();
        Model().Transform.Parent = placed.Transform;

        var hero = Factory.AttachHero(placed, Ann, 500, "ann", battlePos: 1, s_attrs, isMain: true)!;
        Step();
        Assert.Equal(("100||", "Poison 1, Blessing 1"), (hero.runData.GetSkillDataByID("Cut")!.TriggerID, Buffs(hero)));
        // The talent's trigger list names Hurt twice with a 0 between. Each Hurt takes 1 from 40,
        // and the 0 does nothing.
        Assert.Equal(38, hero.runData.iCurHp);
        // Without the self triggers, a second run must not hurt the hero again.
        KZEntityFactory.ExecuteTalentTrigger(hero, containsSelfTrigger: false);
        Assert.Equal(38, hero.runData.iCurHp);
    }

    [Fact]
    public void A_hero_that_was_transformed_is_attached_with_its_own_model_or_a_new_one_of_the_scripts()
    {
        var placed = new SceneObject();
        var own = Model().Transform;
        own.Parent = placed.Transform;
        var hero = Attach();
        var other = KZEntityFactory.AddModel(SDCharacterModel.GetElement(Ogre)!, placed)!;
        hero.SetPrefabTrans(Ogre, other);
        hero.ShowNewestModel();
        // The second attach goes back to the hero's own model. The other one is hidden by a scale
        // of zero instead of being destroyed.
        Attach();
        Assert.Equal((own, Vector3.One, Vector3.Zero), (hero.prefabTrans, own.LocalScale, other.LocalScale));

        var costume = Model().Transform;
        costume.Parent = placed.Transform;
        // A new model in first place is taken as the hero's. Attaching twice shows that the choice
        // doesn't fall back to the older model in the next battle.
        costume.SiblingIndex = 0;
        for (int battle = 0; battle < 2; battle++) Assert.Same(costume, Attach().prefabTrans);

        KZCharacterBase Attach() => Factory.AttachHero(placed, Ann, 500, "ann", battlePos: 1, s_attrs, isMain: true)!;
    }

    [Fact]
    public void A_member_that_was_transformed_has_the_other_model_and_its_clips()
    {
        var data = Record();
        // The record now carries Ogre's attributes. The mate must get Ogre's model and clips but
        // keep Ann's row as its own data.
        data.runtimeData.ReplaceVirginalAttr(SDCharacter.GetElement(Ogre)!);
        var mate = Factory.CreateMateWithID(data, usingDirectorAPI: true)!;
        Step();
        Assert.Equal(("Bare", "Common_Idle", Ann), (mate.prefabTrans!.Name, Shown(mate.prefabTrans), mate.SDData.ID));
    }

    static string Buffs(KZCharacterBase character) =>
        string.Join(", ", character.buffContainer.GetExistBuffList().Select(buff => $"{buff.sBuffId} {buff.iCurLayer}"));

    [Fact]
    public void The_objects_that_an_actor_is_given_replace_its_earlier_ones()
    {
        var objects = new KZAttachDataPrefabs();
        objects.AddAttachData(new());
        objects.SetAttachData([]);
        Assert.Empty(objects.attachDataList);
    }

    [Fact]
    public void Of_two_attached_heroes_on_one_slot_the_first_is_found()
    {
        var first = Hero();
        KZGameAttachedCharacterMgr.getInstance.AddCharacter(first);
        KZGameAttachedCharacterMgr.getInstance.AddCharacter(Hero());
        // The slot is taken once the first hero is added, and a later one doesn't replace it in
        // the lookup.
        Assert.Same(first, KZGameAttachedCharacterMgr.getInstance.GetCharacterByBattlePos(0));
    }

    [Fact]
    public void An_object_of_the_scripts_is_attached_released_and_attached_again()
    {
        var attached = KZGameAttachedCharacterMgr.getInstance;
        var placed = new SceneObject();
        // The placed object has no child yet. The attempt logs an error, gives null and must not
        // spoil the attach that follows on the same object.
        Assert.Null(Factory.AttachHero(placed, Ann, 500, "ann", 1, s_attrs, isMain: true));
        AssertErrors("no model");
        var model = Model().Transform;
        model.Parent = placed.Transform;
        var depth = new PropertyBlock();

        for (int battle = 1; battle <= 2; battle++)
        {
            var hero = Factory.AttachHero(placed, Ann, 500 + battle, "ann", battlePos: 1, s_attrs, isMain: true)!;
            attached.AddCharacter(hero);
            Step(2);
            // The second round must start fresh on the same object: a new instance ID and full
            // starting health, although the first round ended with a death.
            Assert.Equal(($"1_{battle}", 500 + battle, 40, 90), (placed.Name, hero.instanceId, hero.runData.iCurHp, hero.runData.iMaxHp));
            Assert.Equal((false, true, 2), (hero.IsDeadState(), hero.IsReelEventWorking(), hero.runData.skillDataList.Count));
            Assert.True(hero is KZCharacterHero { isMainHero: true, isLevelHero: true, IsActiveTick: true });
            hero.GetBelow<Renderer>()!.GetBlock(depth);
            // The offset set just below would still be there in the second round if attaching
            // didn't reset it.
            Assert.Equal(0, depth.GetFloat("_PixelDepthOffset"));
            hero.DoSetPixelDepth(isReset: false);
            Assert.Equal("Common_Idle", Shown(model));
            Assert.Same(hero, attached.GetCharacterByBattlePos(1));
            // Attaching again must not add the hero to the party a second time.
            Assert.Equal([Ogre, Ann], Party.matesList.Select(member => member.iCharacterID));
            Assert.Same(hero.runData, Party.GetMainHeroData()!.runtimeData);

            // This takes the whole health of 40. The death, its clip and the stopped ticking are
            // what the next attach has to undo.
            hero.runData.AddHp(-40);
            hero.RunStateAnim("Common_Dead", 0, doSetInput: true);
            Step(20);
            hero.IsActiveTick = false;
            attached.ClearAttach();
            // Releasing stops cutscene events and frees the animator, but the hero stays
            // registered. The count is 1 in both rounds, so attaching again adds no second entry.
            Assert.Equal((false, 0, 1), (hero.IsReelEventWorking(), model.Get<Animator>()!.Outputs.Count, Registry.Count));
            Assert.Null(attached.GetCharacterByBattlePos(1));
        }
    }
}
