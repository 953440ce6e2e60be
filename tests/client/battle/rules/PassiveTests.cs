using System;
using System.Collections.Generic;
using System.Linq;
using KZ;
using Xunit;

namespace Tests;

public sealed class PassiveTests(CharacterPackage package) : BattleRulesGame(package)
{
    // Ann's passive skill and her domain each take 1 HP from the other character of the moment, the ogre, and in her own turn from herself.
    // Expected are the moments at which HP were lost, with their number.
    [Theory]
    [InlineData(1, "turn 2")]
    [InlineData(4, "release 2")]
    [InlineData(5, "targeted 2")]
    [InlineData(6, "hit 2")]
    [InlineData(7, "struck 2")]
    [InlineData(8, "death 2")]
    [InlineData(2, "")]
    [InlineData(101, "")]
    public void Passive_skills_and_domains_act_at_their_moment(int moment, string expected)
    {
        var (ann, ogre) = (Join(Ann, slot: 0), Join(Ogre, slot: 0, isLeft: false));
        SetPassive(moment);
        GiveDomain(ann, moment);
        Assert.Equal(expected, Moments(ann, ogre));

        // She joins once more, as after a revival.
        Battle.AddPlayer(ann);
        Assert.Equal(expected, Moments(ann, ogre));

        ann.runData.AddHp(-1000);
        Assert.Equal("", Moments(ann, ogre));
    }

    [Theory]
    [InlineData(KZSkillRangeType.Any, "release 2")]
    [InlineData(KZSkillRangeType.Enemy, "release 2")]
    [InlineData(KZSkillRangeType.Friend, "")]
    [InlineData(KZSkillRangeType.Self, "")]
    public void Passive_skills_and_domains_ask_for_a_relation(KZSkillRangeType range, string expected)
    {
        var (ann, ogre) = (Join(Ann, slot: 0), Join(Ogre, slot: 0, isLeft: false));
        SetPassive(4, range);
        GiveDomain(ann, 4, range);
        Assert.Equal(expected, Moments(ann, ogre));
    }

    // Only the ogre is big. The roll is followed by the draw of the trigger's HpPlus.
    [Theory]
    [InlineData(Ann, "", 0)]
    [InlineData(Ogre, "release 1", 2)]
    public void A_passive_skill_checks_before_it_rolls(int enemy, string expected, int draws)
    {
        var (ann, other) = (Join(Ann, slot: 0), Join(enemy, slot: 0, isLeft: false));
        SetPassive(4);
        SDPassiveSkill.GetElement("P")!.CheckID = "Big";
        Assert.Equal(expected, Moments(ann, other));
        Assert.Equal(draws, Battle.sharedRandom.Draws);
    }

    // Her opponent, another Ann, keeps the passive skill that both had.
    [Fact]
    public void A_new_shape_brings_its_own_passive_skills()
    {
        var (ann, other) = (Join(Ann, slot: 0), Join(Ann, slot: 0, isLeft: false));
        NewRound();
        SetPassive(4);
        SetPassive(6, id: "P3");
        KZBattleAbility.DoAbility(ann, ann, "Link", $"{Ogre}", "", 0, 0, null, 1);
        Assert.Equal("targeted 1, hit 1", Moments(ann, other));
    }

    [Fact]
    public void Heroes_hear_of_a_death_before_monsters()
    {
        Join(Ogre, slot: 0, isLeft: false);
        var ann = Join(Ann, slot: 0);
        SetPassive(8);
        SetPassive(8, id: "P3", trigger: "Strong");
        foreach (string id in (string[])["Hurt", "Strong"])
        {
            var row = SDBattleTrigger.GetElement(id)!;
            row.AbilityID = "ChangeFog";
            row.AbilityPara = id;
        }
        List<string> heard = [];
        KZGameBattleBooter.battleLuaStrCallbacks["ChangeFog"] = heard.Add;
        KZBattleProcedures.Death(ann, new());
        Assert.Equal(["Hurt", "Strong"], heard);
    }

    /// <summary>Changes the passive skill that Ann brings into battle, or "P3", which is the ogre's.</summary>
    static void SetPassive(int moment, KZSkillRangeType range = KZSkillRangeType.Any, string id = "P", string trigger = "Hurt")
    {
        var row = SDPassiveSkill.GetElement(id)!;
        row.ExePhase = moment;
        row.ExeTag = (int)range;
        row.EXERate = 1;
        row.TriggerID = trigger;
    }

    static void GiveDomain(KZCharacterBase character, int moment, KZSkillRangeType range = KZSkillRangeType.Any)
    {
        var row = SDDomain.GetElement("Sea")!;
        row.Phase = moment;
        row.SkillTargetTag = (int)range;
        row.TriggerID = "Hurt";
        KZInPortalProcess.AddBattleDomain(character.runData, "Sea", isUnlock: false);
    }

    /// <summary>Lets all moments happen and lists those at which the two lost HP, with the sum, like "hit 1, death 2".</summary>
    static string Moments(KZCharacterBase ann, KZCharacterBase ogre)
    {
        var context = new KZBattleSkillContext();
        (string Name, Action Happens)[] moments =
        [
            ("turn", () => KZBattleProcedures.TurnBegin(ann)),
            ("release", () => KZBattleProcedures.Release(context, ann, ogre)),
            ("targeted", () => KZBattleProcedures.Release(context, ogre, ann)),
            ("hit", () => KZBattleProcedures.Hit(context, ann, ogre)),
            ("struck", () => KZBattleProcedures.Hit(context, ogre, ann)),
            ("death", () => KZBattleProcedures.Death(ogre, context)),
        ];
        return string.Join(", ", moments
            .Select(moment => (moment.Name, Lost: Lost(moment.Happens)))
            .Where(moment => moment.Lost > 0)
            .Select(moment => $"{moment.Name} {moment.Lost}"));

        int Lost(Action happens)
        {
            int before = ann.runData.iCurHp + ogre.runData.iCurHp;
            happens();
            return before - ann.runData.iCurHp - ogre.runData.iCurHp;
        }
    }
}
