/*
 * Decides single skills without playing them and looks at the hits, triggers and tips that result.
 * Each test lets Ann and an Ogre join on opposite sides and describes the skill in a table row
 * made on the spot. Decide gives that row to the source, aims it at the target and runs TryDecide.
 * The returned skill holds the hits, and FireHpTip is called on it where the tips are tested.
 */
using System.Collections.Generic;
using System.Linq;
using System.Text;
using Engine;
using KZ;
using Xunit;

namespace Tests;

/// <summary>How a skill is decided, before anything of it is shown.</summary>
public sealed class SkillTests(CharacterPackage package) : BattleRulesGame(package)
{
    // The skill has a trigger or a buff at each of its moments. Each reports its name when it runs.
    [Theory]
    [InlineData(0, "Self Pre Released Struck List Striking Hurting Hurt After Wounded")]
    [InlineData(1000, "Self Pre Released Struck List Striking Hurting After Wounded")]
    public void A_hit_runs_triggers_and_buffs_in_their_order(int shield, string expected)
    {
        var (ann, ogre) = (Join(Ann, slot: 0), Join(Ogre, slot: 0, isLeft: false));
        // All the rows are alike except for the last parameter, which is the trigger's own name.
        // The ChangeFog callback gets that parameter, so told lists the names in the order in
        // which they ran.
        const string Tells = "'TriggerHitTag': 1, 'AbilityTarget': 0, 'AbilityRange': 0, 'AbilityID': 'ChangeFog', 'AbilityPara'";
        string[] names = "Self Pre Released Struck List Striking Hurting Hurt After Wounded".Split(' ');
        string rows = TestTables.Json(string.Join('\n', names.Select(static name => $"{name}:{Tells}: '{name}'")));
        SceneObject.FindAll<StaticDataManager>().First().LoadText(nameof(SDBattleTrigger), Encoding.UTF8.GetBytes(rows));
        // These six names are run by buffs, tied to a phase or to an occasion. Self, Pre, List and
        // After are named by the skill row itself.
        Give(ann, "Released", KZBuffPhase.PreTrigger);
        Give(ann, "Striking", KZBuffPhase.Trigger);
        Give(ann, "Hurting", occasion: KZBuffOppo.Attack);
        Give(ogre, "Struck", occasion: KZBuffOppo.BeAttacked);
        Give(ogre, "Hurt", occasion: KZBuffOppo.BeDirectHurt);
        Give(ogre, "Wounded", KZBuffPhase.AfterDamageTrigger);
        Registry.TickObjects(0);
        // A shield of 1000 takes the whole blow, so Hurt, which waits for direct damage, is
        // missing from the second case. Wounded runs all the same.
        ogre.runData.AddBlock(shield);

        List<string> told = [];
        KZGameBattleBooter.battleLuaStrCallbacks["ChangeFog"] = told.Add;
        Decide(ann, ogre, new()
        {
            ID = "Blow", SkillHitType = 1, HitCounts = 1, AtkMod = 1, SkillCrit = -1,
            SelfTriggerID = "Self", PreTriggerID = "Pre", TriggerID = "List", AfterDamageTriggerID = "After",
        });
        Assert.Equal(expected.Split(' '), told);
    }

    [Fact]
    public void One_critical_hit_makes_the_whole_skill_critical()
    {
        var row = new SDBattleSkill { ID = "Flurry", SkillHitType = 1, HitCounts = 4, AtkMod = 0.1f, SkillCrit = 0.25f, CritDmgMod = 2 };
        var skill = Decide(Join(Ann, slot: 0), Join(Ogre, slot: 0, isLeft: false), row);
        // The draw must contain a critical hit followed by a plain one. Otherwise the next
        // assertion wouldn't show that a later plain hit leaves the skill critical.
        Assert.Contains(skill.Hits.SkipWhile(static hit => hit.Type != KZSkillHitType.Crit), static hit => hit.Type == KZSkillHitType.Hit);
        Assert.Equal(KZSkillHitType.Crit, skill.skillContex.skillHitTag);
    }

