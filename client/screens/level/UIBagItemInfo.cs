using System;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>The details of an item in the bag or of a worn piece of equipment, and what can be done with it.</summary>
public sealed class UIBagItemInfo : IUIBase
{
    public Label itemName = null!, itemCount = null!, itemInfo = null!;

    /// <summary>The label on the button. The button is its parent.</summary>
    public Label operateBtnText = null!;

    public Image itemImage = null!;
    public UIBaseList starList = null!;

    /// <summary>Two groups of buttons: the first is shown for a single item, the second, which recycles one or all, for several.</summary>
    public SceneObject[] resolveObjects = [];

    Action<bool>? _resolveDelegate;
    Action? _operateDelegate;
    KZItem? _bagItem;

    /// <param name="resolveCallback">Gets true for one item and false for all. It has to close the screen itself.</param>
    /// <param name="operateCallback">Wears the item or takes it off.</param>
    public void Set(KZItem? bagItem, Action<bool>? resolveCallback, Action? operateCallback)
    {
        _bagItem = bagItem;
        _resolveDelegate = resolveCallback;
        _operateDelegate = operateCallback;
        UpdateView();
    }

    /// <summary>Called by the template's button. A second click before the screen has closed does nothing.</summary>
    [Message]
    public void OnClickOperate()
    {
        var operate = _operateDelegate;
        _operateDelegate = null;
        operate?.Invoke();
        CloseMe();
    }

    [Message] public void OnClickResolveOne() => _resolveDelegate?.Invoke(true);

    [Message] public void OnClickResolveAll() => _resolveDelegate?.Invoke(false);

    [Message] public void OnClickClose() => CloseMe();

    protected override void UpdateView()
    {
        base.UpdateView();
        switch (_bagItem)
        {
            case { eType: KZItem.Type.Prop } item when SDItemProps.GetElement(item.ID) is { } row:
                Show(row.Name, row.Intro, ItemIcon.Of(row), stars: 0);
                ShowUse(item, "_BAG_ITEMUSE", canUse: false, canRecycle: false);
                break;
            case { eType: KZItem.Type.Equip } item when SDEquip.GetElement(item.ID) is { } row:
                Show(row.Name, row.Intro, ItemIcon.Of(row), row.Starrank);
                ShowUse(item, item.bOnBody ? "_BAG_ITEMOFF" : "_BAG_ITEMON", canUse: true, canRecycle: row.Recycle > 0);
                break;
        }
    }

    void Show(string name, string intro, Sprite? icon, int stars)
    {
        itemName.Text = name;
        itemInfo.Text = intro;
        itemImage.Sprite = icon;
        itemImage.Object.SetActive(true);
        starList.datas = new object?[Math.Max(stars, 0)];
    }

    void ShowUse(KZItem item, string useKey, bool canUse, bool canRecycle)
    {
        int count = item.bOnBody ? 1 : item.iCount;
        itemCount.Text = $"{count}";
        operateBtnText.Text = LocalizationHelper.GetLocalDict(useKey);
        operateBtnText.Transform.Parent!.Object.SetActive(canUse);
        resolveObjects[0].SetActive(canRecycle && count < 2);
        resolveObjects[1].SetActive(canRecycle && count >= 2);
    }
}
