/*
 * Lists the drops of a battle and, on a panel opened on request, the fighters' figures for one
 * value type at a time. Set stores the drops and the callback and redraws; confirming runs the
 * callback and then destroys the view. The toggles, hooked up in OnInit, choose the type, and
 * UpdateDetails splits the battle manager's rows of that type between the two sides.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>The result of a won battle: what the party finds, and on a second panel what each fighter has done.</summary>
public sealed class UIBalanceBattle : UIBaseView
{
    /// <summary>A list of <see cref="UIItemCell"/>.</summary>
    public UIBaseList itemList = null!;

    /// <summary>Lists of <see cref="UIBalanceDetailCell"/>.</summary>
    public UIBaseList ownList = null!, enemyList = null!;

    public SceneObject detailPanel = null!;

    /// <summary>In the order of <see cref="KZBattleDetailValue.ValueType"/>.</summary>
    public Toggle[] detailToggleArray = [];

    List<SDDropPack>? _dropPackList;
    Action? _onConfirmDelegate;
    KZBattleDetailValue.ValueType _showDetailType = KZBattleDetailValue.ValueType.Damage;

    public void Set(List<SDDropPack>? dropPackList, Action? confirmCallback)
    {
        _dropPackList = dropPackList;
        _onConfirmDelegate = confirmCallback;
        UpdateView();
    }

    /// <summary>Called by the template's button. A second click in the same frame does nothing.</summary>
    [Message]
    public void OnClickConfirm()
    {
        var confirm = _onConfirmDelegate;
        _onConfirmDelegate = null;
        confirm?.Invoke();
        // The callback may already have destroyed this view, so Object is only read while the view
        // still exists.
        EngineUtils.DestroyGameObject(this ? Object : null);
    }

    [Message]
    public void OnClickOpenDetail()
    {
        detailPanel.SetActive(true);
        // A toggle that is on already reports nothing; the lists are filled even so, because
        // UpdateView calls UpdateDetails too.
        detailToggleArray[0].Value = true;
    }

    [Message] public void OnClickCloseDetail() => detailPanel.SetActive(false);

    public void OnToggleDamage(bool on) => ShowDetails(on, KZBattleDetailValue.ValueType.Damage);

    public void OnToggleReceive(bool on) => ShowDetails(on, KZBattleDetailValue.ValueType.Receive);

    public void OnToggleHeal(bool on) => ShowDetails(on, KZBattleDetailValue.ValueType.Heal);

    protected override void OnInit()
    {
        base.OnInit();
        detailToggleArray[0].Changed.Add(OnToggleDamage);
        detailToggleArray[1].Changed.Add(OnToggleReceive);
        detailToggleArray[2].Changed.Add(OnToggleHeal);
    }

    protected override void UpdateView()
    {
        base.UpdateView();
        if (_dropPackList is { Count: > 0 })
            itemList.datas = [.. _dropPackList.Select(static drop => new KZItem(drop.ItemID, (KZItem.Type)drop.ItemType, drop.Number, false))];
        UpdateDetails();
    }

    void ShowDetails(bool on, KZBattleDetailValue.ValueType type)
    {
        // A toggle also reports being switched off, which must not change the type.
        if (!on) return;
        _showDetailType = type;
        UpdateDetails();
    }

    void UpdateDetails()
    {
        if (KZGameBattleMgr.getInstance.UIAnalysisList is not { Count: > 0 } all) return;
        // A lookup gives an empty sequence for a missing key, so a side without rows gets an empty
        // list.
        var shown = all.Where(row => row.eType == _showDetailType).ToLookup(static row => row.bTeammate);
        ownList.datas = [.. shown[true]];
        enemyList.datas = [.. shown[false]];
    }
}
