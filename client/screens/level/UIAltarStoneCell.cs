/*
 * Shows the icon of the item whose id is its data; without a row, the picture stays unchanged.
 */
using Engine.UI;

namespace KZ;

/// <summary>A stone of a combination.</summary>
public sealed class UIAltarStoneCell : UIBaseCell
{
    protected override void UpdateView()
    {
        base.UpdateView();
        if (data is string propId && SDItemProps.GetElement(ConvertHelper.AToI(propId)) is { } row) Get<Image>()!.Sprite = ItemIcon.Of(row);
    }
}
