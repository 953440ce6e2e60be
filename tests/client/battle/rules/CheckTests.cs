/*
 * Tests the conditions of KZBattleCheck on three levels: one condition against one prepared
 * character, the choice of the character a row looks at, and a list of row ids. Both theories
 * about conditions go through Test, which joins Ann to the battle, gives her a fixed state and
 * context, and asks CheckTarget about a row made in place. A faulty row must answer false and also
 * leave its error, which AssertErrors compares.
 */
using System.Linq;
using KZ;
using Xunit;

namespace Tests;

public sealed class CheckTests(CharacterPackage package) : BattleRulesGame(package)
{
    // Ann stands second on the left with half her HP and the tag Marsh. She has the buff Poison, tagged Bad, and resisted Blessing. Her
    // skill was a critical hit, killed its target and ran the trigger Hurt once.
    [Theory]
    [InlineData("", "", true)]
    [InlineData("0", "x", true)]
    [InlineData("CheckTag", "1,1,Ba", true)]
    [InlineData("CheckTag", "1,2,Ba", false)]
    [InlineData("CheckTag", "1,2,Bad", true)]
    [InlineData("CheckTag", "0,2,Bad", false)]
    [InlineData("CheckTag", "0|2|Good", true)]
    [InlineData("CheckTag", "1,1,0", true)]
    [InlineData("CheckHP", "1,0.5", false)]
    [InlineData("CheckHP", "2,0.5", true)]
    [InlineData("CheckHP", "3,0.51", true)]
    [InlineData("CheckCrit", "1", true)]
    [InlineData("CheckCrit", "0", false)]
    [InlineData("CheckKill", "0,0", true)]
    [InlineData("CheckKill", "1,2", false)]
    [InlineData("CheckKill", "2,2", true)]
    [InlineData("CheckKill", "2,1", false)]
    [InlineData("CheckKill", "3,0", false)]
    [InlineData("CheckNPCTag", "1|Marsh", true)]
    [InlineData("CheckNPCTag", "1|Marsh,Big", false)]
    [InlineData("CheckNPCTag", "0|Big", true)]
    [InlineData("CheckNPCTag", "0|Big,Marsh", false)]
    [InlineData("CheckBattlePosition", "1,2", true)]
    [InlineData("CheckBattlePosition", "1,3,4", false)]
    [InlineData("CheckShape", "2,1", true)]
    [InlineData("CheckShape", "1,1", false)]
    [InlineData("CheckShape", "3,2", true)]
    [InlineData("CheckShape", "4,1", false)]
    [InlineData("CheckImmuneBuff", "Bad,Good", true)]
    [InlineData("CheckImmuneBuff", "Bad", false)]
    [InlineData("CheckTriggerExeNum", "Hurt,2,1", true)]
    [InlineData("CheckTriggerExeNum", "Hurt,3,1", false)]
    [InlineData("CheckTriggerExeNum", "Echo,3,1", true)]
    [InlineData("9", "Hurt,1,0", true)]
    public void A_condition_looks_at_its_character(string condition, string para, bool expected) =>
        Assert.Equal(expected, Test(condition, para));

    /// <summary>
    /// The parts of a parameter are counted before use. CheckNPCTag splits them at the bar, because
    /// commas separate the tags in its list, so "1,Marsh" is one part where two are needed. The
    /// case of a condition's name matters, so "checktag" is unknown although "CheckTag" exists.
    /// </summary>
    [Theory]
    [InlineData("CheckTag", "1,1", "DoCheckTag() error parameter length.")]
    [InlineData("CheckTag", "x,1,Bad", "'x' is no number")]
    [InlineData("CheckHP", "1", "DoCheckHP() error parameter length.")]
    [InlineData("CheckHP", "4,1", "DoCheckHP() error parameter check type.")]
    [InlineData("CheckCrit", "2", "DoCheckCrit() error parameter check type.")]
    [InlineData("CheckKill", "", "DoCheckKill() error parameter length.")]
    [InlineData("CheckNPCTag", "1,Marsh", "DoCheckNPCTag() error parameter length.")]
    [InlineData("CheckBattlePosition", "", "DoCheckBattlePosition() error parameter length.")]
    [InlineData("CheckShape", "1,1,1", "DoCheckShape() error parameter length.")]
    [InlineData("CheckTriggerExeNum", "Hurt,2", "DoCheckTriggerExeNum() error parameter length.")]
    [InlineData("checktag", "1,1,Bad", "there is no such condition SDBattleCheck C, ConditionID \"checktag\"")]
    public void A_row_that_cannot_be_used_fails_with_one_error(string condition, string para, string error)
    {
        Assert.False(Test(condition, para));
        AssertErrors(error);
    }

