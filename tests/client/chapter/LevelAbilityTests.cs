/*
 * Checks how level abilities change the party and the bag, and what level conditions answer about
 * both. The constructor sets up the wounds, the worn piece and the props before each test. The
 * tests then pass an id and a parameter string to KZLevelAbility or KZLevelCondition, as a level's
 * tables would. Members and Belongings turn the resulting state into one line of text, so that a
 * whole outcome is compared at once, together with the logged errors.
 */
using System.Linq;
using KZ;
using Xunit;

namespace Tests;

/// <summary>Ann has 70 of 120 HP, and the Ogre 150 of 200. She wears a piece, and there are two props in the bag.</summary>
public sealed class LevelAbilityTests : CharacterGame
{
    public LevelAbilityTests(CharacterPackage package) : base(package)
    {
        // The same loss for both gives 120 - 50 = 70 for Ann and 200 - 50 = 150 for the Ogre.
        foreach (var member in Party.matesList) member.runtimeData.AddHp(-50);
        KZLocalData.bodyEquip.AddToBody(Ann, SDEquip.GetElement(1)!);
        KZLocalData.bagItem.AddPropToBag(5, 2);
    }

    /// <summary>The members of the party, each with HP, maximum and Atk, like "Ann 80/120 10".</summary>
    static string Members => string.Join(", ", Party.matesList.Select(static member => member.runtimeData).Select(static member =>
        $"{member.sCharacterName} {member.iCurHp}/{member.iMaxHp} {member.GetAttrTotalValue(KZCharacterAttrType.Atk)}"));

    /// <summary>The number of coins, and count and id of each item, like "20 3*2 3*5".</summary>
    static string Belongings
    {
        // The items come in the order of the bag's dictionary, which the expected strings rely on.
        get
        {
            var items = KZLocalData.bagItem.bagItemDic!.Values.Select(static item => $"{item.iCount}*{item.ID}");
            return string.Join(' ', items.Prepend($"{KZLocalData.bagCurrency.lCoin}"));
        }
    }

    /// <summary>The expected draws were computed with a separate program.</summary>
    [Theory]
    [InlineData("HpPlus", "10,10,0", "Ann 80/120 10, Ogre 160/200 30")]
    [InlineData("2", "0|0|0.1", "Ann 82/120 10, Ogre 170/200 30")]
    [InlineData("HpPlus", "5,-5,0", "Ann 72/120 10, Ogre 146/200 30")]
    [InlineData("HpPlus", "-500,-500,1", "Ann 120/120 10, Ogre 200/200 30")]
    [InlineData("HpPlus", "-500,-500,-1", "Ann 1/120 10, Ogre 1/200 30")]
    [InlineData("HpPlus", "10,10", "Ann 70/120 10, Ogre 150/200 30", "[DoHpPlus] error parameter length")]
    [InlineData("HpPlus", "1,x,0", "Ann 70/120 10, Ogre 150/200 30", "HpPlus '1,x,0'")]
    [InlineData("ChangeAttr", "Atk,1,4", "Ann 70/120 14, Ogre 150/200 34")]
    [InlineData("ChangeAttr", "Atk,2,1.5", "Ann 70/120 15, Ogre 150/200 45")]
    [InlineData("ChangeAttr", "Luck,1,4", "Ann 70/120 10, Ogre 150/200 30", "ChangeAttr 'Luck,1,4'")]
    [InlineData("GetChar", "1,1", "Ann 70/120 10, Ogre 150/200 30, Ann 120/120 10", "Character 1 can't join")]
    [InlineData("Dance", "", "Ann 70/120 10, Ogre 150/200 30", "KZAbilityType 'Dance'")]
    public void An_ability_changes_the_party(string id, string parameter, string members, params string[] errors)
    {
        // The result is true even for an unknown ability or a malformed parameter. Such a row only
        // logs an error and leaves the members as they were. In HpPlus the first two numbers bound
        // a random draw and the third is a share of the maximum: 0|0|0.1 gives Ann 12 and the Ogre
        // 20. ChangeAttr with 1 adds, so Atk 10 becomes 14, and with 2 multiplies, so it becomes
        // 15.
        Assert.True(KZLevelAbility.HandleAbility(id, parameter));
        AssertErrors(errors);
        Assert.Equal(members, Members);
    }

