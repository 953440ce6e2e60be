/*
 * Checks the arithmetic of a character's run data: attributes as sums of contributions, HP with
 * shield and maximum, and the values that a battle, the scripts or a transformation change. Some
 * tests use run data from Record, which has no holder in the scene, others a hero whose state and
 * buffs react to it. Static flags in KZBattleStatus are shared by all of them, so a test lowers a
 * flag before the call that should raise it.
 */
using System.Linq;
using KZ;
using Xunit;
using static KZ.KZAnalysisType;
using static KZ.KZCharacterAttrType;

namespace Tests;

public class RunDataTests(CharacterPackage package) : CharacterGame(package)
{
    [Fact]
    public void An_attribute_is_the_sum_of_contributions_that_come_and_go_by_id()
    {
        var data = new KZCharacterRunData();
        var bonus = data.CreateExtraAttr("aTk");
        bonus.SetValue(2.5f);
        var fixedValue = data.AddOneAttr(Atk, 10, isVirginal: true);
        // Mind the meaning of IsBaseAttr: it is true for the bonus from CreateExtraAttr and false
        // for the value added with isVirginal.
        Assert.Equal((1001, true, 1002, false), (bonus.AttrInstID, bonus.IsBaseAttr, fixedValue.AttrInstID, fixedValue.IsBaseAttr));
        Assert.Equal((12.5f, 10f, 0f), (data.GetAttrTotalValue(Atk), data.GetAttrFixedValue(Atk), data.GetAttrTotalValue(Spd)));

        data.RemoveAttrByRef(bonus);
        data.RemoveAttrByRef(bonus);
        Assert.Equal(10, data.GetAttrTotalValue(Atk));
        data.SetAttrToFixedValue(Atk, 4);
        // SetAttrToFixedValue has already dropped the old contribution, so removing it by its
        // stale reference must not lower the new 4.
        data.RemoveAttrByRef(fixedValue);
        Assert.Equal(4, data.GetAttrTotalValue(Atk));
        // Names match regardless of case. "2" must give None, although the enum parser of .NET
        // would accept a number.
        Assert.Equal([BlockHp, None, None, None], new[] { "blockhp", "Count", "2", "" }.Select(KZCharacterAttr.GetTypeByString));
    }

    [Fact]
    public void An_HP_bonus_moves_the_maximum_with_it()
    {
        var data = Record().runtimeData;
        // A bonus of zero creates no contribution, which the id 0 tells.
        Assert.Equal(0, data.TryAddCharacterAttr(HP, 0));
        int bonus = data.TryAddCharacterAttr(HP, 25);
        Assert.Equal((145, 145), (data.iCurHp, data.iMaxHp));
        data.RemoveAttrByInstID(bonus);
        Assert.Equal((120, 120), (data.iCurHp, data.iMaxHp));
    }

