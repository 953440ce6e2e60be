using System;
using System.Collections.Generic;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>A trader's goods. A tap on one opens the panel on which it is bought.</summary>
public sealed class UITrade : UIBaseView
{
    public Label tradeText = null!, moneyText = null!;

    /// <summary>Shows the chosen good on the buy panel.</summary>
    public UITradeCell tradeCell = null!;

    public UIBaseList cargoList = null!;
    public SceneObject buyPanel = null!;

    string _sTradeTitle = "";
    List<KZCargoInfo> _cargoList = [];
    KZCargoInfo? _curShowCargo;
    Action? _closeDelegate;
    Action<SDLevelCargoPack>? _buyDelegate;

    /// <param name="buyCallback">Called after each purchase.</param>
    public void Set(string title, List<KZCargoInfo> cargoList, Action? closeCallback, Action<SDLevelCargoPack>? buyCallback)
    {
        _sTradeTitle = title;
        _cargoList = cargoList;
        _closeDelegate = closeCallback;
        _buyDelegate = buyCallback;
        UpdateView();
    }

    /// <summary>Sent by the cells.</summary>
    [Message]
    public void SelectTradeCell(object? datum)
    {
        _curShowCargo = datum as KZCargoInfo;
        if (_curShowCargo is null) return;
        tradeCell.data = _curShowCargo;
        buyPanel.SetActive(true);
    }

    /// <summary>Does nothing when an earlier tap in the same frame has bought the good.</summary>
    [Message]
    public void OnClickBuy()
    {
        if (_curShowCargo is not { bSold: false } cargo) return;
        var pack = cargo.cargoPack;
        var type = (KZItem.Type)pack.ItemType;
        if (!KZItem.HasRow(type, pack.ItemID))
        {
            Logger.LogErr($"Good {pack.SN} isn't sold: its item {pack.ItemID} has no row");
            return;
        }
        if (KZLocalData.bagCurrency.lCoin < pack.Value)
        {
            UIAlert.ShowSingle(LocalizationHelper.GetLocalDict("_MONEY_NOTENOUGH"), UIAlert.AlertType.OneButton);
            return;
        }
        cargo.bSold = true;
        KZLocalData.bagCurrency.AddCoin(-pack.Value);
        if (type is KZItem.Type.Equip or KZItem.Type.Prop) KZLocalData.bagItem.AddToBag(pack.ItemID, type, pack.Number);
        _buyDelegate?.Invoke(pack);
        OnClickBack();
        InvalidView();
    }

    [Message] public void OnClickBack() => buyPanel.SetActive(false);

    /// <summary>The view stays until its event ends.</summary>
    [Message]
    public void OnClickClose()
    {
        _curShowCargo = null;
        var close = _closeDelegate;
        _closeDelegate = null;
        close?.Invoke();
    }

    protected override void UpdateView()
    {
        base.UpdateView();
        tradeText.Text = _sTradeTitle;
        moneyText.Text = $"{KZLocalData.bagCurrency.lCoin}";
        if (_cargoList.Count > 0) cargoList.datas = [.. _cargoList];
    }
}
