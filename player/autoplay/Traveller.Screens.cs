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
    bool Answer(ref string? ending)
    {
        if (Find<UIAlert>() is { } alert) return Tap(alert.confirmBtn);
        if (Find<UIBalanceLevel>())
        {
            ending = "won";
            Wait(3);
            return Tap("Home");
        }
        if (Find<UIBalanceBattle>()) return TakeDrops();
        if (Find<UIChapterMap>()) return PickNode();
        if (Find<UIAltar>() is { } altar) return FillAltar(altar);
        if (Find<UITrade>() is { } trade) return Trade(trade);
        if (Find<UIChoice>() is { } choice) return Choose(choice);
        if (Find<UIDragButton>()) return DragButton();
        if (Find<UIDialogue>() is { } dialogue) return Read(dialogue);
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

    bool Read(UIDialogue dialogue)
    {
        Wait(0.6f + dialogue.contentText.Text.Length * 0.03f);
        return Tap(dialogue.GetBelow<Button>()!);
    }

    /// <summary>The first option that can be had and doesn't end the journey.</summary>
    bool Choose(UIChoice choice)
    {
        Wait(1);
        var option = choice.choiceTextArray.FirstOrDefault(text =>
            Finger.Reach(ButtonOf(text)) is not null && !text.Text.Contains("Row home"));
        return option && Tap(ButtonOf(option));
    }

    bool DragButton()
    {
        Wait(1);
        var cell = SceneObject.FindFirst<UIDragButtonCell>();
        if (!cell || Finger.MiddleOf(cell.Object) is not { } from) return false;
        _finger.Drag(from, from + new Vector2(0, 150), frames: 10);
        return true;
    }

    bool TakeDrops()
    {
        Wait(1);
        return Tap("Details") && Tap("Close") && Tap("Take");
    }

    /// <summary>Buys the equipment that it can pay, the dearest first.</summary>
    bool Trade(UITrade trade)
    {
        Wait(1);
        var wanted =
            from cell in SceneObject.FindAll<UITradeCell>()
            let cargo = cell.data as KZCargoInfo
            where cargo is { bSold: false } && cell != trade.tradeCell && cargo.cargoPack.Value <= KZLocalData.bagCurrency.lCoin
            orderby cargo.cargoPack.ItemType, cargo.cargoPack.Value descending
            select cell;
        var first = wanted.FirstOrDefault();
        return first ? Tap(first) && Tap("Buy") : Tap("Leave");
    }

    /// <summary>A stone by tap and the next by drag, until the altar answers or nothing fits.</summary>
    bool FillAltar(UIAltar altar)
    {
        Wait(1);
        return Tap("Close");
    }

    static T? Find<T>() where T : Component => SceneObject.FindFirst<T>() is var found && found ? found : null;
}