    [Theory]
    [InlineData(0, "nobody")]
    [InlineData(1, "skill's target")]
    [InlineData(2, "skill's source")]
    [InlineData(3, "target")]
    [InlineData(4, "source")]
    [InlineData(5, "whose turn it is")]
    [InlineData(21, "everybody")]
    public void A_row_says_whom_it_looks_at(int kind, string expected)
    {
        string[] names = ["whose turn it is", "skill's target", "skill's source", "target", "source"];
        // The index gives side and slot: 0, 2 and 4 stand on the left in the slots 0, 1 and 2, and
        // 1 and 3 on the right in the slots 0 and 1, so no two share a place.
        var people = names.Select((_, index) => Join(Ann, index / 2, isLeft: index % 2 == 0)).ToArray();
        StartTurn();
        // The first target is a decoy: people[0] is in the list too, but targetIndex 1 must lead
        // to people[1]. A check that took the first entry would answer "whose turn it is".
        var context = new KZBattleSkillContext
        {
            iSourceId = people[2].instanceId, iTargetsId = [people[0].instanceId, people[1].instanceId], targetIndex = 1,
        };
        // The condition requires full HP, which one character at a time has. So it is true for the one that the row looks at.
        var seen = names.Where((_, index) =>
        {
            // All five are set anew in each pass, since the one from the pass before would
            // otherwise keep 120 of 120 HP and pass as well.
            foreach (var person in people) person.runData._SyncHpFromLua(person == people[index] ? 120 : 60, 120);
            var row = new SDBattleCheck { ID = "C", ConditionTarget = kind, ConditionID = "CheckHP", ConditionPara = "2,1" };
            return KZBattleCheck.CheckTarget(row, people[4], people[3], context);
        }).ToArray();
        // Five hits mean that the row passes whoever has full HP, as with 21. For two to four hits
        // SingleOrDefault throws, so a row that looks at some of them fails the test.
        Assert.Equal(expected, seen.Length == names.Length ? "everybody" : seen.SingleOrDefault("nobody"));
    }

    // The first of two heroes looks at itself, at the other and at a monster.
    [Theory]
    [InlineData(KZSkillRangeType.Any, "self friend enemy")]
    [InlineData(KZSkillRangeType.Enemy, "enemy")]
    [InlineData(KZSkillRangeType.Friend, "self friend")]
    [InlineData(KZSkillRangeType.Self, "self")]
    [InlineData(KZSkillRangeType.FriendWithoutSelf, "friend")]
    [InlineData((KZSkillRangeType)5, "")]
    public void A_range_type_names_a_relation(KZSkillRangeType range, string expected)
    {
        var self = Join(Ann, slot: 0);
        (string Name, KZCharacterBase Character)[] people =
            [("self", self), ("friend", Join(Ann, slot: 1)), ("enemy", Join(Ann, slot: 0, isLeft: false))];
        var found = people.Where(person => KZBattleCheck.CheckSkillRangeType(self, person.Character, range));
        Assert.Equal(expected, string.Join(' ', found.Select(static person => person.Name)));
    }

    [Fact]
    public void A_list_passes_when_all_its_rows_do()
    {
        var (ann, ogre) = (Join(Ann, slot: 0), Join(Ogre, slot: 0, isLeft: false));
        var context = new KZBattleSkillContext();
        // The id 0 passes without a look at anybody, so both characters may be null.
        Assert.True(KZBattleCheck.Check("0", null, null, context));
        Assert.True(KZBattleCheck.Check("Big|0", ann, ogre, context));
        // The source comes before the target. Big holds for the ogre, so swapping the two turns
        // the answer around.
        Assert.False(KZBattleCheck.Check("Big", ogre, ann, context));
        // Big passes here, so the list fails by Lost alone, which has no row and causes the error
        // below. Bars and commas both separate ids.
        Assert.False(KZBattleCheck.Check("Big,Lost", ann, ogre, context));
        AssertErrors("Check() sdCheck is null.");
    }

    static bool Test(string condition, string para)
    {
        // Slots count from 0 here, but from 1 in the row, so this is the 2 of CheckBattlePosition.
        var ann = Join(Ann, slot: 1);
        // 60 of 120 is exactly 0.5, the border at which the CheckHP rows differ: "1,0.5" fails on
        // it and "2,0.5" passes.
        ann.runData._SyncHpFromLua(60, 120);
        ann.runData.sdCharacter!.NPCTag = "Marsh|Old";
        ann.buffContainer.AddBuff(new() { ID = "Poison", Tag = "Bad", Phase = 1 }, 1, null);
        var context = new KZBattleSkillContext { skillHitTag = KZSkillHitType.Crit, iSourceKillerId = ann.instanceId };
        // CheckImmuneBuff looks at this record and not at the buffs Ann carries: "Bad" fails
        // although her Poison has that tag.
        context.AddImmuneBuff(ann.instanceId, "Blessing");
        // One call makes a count of 1, so "Hurt,2,1" passes. Echo has no count and still passes
        // "3,1", as fewer than 1.
        context.AddTriggeExecCount("Hurt");
        // The 3 selects the target, which is why the source can be null in the call below.
        var row = new SDBattleCheck { ID = "C", ConditionTarget = 3, ConditionID = condition, ConditionPara = para };
        return KZBattleCheck.CheckTarget(row, null, ann, context);
    }
}