    [Theory]
    [InlineData("Hurt")]
    [InlineData("Hurt,Strong")]
    public void Damage_that_sinks_with_each_stroke_ends_at_none(string triggers)
    {
        foreach (var (id, ability) in new[] { ("Hurt", "SufferDamageRatio"), ("Strong", "ShootDamageRatio") })
        {
            var row = SDBattleTrigger.GetElement(id)!;
            row.AbilityID = ability;
            // Each stroke lowers the ratio by another 0.75: from 1 to 0.25, then to -0.5, which
            // must count as none. With both abilities the second stroke has two negative ratios,
            // whose product would be positive damage if they weren't stopped at zero.
            row.AbilityMultiplyPara = "-0.75";
        }
        var skill = Decide(Join(Ann, slot: 0), Join(Ogre, slot: 0, isLeft: false), new()
        {
            ID = "Flurry", SkillHitType = 1, HitCounts = 2, AtkMod = 9, SkillCrit = -1, TriggerID = triggers,
        });
        Assert.True(skill.Hits[0].Damage > 0);
        Assert.Equal(0, skill.Hits[1].Damage);
    }

    [Theory]
    [InlineData(0, 1, "HP")]
    [InlineData(5, 1, "HP shield")]
    [InlineData(1000, 1, "shield")]
    [InlineData(0, 0.001f, "HP")] // damage that is rounded to 0 is shown too
    [InlineData(0, 0, "")]
    public void A_hit_shows_what_it_took(int shield, float attack, string expected)
    {
        var (ann, ogre) = (Join(Ann, slot: 0), Join(Ogre, slot: 0, isLeft: false));
        List<string> shown = [];
        // Each round gives a tip for one kind of number only: the first field serves lost HP, the
        // fourth the shield. A waiting tip therefore tells which kind was shown.
        foreach (var (number, tips) in new[] { ("HP", "Glow"), ("shield", "0,0,0,Glow") })
        {
            // The first round may have used up some of the shield, so the second starts with a
            // full one.
            ogre.runData.ClearBlock();
            ogre.runData.AddBlock(shield);
            var row = new SDBattleSkill
            {
                ID = number, SkillHitType = 1, HitCounts = 1, AtkMod = attack, SkillCrit = -1, HPEffectID = tips,
            };
            Decide(ann, ogre, row).FireHpTip();
            if (Battle.battleShowExpress.HasWaitTips(ogre.instanceId)) shown.Add(number);
            // Drops the waiting tips, or those of the first round would be counted in the second.
            Battle.battleShowExpress.OnExitBattle();
        }
        Assert.Equal(expected, string.Join(' ', shown));
    }

    [Fact]
    public void Who_is_hit_after_death_is_killed_once()
    {
        var ann = Join(Ann, slot: 0);
        // The first of the three strokes is strong enough to kill, so the other two hit a dead
        // target and must not be counted as kills.
        var row = new SDBattleSkill { ID = "Flurry", SkillHitType = 1, HitCounts = 3, AtkMod = 100, SkillCrit = -1 };
        Decide(ann, Join(Ogre, slot: 0, isLeft: false), row);
        Assert.Equal(1, ann.runData.analysis!.GetAnalysisValue(KZAnalysisType._ANALYSIS_KILL_BOSS));
    }

    /// <summary>
    /// The buff runs the trigger that has its own name. Callers set either a phase or an occasion
    /// and leave the other at None.
    /// </summary>
    static void Give(KZCharacterBase character, string name, KZBuffPhase phase = KZBuffPhase.None, KZBuffOppo occasion = KZBuffOppo.None)
    {
        var row = new SDBattleBuff
        {
            ID = name, Tag = "", Phase = (int)phase, Opportunity = (int)occasion, SingleTriggerID = name, LayersTriggerID = "0",
        };
        character.buffContainer.AddBuff(row, 1, null);
    }

    static KZGameBattleSkill Decide(KZCharacterBase source, KZCharacterBase target, SDBattleSkill row)
    {
        // The context names the skill only by its id, so the source must own the row before the
        // skill is decided.
        source.runData.AddSkill(row);
        var skill = new KZGameBattleSkill
        {
            skillContex = new() { iSourceId = source.instanceId, sSkillId = row.ID, iTargetsId = [target.instanceId] },
        };
        Assert.True(skill.TryDecide());
        return skill;
    }
}
