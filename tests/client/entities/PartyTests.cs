/*
 * Checks the party, its equipment and its battle domains, above all what survives when the game is
 * restarted or the saved data is read again. Most tests change the run data of the main hero
 * through Leader, and compare the party and the bag as short texts from Members and Bag. Restart
 * and KZDataModelMgr.DestroyInstance force a new read, so what is asserted after them comes from
 * the save or the tables and not from live objects.
 */
using System.Linq;
using Engine;
using KZ;
using Xunit;
using static KZ.KZCharacterAttrType;

namespace Tests;

public class PartyTests(CharacterPackage package) : CharacterGame(package)
{
    static string Members =>
        string.Join(", ", Party.matesList.Select(m => $"{m.iCharacterID} at {m.iPos}{(m.isMainHero ? " leads" : "")}"));

    static string Bag =>
        string.Join(", ", KZLocalData.bagItem.GetBagItemsByType(KZItem.Type.Equip).Select(item => $"{item.iCount} of {item.ID}"));

    /// <summary>
    /// Looked up at each use, because a restart replaces the party and a stored reference would
    /// still show the old run data.
    /// </summary>
    static KZCharacterRunData Leader => Party.GetMainHeroData()!.runtimeData;

    [Fact]
    public void The_first_party_comes_from_the_table_and_is_saved_only_on_request()
    {
        Assert.Equal("1 at 1 leads, 2 at 0", Members);
        Party.AddCharacter(SDCharacter.GetElement(3));
        Party.AddCharacter(null);
        Assert.Empty(KZLocalData.characters.charMaps);

        Party.NotifyDataChange();
        int[] ids = [.. Party.matesList.Select(member => member.runtimeData.instanceId)];
        Restart();
        Assert.Equal("1 at 1 leads, 2 at 0, 3 at 2", Members);
        Assert.Equal(ids, Party.matesList.Select(member => member.runtimeData.instanceId));
    }

    [Fact]
    public void Wounds_equipment_domains_and_passive_skills_survive_a_restart()
    {
        Leader.AddHp(-70);
        Leader.AddEquipToBody(SDEquip.GetElement(1), returnToBag: true);
        // Putting on the piece already worn must change nothing: the bag stays empty and its 10 HP
        // count once. A_replaced_piece shows the contrast, where other run data puts it on.
        Leader.AddEquipToBody(SDEquip.GetElement(1), returnToBag: true);
        KZInPortalProcess.AddBattleDomain(Leader, "Sea", isUnlock: true);
        KZInPortalProcess.AddBattleDomain(Leader, "Sky", isUnlock: true);

        for (int run = 0; run < 2; run++)
        {
            // The first round checks the live values, the second the reloaded ones. HP is 120 - 70
            // + 10 from the piece + 50 from the domains = 110, and the maximum is 120 + 10 + 50 =
            // 180.
            Assert.Equal((110, 180, "Ann"), (Leader.iCurHp, Leader.iMaxHp, Leader.sCharacterName));
            Assert.Equal([13, 1, 12.25f], new[] { Atk, Hit, Crit }.Select(Leader.GetAttrTotalValue));
            Assert.Equal(("Sea", "Sky"), (Leader.DomainDictWithTrig.Keys.Single(), Leader.DomainDictWithoutTrig.Keys.Single()));
            Assert.Equal(["P3"], Leader.passiveSkillList);
            Assert.Equal(["P3"], Party.GetCharacterByChId(Ogre)!.runtimeData.passiveSkillList);
            Assert.Equal("", Bag);
            Restart();
        }
    }

    [Theory]
    [InlineData(true, 2, 15, 120)]
    [InlineData(false, 2, 15, 120)]
    [InlineData(false, 1, 10, 130)]
    public void A_replaced_piece_goes_to_the_bag_whoever_wore_it(bool sameRunData, int next, float atk, int maxHp)
    {
        Leader.AddEquipToBody(SDEquip.GetElement(1), returnToBag: true);
        var data = sameRunData ? Leader : Record().runtimeData;
        data.AddEquipToBody(SDEquip.GetElement(next), returnToBag: true);
        Assert.Equal((atk, maxHp, "1 of 1"), (data.GetAttrTotalValue(Atk), data.iMaxHp, Bag));
        Assert.NotNull(KZLocalData.bodyEquip.GetBodyItem(next));

        data.RemoveEquipFromBody(SDEquip.GetElement(next), returnToBag: true);
        // The second removal finds nothing to take off. If it counted, the bag would hold "3 of 1"
        // where piece 1 replaced itself, instead of the replaced copy and the removed one.
        data.RemoveEquipFromBody(SDEquip.GetElement(next), returnToBag: true);
        Assert.Equal((10f, 120, next == 1 ? "2 of 1" : "1 of 1, 1 of 2"), (data.GetAttrTotalValue(Atk), data.iMaxHp, Bag));
        Assert.Null(KZLocalData.bodyEquip.GetBodyItem(next));
    }