    // The base HP is 120, and a bonus of 10 makes the maximum 130.
    [Theory]
    [InlineData(0, -20.9f, false, -20, "110/130 shield 0, hurt 20, healed 0")]
    [InlineData(30, -20, false, 0, "130/130 shield 10, hurt 0, healed 0")]
    [InlineData(30, -30, false, 0, "130/130 shield 0, hurt 0, healed 0")]
    [InlineData(30, -50, false, -50, "80/130 shield 0, hurt 50, healed 0")]
    [InlineData(30, 5, false, 5, "135/130 shield 30, hurt 0, healed 5")]
    [InlineData(0, 20, false, 20, "140/130 shield 0, hurt 0, healed 10")]
    [InlineData(0, 20, true, 20, "150/140 shield 0, hurt 0, healed 20")]
    [InlineData(0, -129, false, -129, "1/130 shield 0, hurt 129, healed 0")]
    [InlineData(0, -140, false, -140, "-10/130 shield 0, hurt 140, healed 0, dying")]
    public void A_change_of_HP_meets_shield_and_cap(int shield, float change, bool force, int passed, string expected)
    {
        var hero = Hero();
        var data = hero.runData;
        data.TryAddCharacterAttr(HP, 10);
        data.AddBlock(shield);
        data.OnStartBattle();
        Assert.True(KZBattleStatus.isHpChange);
        // The preparation has already raised the flag. Only after lowering it does the last
        // assertion show that ReduceHp raises it, even when the shield takes everything.
        KZBattleStatus.isHpChange = false;

        // ReduceHp takes a loss as a positive number, hence the minus. A shield stops a blow up to
        // its own size, but a bigger one passes whole: 50 against a shield of 30 leaves 80 of 130,
        // not 110. Fractions are cut, 20.9 to 20. The result isn't limited by the cap: healing 20
        // from 130 returns 20, though HP stops at 140 and only 10 count as healed. With force HP
        // reaches 150 and the maximum rises too.
        Assert.Equal(passed, data.ReduceHp(-change, force: force));
        float hurt = data.analysis!.GetAnalysisValue(_ANALYSIS_BE_HURT);
        float healed = data.analysis.GetAnalysisValue(_ANALYSIS_BE_HEALTH);
        string dying = hero.nextStateType == (int)KZCharacterState.StateType.E_DIEING ? ", dying" : "";
        Assert.Equal(expected, $"{data.iCurHp}/{data.iMaxHp} shield {data.blockHp}, hurt {hurt}, healed {healed}{dying}");
        Assert.True(KZBattleStatus.isHpChange);
    }

    [Fact]
    public void Less_than_one_point_of_HP_is_death()
    {
        var hero = Hero();
        hero.runData._SyncHpFromLua(10.5f, 120);
        KZBattleSkillContext killer = new() { iSourceId = 7 }, later = new() { iSourceId = 8 };
        hero.runData.AddHp(-10, killer);
        // The first blow left 10.5 - 10 = 0.5 HP, which already counts as dead, so the second one
        // earns no kill.
        hero.runData.AddHp(-10, later);
        Assert.Equal((7, 0), (killer.iSourceKillerId, later.iSourceKillerId));
        Assert.True(hero.IsDeadState());
        Assert.Equal((int)KZCharacterState.StateType.E_DIEING, hero.nextStateType);
    }

    [Fact]
    public void HP_changes_need_an_HP_attribute_but_no_holder()
    {
        var empty = new KZCharacterRunData();
        empty.AddBlock(5);
        // Without an HP attribute the change is refused before it touches the shield, which keeps
        // its 5.
        Assert.Equal((0, 0, 5, 0f), (empty.AddHp(-3), empty.iCurHp, empty.blockHp, empty.fHpPercent));
        AssertErrors("no HP attribute");

        var unheld = Record().runtimeData;
        unheld.AddHp(-130);
        Assert.Equal((-10, 0f), (unheld.iCurHp, unheld.fHpPercent));
        AssertErrors("no holder");
    }

    [Fact]
    public void A_battle_counts_points_and_statistics_and_ends_the_shield()
    {
        var hero = Hero();
        var data = hero.runData;
        data.SetBattlePosition(2);
        data.OnStartBattle();
        data.AdditionalSpeed = 3.5f;
        data.CreateExtraAttr(ActionPoint).SetValue(1.9f);
        data.OnResetRound();
        Assert.Equal((15.5f, 3), (data.fCurSpeedDelta, data.iActionPoint));

        KZBattleStatus.isActionPointChange = false;
        hero.UseActionPoint(0);
        hero.AddActionPoint(2);
        Assert.Equal((4, 1, true), (data.iActionPoint, hero.allActionPoint, KZBattleStatus.isActionPointChange));

        data.iDelayActionCount = 2;
        data.UseDelayActionCount();
        Assert.Equal((0f, 1), (data.fCurSpeedDelta, data.iDelayActionCount));
        data.SetWaitBattlePosition(3);
        data.ReSetWaitBattlePosition();
        // The waiting position 3 was withdrawn before it could be applied, so the hero stays at 2.
        data.DoSetWaitBattlePosition();
        Assert.Equal(2, (int)data.battleStandPos);

        data.AddAnalysis(_ANALYSIS_HURT, 30);
        data.AddBlock(9);

        // The wound stays after the battle. The buff acts at the very end, as the error of its faulty trigger tells.
        var wound = data.CreateExtraAttr(HP);
        wound.SetValue(-5);
        data.NoteBattleAttr(wound);
        var late = SDBattleBuff.GetElement("Late")!;
        late.Phase = (int)KZBuffPhase.FinishBattle;
        late.SingleTriggerID = "Faulty";
        hero.buffContainer.AddBuff(late, 1, null);
        Step();
        data.OnFinishBattle();
        AssertErrors("1,x,0");
        Assert.Equal(115, data.iCurHp);
        data.OnStartBattle();
        // Statistics go on across battles, 30 + 12 = 42, whereas the shield of 9 ended with the
        // first.
        data.AddAnalysis(_ANALYSIS_HURT, 12);
        var record = data.analysis!;
        Assert.Equal((hero.instanceId, Ann, true, 2, "Ann"), (record.InstID, record.sdCharID, record.isLeft, (int)record.pos, record.name));
        Assert.Equal((42f, 0, 0), (record.GetAnalysisValue(_ANALYSIS_HURT), data.blockHp, data.maxBlockHp));
    }

