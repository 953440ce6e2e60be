/*
 * Tests the formulas that decide hits and damage, and the helpers that look for valid targets and
 * sort by speed. The expected values rest on the fixed sequence of Battle.sharedRandom, so each
 * test depends on how many rolls were drawn before the call it checks. An additional or missing
 * draw in a formula changes the results of the calls after it.
 */
using System.Linq;
using KZ;
using Xunit;

namespace Tests;

public sealed class FormulaTests(CharacterPackage package) : BattleRulesGame(package)
{
    // The battle's first rolls are 0.384, 0.4026, 0.2261, 0.14, 0.1659, 0.9652, 0.7276 and 0.5623.
    // Ann has 100 % to hit and 25 % to hit critically, and the ogre resists 25 % of the hits and 5 % of the critical ones.
    [Theory]
    [InlineData("surely", 0, 5, true)]
    [InlineData("by skill", 0.6f, 7, true)]
    [InlineData("by skill", 0.55f, 7, false)]
    [InlineData("by skill", 0.4f, 1, true)]
    [InlineData("by attributes", 0.9f, 7, true)]
    [InlineData("by attributes", 0.8f, 7, false)]
    [InlineData("by attributes", 0.1f, 1, true)]
    [InlineData("critically", 0.2f, 0, true)]
    [InlineData("critically", 0.2f, 1, false)]
    [InlineData("passively", 1, 5, true)]
    [InlineData("passively", 0, 1, true)]
    [InlineData("passively", 0, 7, false)]
    [InlineData("with a trigger", 0.39f, 0, true)]
    [InlineData("with a trigger", 0.38f, 0, false)]
    public void A_roll_succeeds_up_to_its_chance(string kind, float chance, int earlierRolls, bool expected)
    {
        var (ann, ogre) = (Join(Ann, slot: 0), Join(Ogre, slot: 0, isLeft: false));
        ogre.runData.CreateExtraAttr(KZCharacterAttrType.HitRes).SetValue(0.25f);
        ogre.runData.CreateExtraAttr(KZCharacterAttrType.CritRes).SetValue(0.05f);
        // Each call uses up one roll, so the formula gets the roll after these: 0.4026 after one
        // and 0.5623 after seven.
        for (int i = 0; i < earlierRolls; i++) Battle.sharedRandom.Next(1);

        // By attributes, the resistance is subtracted: 0.9 - 0.25 = 0.65 passes the roll 0.5623,
        // while 0.8 - 0.25 = 0.55 fails. Critically, 0.25 + 0.2 - 0.05 = 0.4 lies between the
        // rolls 0.384 and 0.4026. Very low chances are raised: a passive skill with the rate 0
        // passes at 0.4026 and fails at 0.5623.
        bool succeeded = kind switch
        {
            "surely" => Hits(hitType: 1),
            "by skill" => Hits(hitType: 2),
            "by attributes" => Hits(hitType: 3),
            "critically" => KZGameBattleFormula.HitCritAccurateFormula(ann, ogre, new() { SkillCrit = chance }, null),
            "passively" => KZGameBattleFormula.HitPassiveSkillAccurateFormula(ann, ogre, new() { EXERate = (int)chance }, null),
            _ => KZGameBattleFormula.HitTriggerAccurateFormula(new() { TriggerHitRate = chance }),
        };
        int rolls = kind == "surely" ? 0 : 1;
        Assert.Equal((expected, earlierRolls + rolls), (succeeded, Battle.sharedRandom.Draws));

        bool Hits(int hitType) =>
            KZGameBattleFormula.HitSkillAccurateFormula(ann, ogre, new() { SkillHitType = hitType, SkillHit = chance }, null);
    }

    [Fact]
    public void Damage_is_spread_by_a_fifth()
    {
        var ann = Join(Ann, slot: 0);
        var skill = new SDBattleSkill { AtkMod = 1.5f, CritDmgMod = 2 };
        Assert.Equal(15, KZGameBattleFormula.CalculateSkillDamageFormula(ann, ann, skill, null));
        // Type 0 rolls between 80 % and 120 %: 100 * (0.8 + 0.4 * 0.384) = 95.36. Types 1 and 2
        // give the two ends and leave the next roll unused.
        foreach (var (type, damage) in new[] { (0, 95.36f), (1, 80), (2, 120) })
            Assert.Equal(damage, KZGameBattleFormula.CalculateNormalDamageFormula(ann, 100, null, type), 0.001f);
        // This takes the second roll and the factor 2 of the skill: 100 * 2 * (0.8 + 0.4 * 0.4026)
        // = 192.208.
        Assert.Equal(192.208f, KZGameBattleFormula.CalculateCritDamageFormula(ann, 100, skill, null), 0.001f);

        // With AtkMod 1.5 the cut is worth 30, more than the 15 from above. The damage ends at 0
        // and doesn't become negative.
        ann.runData.CreateExtraAttr(KZCharacterAttrType.Atk).SetValue(-20);
        Assert.Equal(0, KZGameBattleFormula.CalculateSkillDamageFormula(ann, ann, skill, null));
    }

    // Tables count the slots from 1. The hero b is imprisoned and stands on none.
    [Theory]
    [InlineData(1, "1", false)]
    [InlineData(1, "2|3", true)]
    [InlineData(2, "1,4", true)]
    [InlineData(2, "2", false)]
    [InlineData(2, "0", false)]
    [InlineData(4, "1", false)]
    [InlineData(4, "3", true)]
    [InlineData(3, "", true)]
    [InlineData(5, "1,2,3,4", false)]
    public void A_skill_needs_somebody_on_its_slots(int skillTarget, string positions, bool expected)
    {
        // The letters fill the slots in order, so a stands on the tables' slot 1 and c on 3. The
        // ogre's slot 1 below is their slot 2, which "2|3" finds and "1" doesn't.
        Place("abcc");
        Heroes['b'].runData.SetBattlePosition(-1);
        Join(Ogre, slot: 1, isLeft: false);
        var skill = new SDBattleSkill { ID = "S", SkillTarget = skillTarget, TargetPosition = positions };
        Assert.Equal(expected, KZGameBattleHelper.IsSkillHasValidTarget(Heroes['a'], skill));
    }

    [Fact]
    public void The_fastest_act_first_and_the_dead_last()
    {
        Place("abcd");
        foreach (var (name, speed) in "abcd".Zip([10, 12, 10, 99]))
        {
            Heroes[name].runData.AdditionalSpeed = speed;
            Heroes[name].runData.OnResetRound();
        }
        // With 99 the hero d would be the first, so its last place shows that death counts before
        // speed.
        Heroes['d'].runData.ReduceHp(999);
        var order = Heroes.Values.ToList();
        // The heroes a and c tie at 10, and only a stable sort is sure to keep a before c.
        order.SortStable(KZGameBattleHelper.CompareBattleSpeed);
        Assert.Equal("bacd", string.Concat(order.Select(hero => Heroes.First(pair => pair.Value == hero).Key)));
    }
}
