/*
 * Shows one good of a trader, either as an entry whose tap sends its data up to UITrade or as the
 * cell on the buy panel, to which UITrade assigns the tapped good.
 */
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>One of a trader's goods.</summary>
public sealed class UITradeCell : UIBaseCell
{
    public Image iconImage = null!;
    public Label countText = null!, priceText = null!;
    public Label? nameText, infoText;
    public SceneObject? soldoutPanel;
    public UIBaseList starList = null!;

    /// <summary>Called by the template's button.</summary>
    [Message] public void OnClickCell() => SendUp("SelectTradeCell", data);

    protected override void UpdateView()
    {
        base.UpdateView();
        // Other data, null included, leaves the cell as it was.
        if (data is not KZCargoInfo { cargoPack: var pack } cargo) return;
        // An item without a row matches no case: icon, stars and texts stay, while amount and
        // price still change.
        switch ((KZItem.Type)pack.ItemType)
        {
            case KZItem.Type.Equip when SDEquip.GetElement(pack.ItemID) is { } equip:
                ShowItem(ItemIcon.Of(equip), equip.Starrank, equip.Name, equip.Intro);
                break;
            case KZItem.Type.Prop when SDItemProps.GetElement(pack.ItemID) is { } prop:
                ShowItem(ItemIcon.Of(prop), 0, prop.Name, prop.Intro);
                break;
        }
        countText.Text = $"{pack.Number}";
        priceText.Text = $"{pack.Value}";
        var button = Get<Button>();
        if (button) button.Interactable = !cargo.bSold;
        if (soldoutPanel) soldoutPanel.SetActive(cargo.bSold);
    }

    void ShowItem(Sprite? icon, int stars, string name, string intro)
    {
        iconImage.Sprite = icon;
        // The entries carry no data, only their number: rank 3 gives three nulls, and the 0 passed
        // for props gives null.
        starList.datas = stars > 0 ? new object?[stars] : null;
        if (nameText) nameText.Text = name;
        if (infoText) infoText.Text = intro;
    }
}
