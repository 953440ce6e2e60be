using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.UI;

namespace KZ;

// The bag, and the equipment of the shown member.
public sealed partial class UICharacter
{
    public UIItemCell[] equipCellArray = [];

    /// <summary>A list of <see cref="UIItemCell"/>.</summary>
    public UIBaseList bagItemList = null!;

    public int BagColumnNum = 4, BagRowNum = 4;

    /// <summary>Items that can't be shown, each of which is logged once.</summary>
    readonly HashSet<int> _brokenItems = [];

    [Message]
    public void OnClickEquipCell(int index)
    {
        if (_inBattle || equipCellArray[index].data is not KZItem { eType: KZItem.Type.Equip } item) return;
        if (SDEquip.GetElement(item.ID) is not { } equip) return;
        var runData = Current.runtimeData;
        ShowItem(item,
            () => runData.RemoveEquipFromBody(equip, returnToBag: true),
            _ => runData.RemoveEquipFromBody(equip, returnToBag: false));
    }

    /// <summary>Sent by the cells of the bag.</summary>
    [Message]
    public void SelectBagCell(object? datum)
    {
        if (datum is not KZItem item) return;
        if (item.eType == KZItem.Type.Prop) ShowItem(item, null, null);
        if (item.eType != KZItem.Type.Equip || SDEquip.GetElement(item.ID) is not { } equip) return;
        var runData = Current.runtimeData;
        ShowItem(item,
            () => Wear(equip, runData),
            isOne => KZLocalData.bagItem.RemoveFromBag(item.ID, isOne ? 1 : item.iCount));
    }

    /// <summary>Refuses a second copy of a worn piece, and a piece without a body part, which couldn't be taken off again.</summary>
    static void Wear(SDEquip equip, KZCharacterRunData runData)
    {
        if (equip.Part < 1 || runData.EquipDict.ContainsKey(equip.ID)) return;
        if (KZLocalData.bagItem.GetBagItemById(equip.ID) is not { iCount: > 0 }) return;
        KZLocalData.bagItem.RemoveFromBag(equip.ID, 1);
        runData.AddEquipToBody(equip, returnToBag: true);
    }

    /// <summary>Opens the item's details. Only the first decision made there has an effect, even if two come in one frame.</summary>
    void ShowItem(KZItem item, Action? operate, Action<bool>? recycle)
    {
        if (UIManager.OpenSingle(UITypes._UI_LEVEL_BAG_ITEMINFO) is not UIBagItemInfo info) return;
        var isDecided = false;
        info.Set(item, recycle is null ? null : AskToRecycle, operate is null ? null : () => Decide(operate));

        void AskToRecycle(bool isOne) =>
            UIAlert.ShowSingle(LocalizationHelper.GetLocalDict("_BAG_ITEMRECYCLE"), UIAlert.AlertType.TwoButton, _ => Decide(() =>
            {
                recycle(isOne);
                info.CloseMe();
            }));

        void Decide(Action act)
        {
            if (isDecided) return;
            isDecided = true;
            act();
            InvalidView();
        }
    }

    void ShowEquipment(KZCharacterRunData runData)
    {
        foreach (var cell in equipCellArray) cell.data = KZItem.Empty;
        foreach (var id in runData.EquipDict.Keys)
        {
            if (SDEquip.GetElement(id) is not { Part: > 0 } equip) ReportBroken(id);
            else if (equip.Part <= equipCellArray.Length)
                equipCellArray[equip.Part - 1].data = KZLocalData.bodyEquip.GetBodyItem(runData.sdCharacter!.ID, equip);
        }
    }

    void ShowBag()
    {
        List<object?> items = [];
        foreach (var item in KZLocalData.bagItem.GetBagItemsByType(KZItem.Type.EquipOrProp))
        {
            if (KZItem.HasRow(item.eType, item.ID)) items.Add(item);
            else ReportBroken(item.ID);
        }
        items.AddRange(Enumerable.Repeat(KZItem.Empty, EmptyCells(items.Count)));
        bagItemList.datas = [.. items];
        currencyText.Text = $"{KZLocalData.bagCurrency.lCoin}";
    }

    /// <summary>Fills up the last row, and leaves at least one row empty.</summary>
    int EmptyCells(int itemCount)
    {
        if (itemCount <= BagColumnNum * (BagRowNum - 1)) return BagColumnNum * BagRowNum - itemCount;
        var inLastRow = itemCount % BagColumnNum;
        return inLastRow == 0 ? BagColumnNum : 2 * BagColumnNum - inLastRow;
    }

    void ReportBroken(int itemId)
    {
        if (_brokenItems.Add(itemId)) Logger.LogErr($"Item {itemId} isn't shown: it has no row, or its row names no part of the body");
    }
}
