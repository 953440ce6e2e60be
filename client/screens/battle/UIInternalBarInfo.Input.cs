/*
 * Turns pointer input on a character's bar into battle actions, once WireInput has connected the
 * handlers. Taps and holds are passed to callbacks with the character's instance id, while passing
 * the turn goes straight to the current round. An item reaches OnClickUseItem either by being
 * selected before a tap or by being dropped here, and is checked there before its script function
 * runs.
 */
using System;
using System.Linq;
using Engine;
using Engine.Pointers;
using Engine.UI;
using Scripting;
using static KZ.UIBarStatusType;

namespace KZ;

// Taps, holds, and items that are used on the character.
public sealed partial class UIInternalBarInfo
{
    static KZGameBattleMgr Battle => KZGameBattleMgr.getInstance;

    /// <summary>Resets the flag here too: a hold can open a panel over the bar, which then gets no click.</summary>
    void IPointerDown.OnPointerDown(PointerData data) => _isHoldPressed = false;

    void WireInput()
    {
        // The bar's object must carry all the components fetched here, since a missing one throws.
        Get<Button>()!.Clicked.Add(OnClickPlayer);
        Get<UIPressedEventTrigger>()!.AddListener(OnHold);
        switchFrontButton.Clicked.Add(OnClickSwitch);
        switchBackButton.Clicked.Add(OnClickSwitch);
        passTurnButton.Clicked.Add(OnClickPassCurrTurn);
        Get<UILuaDrop>()!.onDrop = OnDropItem;
        var border = Get<UILuaDropEnterAndExit>()!;
        border.onPointerEnter = OnDropEnter;
        border.onPointerExit = OnDropExit;
    }

    void OnHold(bool isPressed, string parameter)
    {
        // The release is ignored, so the flag outlasts the hold until the click that follows reads
        // it.
        if (!isPressed || _pHoldPressedCallback is null) return;
        _isHoldPressed = true;
        _pHoldPressedCallback(_nPlayerInstId);
    }

    void OnClickPlayer()
    {
        // Swallows the click that ends a hold, so that one press doesn't act twice.
        if (_isHoldPressed)
        {
            _isHoldPressed = false;
            return;
        }
        var item = Battle.selectLuaItem;
        if (item != null) OnClickUseItem(item);
        // Runs even after an item was tried above. A refusal without a message is raised only when
        // the tap had neither use.
        if (isRspClick) _pBtnCallback?.Invoke(_nPlayerInstId);
        else if (item == null) Refused?.Invoke(null);
    }

    void OnClickSwitch()
    {
        // Sends the same callback as a tap on the bar, so the receiver must tell a move from its
        // own state.
        if (TestStatus(STATUS_MOVE_FRONT | STATUS_MOVE_BACK)) _pBtnCallback?.Invoke(_nPlayerInstId);
    }

    static void OnClickPassCurrTurn()
    {
        // Having no current round fails this pattern too.
        if (Battle.curRound is not { IsTakingCommand: true } round) return;
        KZSysEventMgr.PushEvent(KZSysEventType.BATTLE_PASS_ROUND);
        round.DoPass();
    }

    void OnDropItem(SceneObject dropped, object? item)
    {
        if (item is LuaTable table) OnClickUseItem(table);
    }

    void OnClickUseItem(LuaTable item)
    {
        // The holder must be checked first, because FittingRow reads its side without a null
        // check.
        if (!_pHolder || !Battle.IsTakingItem(_pHolder)) return;
        var row = FittingRow(item);
        if (row is null || KZGameBattleMgr.IsWasted(row, _pHolder))
        {
            Refused?.Invoke(row is null ? "BATTLE_TAP_ITEM" : "BATTLE_TAP_ITEM_WASTED");
            return;
        }
        using var use = item["CSUseItem"] as LuaFunction;
        if (use == null) return;
        // The item is its own first argument, as in a Lua method call.
        use.SafeCall(item, _nPlayerInstId, _pHolder.isLeftSide, (int)_pHolder.runData.battleStandPos);
        Battle.ProcessUseItemTrigger(item, _pHolder);
    }

    /// <summary>Highlights the characters that the dragged item would affect.</summary>
    void OnDropEnter(SceneObject dragged, object? item)
    {
        if (!_pHolder || item is not LuaTable table || FittingRow(table) is not { } row || !Battle.stencilManager) return;
        var side = _pHolder.isLeftSide ? Battle.SelfRoundPlayers : Battle.EnemyRoundPlayers;
        // A group item lights up everyone on the holder's side, any other only the holder.
        Battle.stencilManager.SetHighlightCharacter(row.IsForGroup() ? [.. side.Values.Select(static one => one.Object)] : [_pHolder.Object]);
    }

    void OnDropExit()
    {
        if (Battle.stencilManager) Battle.stencilManager.ClearHighlightCharacter();
    }

    /// <summary>The item's row; null when the item can't be used on the character's side.</summary>
    SDItemProps? FittingRow(LuaTable item) =>
        KZGameBattleMgr.RowOf(item) is { } row && row.IsForSide(_pHolder!.isLeftSide) ? row : null;
}
