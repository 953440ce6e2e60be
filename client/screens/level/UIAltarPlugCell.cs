using Engine;
using Engine.UI;

namespace KZ;

/// <summary>A stone that an altar takes, with its count in the bag. It can be tapped or dragged while there is one.</summary>
public sealed class UIAltarPlugCell : UIBaseCell
{
    static readonly Color s_missing = new(1, 1, 1, 0.35f);

    /// <summary>Has an <see cref="UIImageDrag"/> beside it.</summary>
    public Image propImage = null!;

    public Label propCountText = null!;

    int _itemCount;

    /// <summary>Called by the template's button.</summary>
    [Message]
    public void OnClickPlug()
    {
        if (_itemCount > 0) SendUp("SelectPlug", data);
    }

    protected override void UpdateView()
    {
        base.UpdateView();
        if (data is not string { Length: > 0 } propId) return;
        int id = ConvertHelper.AToI(propId);
        _itemCount = KZLocalData.bagItem.GetBagItemById(id)?.iCount ?? 0;
        propImage.Sprite = ItemIcon.Of(SDItemProps.GetElement(id));
        propImage.Color = _itemCount > 0 ? Color.White : s_missing;
        propImage.Object.Name = propId;
        propImage.Get<UIDragSource>()!.Enabled = _itemCount > 0;
        propCountText.Text = $"×{_itemCount}";
    }
}
