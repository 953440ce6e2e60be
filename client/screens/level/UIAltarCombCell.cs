using System.Linq;
using Engine.UI;

namespace KZ;

/// <summary>A combination of an altar: its stones, and what it does.</summary>
public sealed class UIAltarCombCell : UIBaseCell
{
    /// <summary>A list of <see cref="UIAltarStoneCell"/>.</summary>
    public UIBaseList stoneList = null!;

    public Label descText = null!;

    protected override void UpdateView()
    {
        base.UpdateView();
        if (data is not SDSlotComb comb) return;
        stoneList.datas = [.. comb.Comb.Select(static digit => UIAltar.GetPropIdByIndex(digit - '0'))];
        descText.Text = comb.CombIntro;
    }
}
