using Engine;
using Engine.UI;

namespace KZ;

/// <summary>A place in the bag: an item's icon, count and stars. A tap is reported to the screen above.</summary>
public sealed class UIItemCell : UIBaseCell
{
    public Image iconImage = null!;
    public Label? countText;
    public UIBaseList starList = null!;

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
                Show(item, equip?.Icon, "BundleResources/UI/EquipIcon/equip_default", equip?.Starrank ?? 0);
                break;
            case KZItem.Type.Prop:
                Show(item, SDItemProps.GetElement(item.ID)?.Icon, "BundleResources/UI/Prop/prop_default");
                break;
            case KZItem.Type.Rune:
                Show(item, null, "BundleResources/UI/Prop/rune_default");
                iconImage.TakeNativeSize();
                break;
        }
    }

    void Show(KZItem item, string? icon, string defaultIcon, int stars = 0)
    {
        iconImage.Object.SetActive(true);
        iconImage.Sprite = ResourcesLoad.LoadObject(icon, defaultIcon, typeof(Sprite)) as Sprite;
        if (countText) countText.Text = $"{item.iCount}";
        starList.datas = stars > 0 ? new object?[stars] : null;
        _isEmptyCell = false;
    }
}
