/*
 * Goes through the battle tables of the sample package and looks up each id and picture path that
 * their rows name. Every reference is passed to Expect with the lookup of the table it points
 * into, or to ExpectPicture. What isn't found gathers in Missing, which is asserted once at the
 * end, so one run reports all the gaps.
 */
using System.Linq;
using KZ;
using Xunit;

namespace Tests;

/// <summary>A battle ignores missing things that its tables name, so they wouldn't be noticed in the sample.</summary>
public sealed class SampleBattleTableTests(SamplePackage sample) : TableReferences, IClassFixture<SamplePackage>
{
    [Fact]
    public void All_that_the_battle_tables_name_exists()
    {
        // Only the tables are needed, so no scene is named. They are started after the game that
        // holds their package.
        using var game = new TestGame(options => options with { Package = sample.File, Scene = "" });
        TestTables.Start();

        foreach (var row in Rows<SDCharacter>(SDCharacter.GetIntEleMap()))
        {
            Expect(row.ID, SDBattleSkill.GetElement, row.Skills, row.AllSkills);
            Expect(row.ID, SDPassiveSkill.GetElement, row.PassiveSkills);
            Expect(row.ID, SDBattleBuff.GetElement, row.BornBuffs);
        }
        foreach (var row in Rows<SDBattleSkill>(SDBattleSkill.GetStrEleMap()))
        {
            Expect(row.ID, SDBattleTrigger.GetElement, row.SelfTriggerID, row.PreTriggerID, row.TriggerID, row.AfterDamageTriggerID);
            Expect(row.ID, SDBattleReel.GetElement, row.ExprID);
            Expect(row.ID, SDTipEvent.GetElement, row.HPEffectID);
            // This column holds only the name of the icon, so the folder is put before it. The
            // icons of items and equipment are passed on as they stand.
            ExpectPicture(row.ID, $"BundleResources/UI/BattleIcon/SkillIcon/{row.SkillIcon}");
        }
        foreach (var row in Rows<SDPassiveSkill>(SDPassiveSkill.GetStrEleMap()))
        {
            Expect(row.ID, SDBattleTrigger.GetElement, row.TriggerID);
            Expect(row.ID, SDBattleCheck.GetElement, row.CheckID);
            ExpectPicture(row.ID, $"BundleResources/UI/BattleIcon/SkillIcon/{row.SkillIcon}");
        }
        foreach (var row in Rows<SDBattleTrigger>(SDBattleTrigger.GetStrEleMap()))
        {
            Expect(row.ID, SDBattleCheck.GetElement, row.CheckID);
            Expect(row.ID, SDUIShow.GetElement, row.PreSkillShowID);
            // Entries are parted by bars and their fields by commas, and the last field is the
            // tip. "1,2,Glow|Spark" gives Glow and Spark.
            Expect(row.ID, SDTipEvent.GetElement, [.. row.SkillUIDynamicEvent.Split('|').Select(static tip => tip.Split(',')[^1])]);
            // What AbilityPara means depends on the ability. It is looked up as a buff or a skill
            // just for these two.
            if (row.AbilityID == "BuffGive") Expect(row.ID, SDBattleBuff.GetElement, row.AbilityPara);
            if (row.AbilityID == "ChangeSkillList") Expect(row.ID, SDBattleSkill.GetElement, row.AbilityPara);
        }
        foreach (var row in Rows<SDBattleBuff>(SDBattleBuff.GetStrEleMap()))
        {
            Expect(row.ID, SDBattleTrigger.GetElement, row.SingleTriggerID, row.LayersTriggerID);
            Expect(row.ID, SDBattleCheck.GetElement, row.CheckID);
            Expect(row.ID, SDTipEvent.GetElement, row.HPEffectID, row.BufEffectID);
            Expect(row.ID, SDUIFrame.GetElement, row.BufIconID);
            // If the frame itself is missing, the line before has already looked it up, and the
            // null-conditional access keeps this one from throwing.
            ExpectPicture(row.ID, SDUIFrame.GetElement(row.BufIconID)?.FrameFormat);
        }
        foreach (var row in Rows<SDCharacterTalent>(SDCharacterTalent.GetStrEleMap()))
            Expect(row.ID, SDBattleTrigger.GetElement, row.CharacterTrigger, row.AddSkillTriggerID, row.AddSkillAfterDamageTriggerID);
        foreach (var row in Rows<SDItemProps>(SDItemProps.GetIntEleMap()))
        {
            Expect(row.ID, SDBattleTrigger.GetElement, row.Trigger);
            Expect(row.ID, SDTipEvent.GetElement, row.HPEffectID);
            ExpectPicture(row.ID, row.Icon);
        }
        foreach (var row in Rows<SDEquip>(SDEquip.GetIntEleMap()))
        {
            Expect(row.ID, SDBattleBuff.GetElement, row.EquipBuffID);
            ExpectPicture(row.ID, row.Icon);
        }
        foreach (var row in Rows<SDTipEvent>(SDTipEvent.GetStrEleMap())) Expect(row.ID, SDEffectTrigger.GetElement, row.EffectTriggerID);
        // Despite its name, ResPath is looked up here as the id of an effect trigger.
        foreach (var row in Rows<SDUIShow>(SDUIShow.GetStrEleMap())) Expect(row.ID, SDEffectTrigger.GetElement, row.ResPath);

        // A battle names a pack, which is a column of these tables and not their key. GetElement
        // can't find it, so the rows are listed once and searched, and one row with that pack is
        // enough.
        var monsters = Rows<SDChapterMonster>(SDChapterMonster.GetIntEleMap());
        var drops = Rows<SDDropPack>(SDDropPack.GetIntEleMap());
        var reels = Rows<SDChapterReel>(SDChapterReel.GetStrEleMap());
        foreach (var row in Rows<SDChapterBattle>(SDChapterBattle.GetStrEleMap()))
        {
            Expect(row.ID, pack => monsters.FirstOrDefault(monster => monster.MonsterID == pack), row.MonsterID);
            Expect(row.ID, pack => drops.FirstOrDefault(drop => drop.DropPackID == pack), row.DropID);
            Expect(row.ID, package => reels.FirstOrDefault(reel => reel.ReelPackageID == package), row.BTReelShow);
        }
        // The lookup gets its id as text, while characters are found by number, hence the way
        // through a string and back.
        foreach (var row in monsters) Expect(row.SN, static id => SDCharacter.GetElement(int.Parse(id)), $"{row.CharactID}");
        Assert.Empty(Missing);
    }
}
