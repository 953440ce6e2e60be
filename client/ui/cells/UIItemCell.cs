/*
 * Shows the KZItem in the cell's data, with the item's type deciding where its icon and stars come
 * from. UpdateView passes an item to Show and an empty place to OnRecycle, and both set the flag
 * that decides whether a tap is sent up.
 */
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>A place in the bag: an item's icon, count and stars. A tap is reported to the screen above.</summary>
public sealed class UIItemCell : UIBaseCell
{
    public Image iconImage = null!;
    public Label? countText;
    public UIBaseList starList = null!;

    /// <summary>
    /// True until the first Show, so a tap on a cell that was never filled sends nothing.
    /// </summary>
    bool _isEmptyCell = true;

    /// <summary>Called by the template's button.</summary>
    [Message]
    public void OnClickBagCell()
    {
        if (!_isEmptyCell) SendUp("SelectBagCell", data);
    }

    public override void OnRecycle()
    {
        iconImage.Object.SetActive(false);
        if (countText) countText.Text = "";
        starList.Clear();
        _isEmptyCell = true;
    }

    protected override void UpdateView()
    {
        base.UpdateView();
        if (data is not KZItem item) return;
        switch (item.eType)
        {
            case KZItem.Type.None:
                OnRecycle();
                break;
            case KZItem.Type.Equip:
                var equip = SDEquip.GetElement(item.ID);
                // An equip id without a row still fills the cell, with 0 stars.
                Show(item, ItemIcon.Of(equip), equip?.Starrank ?? 0);
                break;
            case KZItem.Type.Prop:
                Show(item, ItemIcon.Of(SDItemProps.GetElement(item.ID)));
                break;
            case KZItem.Type.Rune:
                Show(item, ResourcesLoad.LoadObject("BundleResources/UI/Prop/rune_default", typeof(Sprite)) as Sprite);
                // Has to follow Show, because the size is taken from the sprite assigned there.
                iconImage.TakeNativeSize();
                break;
        }
    }

    void Show(KZItem item, Sprite? icon, int stars = 0)
    {
        iconImage.Object.SetActive(true);
        iconImage.Sprite = icon;
        if (countText) countText.Text = $"{item.iCount}";
        // Only the length carries information: 3 stars give three null entries, 0 gives no list.
        starList.datas = stars > 0 ? new object?[stars] : null;
        _isEmptyCell = false;
    }
}
