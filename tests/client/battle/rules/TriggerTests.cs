/*
 * Tests how KZBattleTrigger checks, rolls and acts, and which tips it shows on the way. Most tests
 * wrap a call in HasTip, which reports whether a tip is waiting for a character and then clears
 * the waiting tips, so that the next call starts with none. Where rolls matter, the draws of
 * Battle.sharedRandom are counted as well, because a trigger that fails its check must not use one
 * up.
 */
using KZ;
using Xunit;

namespace Tests;

public sealed class TriggerTests(CharacterPackage package) : BattleRulesGame(package)
{
    // The type is a TipFireType, and the marks are such types as flags, so that 3 (Gain) also contains 1 (Hit) and 2 (Miss).
    [Theory]
    [InlineData(0, 0, true, true)]
    [InlineData(1, 1, true, false)]
    [InlineData(1, 3, true, false)]
    [InlineData(1, 4, false, false)]
    [InlineData(2, 2, false, true)]
    [InlineData(3, 1, false, false)]
    [InlineData(3, 3, true, false)]
    [InlineData(4, 4, true, false)]
    [InlineData(5, 5, false, false)]
    [InlineData(-1, 7, false, false)]
    public void A_tip_fires_for_its_mark(int type, int marks, bool afterHit, bool afterMiss)
    {
        var ann = Join(Ann, slot: 0);
        var row = new SDBattleTrigger { ID = "T", SkillUIDynamicEvent = $"{type},Glow", BuffUIDynamicEvent = "" };
        // The marks must contain all bits of the type: 1 is in 3, but 3 isn't in 1. Containing
        // them isn't enough, as 2 stays silent after a hit and 5 is no type that fires. Type 0
        // needs no mark.
        Assert.Equal(afterHit, HasTip(ann, () => KZBattleTrigger.FireTriggerHitTips(row, ann, new(), new() { iTipsTag = marks })));
        Assert.Equal(afterMiss, HasTip(ann, () => KZBattleTrigger.FireTriggerMissTips(row, ann, new())));

        // The tips of a buff don't depend on the marks. They show over the last target of the ability.
        row = new() { ID = "T", SkillUIDynamicEvent = "", BuffUIDynamicEvent = $"{type},Glow" };
        var context = new KZBattleSkillContext { sBuffId = "Poison", lastAbilityTargetInstID = ann.instanceId };
        // The character is null here, so the place of the tip can only come from
        // lastAbilityTargetInstID.
        Assert.Equal(type is 0 or 1, HasTip(ann, () => KZBattleTrigger.FireTriggerHitTips(row, null, context, null)));
        context.sBuffId = "";
        Assert.False(HasTip(ann, () => KZBattleTrigger.FireTriggerHitTips(row, null, context, null)));
    }

    [Theory]
    [InlineData(0, 1, true, 1)]
    [InlineData(0, -1, false, 1)]
    [InlineData(1, 0, true, 0)]
    [InlineData(2, 1, false, 0)]
    public void The_hit_tag_decides_whether_there_is_a_roll(int tag, float rate, bool hits, int draws)
    {
        long before = Battle.sharedRandom.Draws;
        // The tags 1 and 2 come with rates that say the opposite, so a rate that was read in spite
        // of the tag would change the answer. Tag 0 draws even when the rate -1 cannot succeed.
        Assert.Equal(hits, KZBattleTrigger.CheckHit(new() { TriggerHitTag = tag, TriggerHitRate = rate }));
        Assert.Equal(draws, Battle.sharedRandom.Draws - before);
    }

    // Only the ogre is big. The first roll is 0.384.
    [Theory]
    [InlineData(Ann, 0.5f, "0,Glow", false, 0, false)]
    [InlineData(Ogre, 0.5f, "4,Glow", true, 2, true)]
    [InlineData(Ogre, 0.1f, "2,Glow", false, 1, true)]
    public void A_trigger_checks_then_rolls_then_acts(int target, float rate, string tips, bool acts, int draws, bool hasTip)
    {
        var row = SDBattleTrigger.GetElement("Hurt")!;
        // Ann fails this check, so even a tip of type 0, which would show after a hit or a miss,
        // doesn't appear, and nothing is drawn.
        row.CheckID = "Big";
        row.TriggerHitTag = 0;
        row.TriggerHitRate = rate;
        row.SkillUIDynamicEvent = tips;
        var character = Join(target, slot: 0);
        var context = new KZBattleSkillContext();
        Assert.Equal(hasTip, HasTip(character, () => KZBattleTrigger.ProcessTrigger("Hurt", null, character, context, 1)));
        // The ogre's two draws are the roll and the one of the ability. With the rate 0.1 the roll
        // 0.384 misses, which leaves one draw, the tip for a miss and a context without the
        // trigger.
        Assert.Equal((draws, acts ? "Hurt" : ""), (Battle.sharedRandom.Draws, context.triggerID));
        Assert.Equal(acts, context.triggerExecCount is not null);
    }

    [Theory]
    [InlineData("skill")]
    [InlineData("buff")]
    [InlineData("item")]
    public void A_loss_of_HP_shows_the_first_tip_of_its_cause(string cause)
    {
        var ann = Join(Ann, slot: 0);
        // Ann needs room for a gain. At full HP the missing tip for "5,5,0" could also mean that
        // nothing was added.
        ann.runData.ReduceHp(50);
        SDBattleSkill.GetElement("Cut")!.HPEffectID = cause == "skill" ? "Glow" : "";
        SDBattleBuff.GetElement("Poison")!.HPEffectID = cause == "buff" ? "Glow" : "";
        SDItemProps.GetElement(5)!.HPEffectID = cause == "item" ? "Glow" : "";
        Assert.True(HasTip(ann, () => Change("-5,-5,0")));
        Assert.False(HasTip(ann, () => Change("5,5,0")));

        void Change(string hp)
        {
            var context = new KZBattleSkillContext { sItemId = 5 };
            // The causes pile up: a skill comes with the buff and the item set too, and a buff
            // with the item. The tip must still be found, though just one of the three rows has
            // one.
            if (cause != "item") context.sBuffId = "Poison";
            if (cause == "skill") context.sSkillId = "Cut";
            KZBattleAbility.DoAbility(ann, ann, "HpPlus", "", hp, 0, 0, context, 1);
        }
    }

    [Fact]
    public void A_faulty_trigger_does_nothing_and_names_its_cell()
    {
        var ann = Join(Ann, slot: 0);
        // The id 0 stands for no trigger and is silent, so three calls leave two errors.
        Assert.Null(KZBattleTrigger.ProcessTrigger("0", null, ann, new(), 1));
        Assert.Null(KZBattleTrigger.ProcessTrigger("Lost", null, ann, new(), 1));
        Assert.Null(KZBattleTrigger.ProcessTrigger("Faulty", null, ann, new(), 1));
        AssertErrors("ProcessTrigger() sdTrigger is null, trigger id: Lost",
            "SDBattleTrigger Faulty, AbilityPara \"\", AbilityMultiplyPara \"1,x,0\"");
        Assert.Equal(120, ann.runData.iCurHp);
    }

    static bool HasTip(KZCharacterBase character, System.Action act)
    {
        // The answer must be read before OnExitBattle, which drops the waiting tips. Without that
        // call a tip from one act would still be there for the next.
        act();
        bool hasTip = Battle.battleShowExpress.HasWaitTips(character.instanceId);
        Battle.battleShowExpress.OnExitBattle();
        return hasTip;
    }
}
