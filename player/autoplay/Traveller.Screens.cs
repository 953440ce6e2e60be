/*
 * Answers whichever screen the level puts before the player, one short action at a time. Outside a
 * battle, Act calls Answer, which looks for the known screens in a fixed order and leaves the
 * first one found to its method; that waits, picks a control and taps or drags it with the shared
 * finger. True ends the round. False, for no screen or an action that failed, lets Act go on to
 * begin a journey or walk.
 */
using System;
using System.Linq;
using Engine;
using Engine.UI;
using KZ;

namespace Player;

// What the level asks of the player.
public sealed partial class Traveller
{
    /// <summary>Operates the screen that is open. False without one.</summary>
    bool Answer()
    {
        // The order decides when several are open: an alert is confirmed before anything else is
        // touched.
        if (Find(out UIAlert alert)) return Tap(alert.confirmBtn);
        if (Find(out UILevelMoveSelect _)) return Tap("Free");
        if (Find(out UIBalanceLevel _))
        {
            // Travel compares this with the hoped ending, and Begin taps "Back" instead of
            // "SetOut" once it is set.
            _ending = "won";
            Wait(3);
            return Tap("Home");
        }
        if (Find(out UIBalanceBattle _)) return TakeDrops();
        if (Find(out UIChapterMap _)) return PickNode();
        if (Find(out UIAltar _)) return FillAltar();
        if (Find(out UITrade trade)) return Trade(trade);
        if (Find(out UIChoice choice)) return Choose(choice);
        if (Find(out UIDragButton _)) return DragHandle();
        if (Find(out UIDialogue dialogue)) return Read(dialogue);
        return false;
    }

    /// <summary>The leftmost of those that can be reached.</summary>
    bool PickNode()
    {
        Wait(1);
        var cell = SceneObject.FindAll<UIChapterMapCell>()
            .Where(static cell => cell.data is KZGameChapterNode { eState: KZGameChapterNode.NodeState.Reachable })
            .MinBy(static cell => cell.Transform.Position.x);
        if (!cell) return false;
        tell($"Node {((KZGameChapterNode)cell.data!).eType}");
        _done.Clear();
        return Tap(cell);
    }

    /// <summary>
    /// The pause grows with the text: 50 characters take 0.6 + 50 * 0.03 = 2.1 seconds. The
    /// dialogue can be gone by then, so it is tested again before the tap.
    /// </summary>
    bool Read(UIDialogue dialogue)
    {
        Wait(0.6f + dialogue.contentText.Text.Length * 0.03f);
        return dialogue && Tap(dialogue.GetBelow<Button>()!);
    }

    /// <summary>The first option that can be had and doesn't end the journey.</summary>
    bool Choose(UIChoice choice)
    {
        Wait(1);
        if (!choice) return false;
        var option = choice.choiceTextArray.Select(static text => text.GetAbove<Button>()!)
            .FirstOrDefault(static option => Finger.Reach(option.Object) is not null && option.GetBelow<Label>()!.Text != "Row home");
        return option && Tap(option);
    }

    bool DragHandle()
    {
        Wait(1);
        var handle = SceneObject.FindFirst<UIDragButtonCell>();
        if (!handle || Finger.MiddleOf(handle.Object) is not { } from) return false;
        // Upwards, since y counts from the bottom: 135 pixels on a screen that is 1080 high.
        _finger.Drag(from, from + new Vector2(0, Screen.Height / 8f), frames: 10);
        Wait(0.5f);
        return true;
    }

    bool TakeDrops()
    {
        Wait(1);
        if (!Tap("Details")) return false;
        Wait(1);
        return Tap("Panel/Close") && Tap("Take");
    }

    /// <summary>Buys the equipment that it can pay, the dearest first.</summary>
    bool Trade(UITrade trade)
    {
        Wait(1);
        // One call buys at most one piece, so the coins are compared afresh for the next. With
        // nothing left to buy it leaves.
        var wanted =
            from cell in SceneObject.FindAll<UITradeCell>()
            let cargo = cell.data as KZCargoInfo
            where cargo is { bSold: false } && cell != trade.tradeCell && cargo.cargoPack.Value <= KZLocalData.bagCurrency.lCoin
            where cargo.cargoPack.ItemType == (int)KZItem.Type.Equip
            orderby cargo.cargoPack.Value descending
            select cell;
        var first = wanted.FirstOrDefault();
        return first ? Tap(first) && Tap("Buy/Card/Buy") : Tap("Leave");
    }

    /// <summary>Lays the first combination for which it has the stones: by taps, and the last one by a drag.</summary>
    bool FillAltar()
    {
        Wait(1);
        var stones = SceneObject.FindAll<UIAltarPlugCell>().ToDictionary(static cell => (string)cell.data!);
        // Counts equal digits: "112" needs two stones of index 1 and one of index 2. A stone that
        // isn't in the bag gives null, which fails the comparison.
        var sign = SceneObject.FindAll<UIAltarCombCell>().Select(static cell => (SDSlotComb)cell.data!).FirstOrDefault(static sign =>
            sign.Comb.CountBy(static digit => digit).All(static need =>
                KZLocalData.bagItem.GetBagItemById(int.Parse(UIAltar.GetPropIdByIndex(need.Key - '0')!))?.iCount >= need.Value));
        if (sign is null) return Tap("Leave");
        for (int slot = 0; slot < sign.Comb.Length; slot++)
        {
            var stone = stones[UIAltar.GetPropIdByIndex(sign.Comb[slot] - '0')!];
            bool isLast = slot == sign.Comb.Length - 1;
            if (!isLast && !Tap(stone)) return false;
            if (isLast) DragTo(stone.propImage, Array.Find(SceneObject.FindAll<UIAltarSlotCell>(), cell => cell.index == slot));
            Wait(0.5f);
        }
        return true;
    }

    /// <summary>
    /// Does nothing when the slot is missing or either end has no middle to touch.
    /// </summary>
    void DragTo(Component from, Component? to)
    {
        if (to && Finger.MiddleOf(from.Object) is { } start && Finger.MiddleOf(to.Object) is { } end) _finger.Drag(start, end, frames: 10);
    }

    static bool Find<T>(out T found) where T : Component
    {
        found = SceneObject.FindFirst<T>()!;
        // A component converts to false when there is none, so the caller may use the result only
        // after true.
        return found;
    }
}
