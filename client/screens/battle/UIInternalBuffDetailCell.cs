/*
 * Fills one row of a buff list from the KZBattleBuff in its data, and returns early for any other
 * data.
 */
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>A buff in the list of the detail panel.</summary>
public sealed class UIInternalBuffDetailCell : UIBaseCell
{
    public Image icon = null!;
    public Label name = null!, desc = null!, count = null!;

    protected override void UpdateView()
    {
        base.UpdateView();
        if (data is not KZBattleBuff { sdBuff: var row } buff) return;
        icon.Sprite = ResourcesLoad.LoadObject(SDUIFrame.GetElement(row.BufIconID)?.FrameFormat, typeof(Sprite)) as Sprite;
        name.Text = row.Name;
        desc.Text = row.Disc.Replace("<@Layer>", $"{buff.iCurLayer}");
        count.Text = $"{buff.iCurLayer}";
    }
}