    [Fact]
    public void The_scripts_replace_the_base_values_all_or_none()
    {
        var data = Record().runtimeData;
        data.TryAddCharacterAttr(Atk, 100);
        data.SyncAttrFromLua([40, 100, 2, 3]);
        AssertErrors("needs 10 attributes");
        Assert.Equal((120, 120, 110f), (data.iCurHp, data.iMaxHp, data.GetAttrTotalValue(Atk)));

        data.SyncAttrFromLua([40, 100, 2, 3, 4, 5, 6, 7, 8, 9]);
        Assert.True(data._SyncHpFromLua(40, 100)!.IsBaseAttr);
        Assert.Equal(100, data.iMaxHp);
        KZCharacterAttrType[] types = [HP, Atk, Hit, HitRes, Crit, CritRes, Spd, ActionPoint, Pressure];
        // The second of the ten values is the maximum HP, which has no type in this list and is
        // checked above. Only base values are replaced, so the bonus stays: Atk is 2 + 100.
        Assert.Equal([40, 102, 3, 4, 5, 6, 7, 8, 9], types.Select(data.GetAttrTotalValue));
    }

    [Theory]
    [InlineData(50, 100, 100, 200)]
    [InlineData(150, 300, 100, 300)]
    [InlineData(0, 0, 0, 200)]
    public void A_transformation_keeps_the_share_of_HP_and_the_bonuses(float hp, float maxHp, int hpAfter, int maxAfter)
    {
        var data = Record().runtimeData;
        data._SyncHpFromLua(hp, maxHp);
        data.TryAddCharacterAttr(Atk, 1);
        // The share refers to the new base HP of 200: 150 of 300 is a half and gives 100. The
        // larger old maximum of 300 is kept, however. A maximum of 0 must give 0 HP and no
        // division error. Atk is the new 30 plus the bonus of 1.
        data.ReplaceVirginalAttr(SDCharacter.GetElement(Ogre)!);
        Assert.Equal((hpAfter, maxAfter, 31f), (data.GetAttrTotalValue(HP), data.iMaxHp, data.GetAttrTotalValue(Atk)));
        Assert.Equal(("Ogre", 2, 2), (data.sCharacterName, data.iBulk, data.sdCharModel!.ID));
        Assert.Equal(("P3", Ann), (Assert.Single(data.passiveSkillList), Assert.Single(data.GetPushedDatas).ID));
    }

    [Fact]
    public void The_battle_flags_start_anew_with_each_run()
    {
        KZBattleStatus.isLuaBattle = true;
        KZBattleStatus.curRound = 3;
        KZBattleStatus.IsFixedRandSeed = false;
        Restart();
        Assert.Equal((false, 0, true), (KZBattleStatus.isLuaBattle, KZBattleStatus.curRound, KZBattleStatus.IsFixedRandSeed));
    }
}
