using Engine;
using Engine.UI;

namespace KZ;

/// <summary>A slot of an altar, which shows the stone in it. An empty slot is transparent, but stones can be dropped on it.</summary>
public sealed class UIAltarSlotCell : UIBaseCell
{
    /// <summary>Has an <see cref="UIImageDrop"/> beside it, which leaves the image alone.</summary>
    public Image slotImage = null!;

    public override void OnRecycle()
    {
        base.OnRecycle();
        slotImage.Color = new(1, 1, 1, 0);
    }

    protected override void OnPreInit()
    {
        base.OnPreInit();
        slotImage.Get<UIDropTarget>()!.onDrop = OnSlotDrop;
    }

    protected override void UpdateView()
    {
        base.UpdateView();
        if (data is not string { Length: > 0 } propId)
        {
            OnRecycle();
            return;
        }
        slotImage.Color = Color.White;
        slotImage.Sprite = ItemIcon.Of(SDItemProps.GetElement(ConvertHelper.AToI(propId)));
    }

    /// <summary>The dropped object is a stone's image, whose name is the stone's id.</summary>
    void OnSlotDrop(SceneObject dropped, object? dropData) => SendUp("DropPlug", new KZSlotDropInfo(dropped.Name, index));
}
