/*
 * Checks the life of buffs in a character's buff container: when they run, how layers are gained
 * and lost, what they leave behind and what they show. Most rows come from the Buff helper, whose
 * effect is a loss of HP, so the HP tell whether a buff ran and with how many layers. Tests add a
 * buff, send phase or occasion events to the container and then read HP, layers or waiting tips. A
 * removed buff is only marked dirty until Registry.TickObjects drops it, so the place of a tick
 * matters.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using KZ;
using Xunit;
using static KZ.KZBuffOppo;
using static KZ.KZBuffPhase;

namespace Tests;

public sealed class BuffTests(CharacterPackage package) : BattleRulesGame(package)
{
    // Each step is an event and the number of layers that are left after it, of two.
    [Theory]
    [InlineData(KZBuffReduceType.None, "enter 2, finish 2, hit 2, hurt 2")]
    [InlineData(KZBuffReduceType.EnterTurn_MinusOne, "finish 2, enter 1, enter 0")]
    [InlineData(KZBuffReduceType.FinishTurn_MinusOne, "enter 2, finish 1, finish 0")]
    [InlineData(KZBuffReduceType.FinishTurn_WithoutFirst_MinusOne, "enter 2, finish 2, finish 1, finish 0")]
    [InlineData(KZBuffReduceType.EnterTurn_Clear, "finish 2, enter 0")]
    [InlineData(KZBuffReduceType.Attacked_MinusOne, "hurt 2, hit 1, hit 0")]
    [InlineData(KZBuffReduceType.DirectHurt_MinusOne, "hit 2, hurt 1, hurt 0")]
    public void Layers_wear_off_as_the_row_says(KZBuffReduceType type, string expected)
    {
        var buffs = Join(Ann, slot: 0).buffContainer;
        // The buff itself runs on EnterBattle, which isn't sent here, so the events below can only
        // wear it off.
        buffs.AddBuff(Buff(phase: EnterBattle, reduce: type), 2, null);
        // Select does nothing yet. The events are sent one after another while the Join below
        // reads the results, so this must be read just once and before the tick.
        var left = expected.Split(", ").Select(step =>
        {
            string name = step.Split(' ')[0];
            if (name == "enter") buffs.OnPhaseEvent(EnterTurn, null);
            if (name == "finish") buffs.OnPhaseEvent(FinishTurn, null);
            if (name == "hit") buffs.OnOppoEvent(BeAttacked, null);
            if (name == "hurt") buffs.OnOppoEvent(BeDirectHurt, null);
            var buff = buffs.GetExistBuffByID("B")!;
            // A buff without layers is still found until the tick, marked as dirty, and counts as
            // 0 here.
            return $"{name} {(buff.bDirty ? 0 : buff.iCurLayer)}";
        });
        Assert.Equal(expected, string.Join(", ", left));
        Registry.TickObjects(0);
        // Apart from None, the rows end with 0 layers, so after the tick only the buff of type
        // None may still be found.
        Assert.Equal(type == KZBuffReduceType.None, buffs.GetExistBuffByID("B") is not null);
    }

    [Fact]
    public void A_buff_runs_on_its_own_event_and_no_other()
    {
        var ann = Join(Ann, slot: 0);
        foreach (var phase in Enum.GetValues<KZBuffPhase>().Where(phase => phase != KZBuffPhase.None))
            Assert.Equal($"{phase}", RunsOn(ann, Buff(phase: phase)));
        foreach (var occasion in (KZBuffOppo[])[Attack, BeAttacked, BeDirectHurt, KZBuffOppo.Dead])
            Assert.Equal($"{occasion}", RunsOn(ann, Buff(occasion: occasion)));
        // BuffRemove isn't sent by hand; RunsOn removes the buff and watches what happens on the
        // tick.
        Assert.Equal("the end", RunsOn(ann, Buff(occasion: BuffRemove)));
        // A buff without phase and occasion runs at once when it is added. RunsOn begins to
        // measure only after that, so it reports nothing.
        Assert.Equal("", RunsOn(ann, Buff()));
    }

    [Fact]
    public void A_buff_that_is_given_again_gains_layers_and_runs_only_what_counts_them()
    {
        var ann = Join(Ann, slot: 0);
        var row = Buff();
        // With this set, adding layers later runs the layers' trigger for the new layers only. The
        // first gift costs 1 + 2 HP, and the second costs 3 for its three layers but not the
        // single 1 again: 120, 117, 114.
        row.ExeType = 1;
        ann.buffContainer.AddBuff(row, 2, null);
        Assert.Equal(120 - 1 - 2, ann.runData.iCurHp);
        ann.buffContainer.AddBuff(row, 3, null);
        Assert.Equal((120 - 3 - 3, 5), (ann.runData.iCurHp, ann.buffContainer.GetExistBuffByID("B")!.iCurLayer));

        ann.buffContainer.RemoveBuff("B");
        // No tick has passed since the buff was first given. A layer given now neither takes HP
        // nor brings the buff back, so HP stay at 114 and the list is empty after the tick.
        ann.buffContainer.AddBuff(row, 1, null);
        Registry.TickObjects(0);
        Assert.Equal((114, 0), (ann.runData.iCurHp, ann.buffContainer.GetExistBuffList().Count));
    }

    [Theory]
    [InlineData("removed")]
    [InlineData("worn off")]
    [InlineData("death")]
    [InlineData("battle's end")]
    public void All_that_a_buff_did_ends_with_it(string end)
    {
        var ann = Join(Ann, slot: 0);
        var buffs = ann.buffContainer;
        var row = Buff(phase: EnterBattle, reduce: KZBuffReduceType.EnterTurn_MinusOne);
        // The "|" separates two triggers, which together add 4 to Atk and take 50 HP. The layers'
        // trigger is replaced as well, since Hurt would take more HP.
        row.SingleTriggerID = "Strong|Frail";
        row.LayersTriggerID = "0";
        row.BufEffectID = "Glow";
        // A value of 1 makes the buff end with the battle, which the last of the four ends relies
        // on.
        row.AfterBattleHandle = 1;
        buffs.AddBuff(row, 1, null);
        buffs.OnPhaseEvent(EnterBattle, null);
        // The buff shows its effect again on this event, so the tip must be waiting now. The same
        // event is sent once more after the end, when the buff may no longer answer it.
        KZSysEventMgr.PushEvent(KZSysEventType.BATTLE_ITEM_USING);
        Assert.Equal((14, 70, true), Shown());

        if (end == "removed") buffs.RemoveBuff("B");
        if (end == "worn off") buffs.OnPhaseEvent(EnterTurn, null);
        // The buff has left Ann 70 of 120 HP, so this takes exactly the rest.
        if (end == "death") ann.runData.AddHp(-70);
        if (end == "battle's end") ann.runData.OnFinishBattle();
        // When the buff ends, a dead character doesn't get back the HP that it had taken.
        Assert.Equal((10, end == "death" ? 0 : 120, false), Shown());
        KZSysEventMgr.PushEvent(KZSysEventType.BATTLE_ITEM_USING);
        Assert.Equal((10, end == "death" ? 0 : 120, false), Shown());

        (int Atk, int Hp, bool HasTip) Shown() =>
            ((int)ann.runData.GetAttrTotalValue(KZCharacterAttrType.Atk),
                ann.runData.iCurHp,
                Battle.battleShowExpress.HasWaitTips(ann.instanceId));
    }

    [Theory]
    [InlineData(0, 2)]
    [InlineData(1, 0)]
    [InlineData(2, 1)]
    [InlineData(3, 3)]
    public void The_end_of_a_battle_changes_the_layers(int handling, int left)
    {
        var ann = Join(Ann, slot: 0);
        var row = Buff(phase: EnterBattle);
        row.AfterBattleHandle = handling;
        ann.buffContainer.AddBuff(row, 2, null);
        // The buff has two layers. Handling 0 keeps them, 1 ends the buff, 2 leaves one layer and
        // 3 makes it three.
        ann.runData.OnFinishBattle();
        Assert.Equal(left, ann.buffContainer.GetExistBuffByID("B")?.iCurLayer ?? 0);
    }

    [Fact]
    public void A_buff_that_ends_with_a_battle_runs_for_the_last_time_in_that_battle()
    {
        var ann = Join(Ann, slot: 0);
        var row = Buff(occasion: BuffRemove);
        row.AfterBattleHandle = 1;
        ann.buffContainer.AddBuff(row, 1, null);
        Registry.TickObjects(0);
        ann.runData.OnFinishBattle();
        // The end runs only the single trigger, so it takes 1 HP although the buff had a layer.
        // This is read before any tick: the last run belongs to the battle that ends.
        Assert.Equal(119, ann.runData.iCurHp);
        ann.runData.OnStartBattle();
        Registry.TickObjects(0);
        // A start and a tick later the HP are unchanged, so the end didn't run a second time in
        // the next battle.
        Assert.Equal(119, ann.runData.iCurHp);
    }

    [Fact]
    public void A_buff_that_joins_during_an_event_takes_part_from_the_next_one_on()
    {
        var ann = Join(Ann, slot: 0);
        var row = Buff(phase: EnterBattle);
        row.SingleTriggerID = "Late";
        row.LayersTriggerID = "0";
        ann.buffContainer.AddBuff(row, 1, null);
        // The first event gives Ann the buff Late, which waits for this same phase. It must not
        // run within the event that brought it, so she still has 120 HP; the second event then
        // takes 1.
        ann.buffContainer.OnPhaseEvent(EnterBattle, null);
        Assert.Equal(120, ann.runData.iCurHp);
        ann.buffContainer.OnPhaseEvent(EnterBattle, null);
        Assert.Equal(119, ann.runData.iCurHp);
    }

    // The buff only acts if its giver is big. Another event in between makes it forget the context in which it was given.
    [Theory]
    [InlineData(Ogre, false, 119, true, true)]
    [InlineData(Ogre, true, 119, true, false)]
    [InlineData(Ann, false, 120, false, false)]
    public void A_buff_acts_in_the_name_of_its_giver(int giverId, bool afterOther, int hp, bool hasTip, bool hasIconShow)
    {
        // With 4, the check asks about the source, here the giver. Ann holds the buff and is
        // small, so it could not act for the ogre if the check looked at her.
        SDBattleCheck.GetElement("Big")!.ConditionTarget = 4;
        var row = SDBattleBuff.GetElement("Late")!;
        row.CheckID = "Big";
        row.HPEffectID = "Glow";
        row.BufIconShowID = "Show";
        var (ann, giver) = (Join(Ann, slot: 0), Join(giverId, slot: 0, isLeft: false));
        var giving = new KZBattleSkillContext { iSourceId = giver.instanceId };
        ann.buffContainer.AddBuff(row, 1, giving);
        var other = new KZBattleSkillContext { sBuffId = "" };
        // The buff drops the context in which it was given but still knows its giver: the check
        // goes on to succeed and HP fall to 119, only the icon show no longer reaches the old
        // context.
        if (afterOther) ann.buffContainer.OnPhaseEvent(PreTrigger, other);
        ann.buffContainer.OnPhaseEvent(EnterBattle, null);
        // A context that is only passed through an event must come back unchanged.
        Assert.Equal(("", null), (other.sBuffId, other.buffIconShowMapIds));
        Assert.Equal((hp, hasTip, hasIconShow),
            (ann.runData.iCurHp, Battle.battleShowExpress.HasWaitTips(ann.instanceId), giving.buffIconShowMapIds is not null));
    }

    [Fact]
    public void A_buff_shows_once_when_its_holder_is_back()
    {
        var ann = Join(Ann, slot: 0);
        var row = Buff(phase: EnterBattle);
        row.BufEffectID = "Glow";
        ann.buffContainer.AddBuff(row, 1, null);
        bool[] shows = [.. ((bool[])[true, false, false]).Select(isBacking =>
        {
            // This clears the waiting tips, so that each result comes from the event that follows.
            Battle.battleShowExpress.OnExitBattle();
            ann.buffContainer.OnSkillBackOutEvent(isBacking);
            return Battle.battleShowExpress.HasWaitTips(ann.instanceId);
        })];
        // While the holder is on the way back nothing is shown. The first event after that shows
        // the buff, and the next one doesn't repeat it.
        Assert.Equal([false, true, false], shows);
    }

    [Theory]
    [InlineData(EnterBattle, "merged with the first")]
    [InlineData(EnterTurn, "still waiting when its holder died")]
    public void A_buff_that_never_joined_shows_nothing(KZBuffPhase phase, string fate)
    {
        var ann = Join(Ann, slot: 0);
        var row = Buff(phase: phase);
        row.BufEffectID = "Glow";
        // No tick lies between the two gifts, so the second never becomes a buff of its own.
        for (int i = 0; i < 2; i++) ann.buffContainer.AddBuff(row, 1, null);
        // A single removal has to be enough for both gifts; a forgotten second one would answer
        // the event below with a tip.
        if (phase == EnterBattle) ann.buffContainer.RemoveBuff("B");
        else ann.runData.AddHp(-1000);
        KZSysEventMgr.PushEvent(KZSysEventType.BATTLE_ITEM_USING);
        Assert.False(Battle.battleShowExpress.HasWaitTips(ann.instanceId), fate);
    }

    [Fact]
    public void The_HUD_hears_what_becomes_of_a_buff()
    {
        var buffs = Join(Ann, slot: 0).buffContainer;
        List<string> heard = [];
        KZSysEventType[] types =
            [KZSysEventType.BATTLE_BUFF_ADD, KZSysEventType.BATTLE_BUFF_REMOVE, KZSysEventType.BATTLE_BUFF_UPDATE_LAYER];
        foreach (var type in types)
            KZSysEventMgr.RegEvent(type, buff => heard.Add($"{type} {buff!.strParam1}"));
        Give(2);
        Give(1);
        // Removed and given again in one frame, it is another buff.
        buffs.RemoveBuff("B");
        Give(4);
        // The new buff starts from nothing: 4 layers, not 2 + 1 + 4.
        Assert.Equal(4, buffs.GetExistBuffByID("B")!.iCurLayer);
        Assert.Equal(["BATTLE_BUFF_ADD B", "BATTLE_BUFF_UPDATE_LAYER B", "BATTLE_BUFF_REMOVE B", "BATTLE_BUFF_ADD B"], heard);

        void Give(int layers)
        {
            buffs.AddBuff(Buff(phase: EnterTurn), layers, null);
            Registry.TickObjects(0);
            // Events wait in a queue, so several ticks let them arrive before the next step.
            for (int tick = 0; tick < 5; tick++) KZSysEventMgr.getInstance.TickEventCmd(0);
        }
    }

    [Fact]
    public void A_buff_that_gives_itself_twice_ends_with_one_error()
    {
        var ann = Join(Ann, slot: 0);
        // This buff's trigger gives the same buff again. The repetition is cut off with an error,
        // and one buff remains.
        ann.buffContainer.AddBuff(SDBattleBuff.GetElement("Echo")!, 1, null);
        AssertErrors("SDBattleTrigger Echo causes itself");
        Assert.Single(ann.buffContainer.GetExistBuffList());
        // After the error other triggers must still run, so nothing may be left that blocks them.
        Assert.NotNull(KZBattleTrigger.ProcessTrigger("Hurt", null, ann, new(), 1));
    }

    /// <summary>A buff that takes 1 HP, and another one for each layer, when it runs.</summary>
    static SDBattleBuff Buff(
        KZBuffPhase phase = KZBuffPhase.None,
        KZBuffOppo occasion = KZBuffOppo.None,
        KZBuffReduceType reduce = KZBuffReduceType.None) => new()
    {
        ID = "B",
        Tag = "",
        Phase = (int)phase,
        Opportunity = (int)occasion,
        ReduceType = (int)reduce,
        SingleTriggerID = "Hurt",
        LayersTriggerID = "Hurt",
    };

    /// <summary>The events on which a buff of two layers takes the three HP.</summary>
    static string RunsOn(KZCharacterBase character, SDBattleBuff row)
    {
        var buffs = character.buffContainer;
        buffs.AddBuff(row, 2, null);
        Registry.TickObjects(0);
        var phases = Enum.GetValues<KZBuffPhase>().Where(phase => Hurts(() => buffs.OnPhaseEvent(phase, null))).Select(phase => $"{phase}");
        var occasions = Enum.GetValues<KZBuffOppo>()
            .Where(oppo => oppo != BuffRemove && Hurts(() => buffs.OnOppoEvent(oppo, null)))
            .Select(oppo => $"{oppo}");
        // The events are sent here, when the two queries are read, and so before the buff is
        // removed.
        string[] events = [.. phases, .. occasions];
        buffs.RemoveBuff("B");
        return string.Join(", ", Hurts(() => Registry.TickObjects(0)) ? [.. events, "the end"] : events);

        bool Hurts(Action act)
        {
            int before = character.runData.iCurHp;
            act();
            // A run takes 3 HP, 1 for the buff and 2 for its layers. The run at the end takes only
            // 1, and an event that isn't the buff's own takes 0.
            Assert.Contains(before - character.runData.iCurHp, (int[])[0, 3, 1]);
            return character.runData.iCurHp < before;
        }
    }
}