    // A coat that gives 10 HP is replaced by one that gives 3. That one is taken off and put on again, perhaps after some healing. Expected
    // are the HP after each step.
    [Theory]
    [InlineData(9, 0, "2 1 2")]
    [InlineData(9, 118, "2 1 120")]
    [InlineData(9, 119, "2 1 123")]
    [InlineData(0, 0, "0 0 0")]
    [InlineData(-4, 0, "-4 -4 -4")]
    public void Equipment_neither_kills_nor_revives(int hp, int healed, string expected)
    {
        var coat = new SDEquip { ID = 9, Part = 1, HP = 3 };
        Leader.AddEquipToBody(SDEquip.GetElement(1), returnToBag: true);
        // The first argument is the base value without the 10 HP of the worn piece, the second the
        // whole maximum. With hp 9 the base is -1, and the new coat makes it 2.
        Leader._SyncHpFromLua(hp - 10, Leader.iMaxHp);
        Leader.AddEquipToBody(coat, returnToBag: true);
        int replaced = Leader.iCurHp;
        Leader.RemoveEquipFromBody(coat, returnToBag: true);
        int removed = Leader.iCurHp;
        // Taking off the coat would leave 2 - 3 = -1, so HP is held at 1 and the 2 points lent are
        // taken back later. Healing 118 gives 119 of 120, and the coat then adds 3 - 2, which
        // makes 120. Healing 119 fills HP up, which cancels the loan, and the coat makes 123.
        if (healed > 0) Leader.Heal(healed);
        Leader.AddEquipToBody(coat, returnToBag: true);
        Assert.Equal((expected, 123), ($"{replaced} {removed} {Leader.iCurHp}", Leader.iMaxHp));
    }

    /// <summary>The coat gives 10 HP, which is more than a level event has left of maximum HP.</summary>
    [Theory]
    [InlineData(4, 0, "1/1 4/4")]
    [InlineData(3, 0, "1/1 3/4")]
    [InlineData(3, 5, "1/1 4/4")]
    public void A_coat_that_gives_all_HP_can_be_taken_off_and_put_on_again(int hp, int healed, string expected)
    {
        var coat = SDEquip.GetElement(1);
        Leader.AddEquipToBody(coat, returnToBag: true);
        Leader._SyncHpFromLua(hp - 10, maxHp: 4);
        Leader.RemoveEquipFromBody(coat, returnToBag: true);
        // At 1/1 healing changes nothing visible, but it counts as full and cancels the loan. So
        // the coat brings back 4/4 instead of 3/4.
        if (healed > 0) Leader.Heal(healed);
        string without = $"{Leader.iCurHp}/{Leader.iMaxHp}";
        Leader.AddEquipToBody(coat, returnToBag: true);
        Assert.Equal(expected, $"{without} {Leader.iCurHp}/{Leader.iMaxHp}");
    }

    [Fact]
    public void Rates_of_equipment_count_as_whole_percent()
    {
        var equip = new SDEquip
        {
            ID = 9, HP = 1, Atk = 2, Hit = 0.035f, HitRes = 0.2f, Crit = 0, CritRes = 0.3f, Spd = 4, ActionPoint = 5,
        };
        Leader.AddEquipToBody(equip, returnToBag: false);
        Assert.Equal([121, 12, 4, 20, 0.25f, 30, 16, 7], KZCharacterAttrShow.levelAttrArray.Select(Leader.GetAttrTotalValue));
    }

    [Fact]
    public void A_domain_counts_once_and_changes_passive_skills_only_when_unlocked()
    {
        foreach (string domain in (string[])["Sea", "Sea", "Moon"]) KZInPortalProcess.AddBattleDomain(Leader, domain, isUnlock: false);
        AssertErrors("Sea already", "SDDomain has no row Moon");
        Assert.Equal((170, "P"), (Leader.iMaxHp, Leader.passiveSkillList.Single()));
        string[][] conditions = [[], ["Sky", "Sea"], ["Sky"]];
        // An empty condition holds, and of several domains one is enough: Sea satisfies the second
        // list although Sky is missing.
        Assert.Equal([true, true, false], conditions.Select(ids => KZInPortalProcess.HasBattleDomain(Leader, ids)));
    }

    [Fact]
    public void What_the_save_names_and_the_tables_lack_is_left_out()
    {
        Party.NotifyDataChange();
        var roles = KZLocalData.characters.charMaps.Values.ToArray();
        roles[0].iPos = 3;
        roles[1].sdCharacterID = 77;
        KZLocalData.bodyEquip.AddToBody(Ann, new SDEquip { ID = 66 });
        KZDataModelMgr.DestroyInstance();
        Assert.Equal("1 at 3 leads", Members);
        AssertErrors("SDEquip has no row 66", "SDCharacter has no row 77");

        // Now neither saved member has a table row. A party without anyone left is replaced by the
        // first party from the table, while a single missing member is just left out.
        roles[0].sdCharacterID = 78;
        KZDataModelMgr.DestroyInstance();
        Assert.Equal("1 at 1 leads, 2 at 0", Members);
        AssertErrors("no row 78", "no row 77");
    }

    [Fact]
    public void A_member_who_was_replaced_stays_away_until_the_next_journey()
    {
        Party.NotifyDataChange();
        var placed = new SceneObject();
        Model().Transform.Parent = placed.Transform;
        // Battle position 0 belongs to member 2, who is thereby replaced, and the save must not
        // bring him back.
        Factory.AttachHero(placed, 3, 500, "three", battlePos: 0, new float[10], isMain: false);
        Party.NotifyDataChange();
        Restart();
        Assert.Equal("1 at 1 leads, 3 at 0", Members);

        KZLocalData.ClearAll();
        Assert.Equal("1 at 1 leads, 2 at 0", Members);
    }
}