    [Theory]
    [InlineData("GetItem", "3,20,0,2,1,5,1,3,2", "20 3*2 3*5")]
    [InlineData("GetItem", "2,1,5,1,3", "0 2*5", "[DoGetItem] error parameter length: AbilityPara '2,1,5,1,3' needs 3 entries")]
    [InlineData("GetProp", "Mixed,Weightless", "30 4*5")]
    public void An_ability_gives_items(string id, string parameter, string belongings, params string[] errors)
    {
        // The first row is read in threes: 3,20,0 gives 20 coins, 2,1,5 adds one of item 5 to the
        // two in the bag, and 1,3,2 gives three of item 2. The second row starts with a complete
        // group, but its length is wrong, so nothing at all is given.
        KZLevelAbility.HandleAbility(id, parameter);
        AssertErrors(errors);
        Assert.Equal(belongings, Belongings);
    }

    [Fact]
    public void Healing_ends_at_the_maximum_that_equipment_has_raised()
    {
        // The maximum becomes 120 + 20 = 140, and a heal by the whole maximum must stop there and
        // not at 120.
        Party.matesList[0].runtimeData.TryAddCharacterAttr(KZCharacterAttrType.HP, 20);
        KZLevelAbility.HandleAbility("HpPlus", "0,0,1");
        Assert.Equal("Ann 140/140 10, Ogre 200/200 30", Members);
    }

    [Fact]
    public void Nobody_falls_by_a_loss_of_HP_or_by_the_next_heal()
    {
        // Both the maximum and the current HP drop by 80. Ann would be at 70 - 80 = -10 and is
        // kept at 1, while the Ogre has 70 left. The heal then counts from these values.
        KZLevelAbility.HandleAbility("ChangeAttr", "HP,1,-80");
        Assert.Equal("Ann 1/40 10, Ogre 70/120 30", Members);
        KZLevelAbility.HandleAbility("HpPlus", "5,5,0");
        Assert.Equal("Ann 6/40 10, Ogre 75/120 30", Members);
    }

    [Fact]
    public void Whoever_has_fallen_gets_up_with_what_is_healed()
    {
        var ogre = Hero(id: Ogre);
        var runData = Party.GetCharacterByChId(Ogre)!.runtimeData;
        runData.holder = ogre;
        // Unlike the abilities, AddHp has no lower bound here: 150 - 180 leaves -30, which counts
        // as fallen.
        runData.AddHp(-180);
        Assert.Equal(-30, runData.iCurHp);
        Assert.False(KZLevelCondition.Check("CheckArmyCharLive", $"1,{Ogre}"));
        // A further loss doesn't touch someone who has fallen.
        KZLevelAbility.HandleAbility("HpPlus", "-5,-5,0");
        Assert.Equal(-30, runData.iCurHp);
        // The heal counts from zero and not from -30, as otherwise the Ogre would stay down at
        // -25.
        KZLevelAbility.HandleAbility("HpPlus", "5,5,0");
        Assert.Equal(5, runData.iCurHp);
        Assert.True(KZLevelCondition.Check("CheckArmyCharLive", $"1,{Ogre}"));
    }

    [Theory]
    [InlineData("0", "", true)]
    [InlineData("CheckArmyNum", "0,1", true)]
    [InlineData("CheckArmyNum", "0,2", false)]
    [InlineData("1", "1|2", true)]
    [InlineData("CheckArmyNum", "2,2", false)]
    [InlineData("CheckArmyNum", "3,2", false)]
    [InlineData("CheckArmyNum", "2", false)]
    [InlineData("CheckProp", "1,5,2", true)]
    [InlineData("CheckProp", "1,5,3", false)]
    [InlineData("CheckProp", "1,1,1", true)]
    [InlineData("CheckProp", "0,1,1", false)]
    [InlineData("CheckProp", "0,2,1", true)]
    [InlineData("CheckCharHave", "1,2", true)]
    [InlineData("CheckCharHave", "0,2", false)]
    [InlineData("CheckCharHave", "0,3", true)]
    [InlineData("CheckArmyCharLive", "0,3", true)]
    [InlineData("CheckField", "1", false)]
    [InlineData("CheckProp", "1,x,1", false, "CheckProp '1,x,1'")]
    [InlineData("CheckMood", "1", false, "ConditionType 'CheckMood'")]
    public void A_condition_asks_for_party_and_items(string id, string parameter, bool holds, params string[] errors)
    {
        // A condition that can't be read or isn't known doesn't hold, and logs an error. A missing
        // number, as in CheckArmyNum 2, is false without one. CheckProp 1,1,1 holds although the
        // bag has no item 1, because the piece that Ann wears counts too. A leading 0 in CheckProp
        // and CheckCharHave asks for the opposite.
        Assert.Equal(holds, KZLevelCondition.Check(id, parameter));
        AssertErrors(errors);
    }
}
