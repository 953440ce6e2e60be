using KZ;

namespace GameUI;

/// <summary>A place for a cell in a <see cref="UIFlowRollList"/>.</summary>
sealed class UIFlowCellContainer
{
    /// <summary>Null until the place is first needed.</summary>
    public UIFlowCell? Cell;

    /// <summary>The row that the cell shows, or -1.</summary>
    public int Row = -1;

    public UIFlowCellContainer Activate(int row)
    {
        if (Cell) Cell.Object.SetActive(true);
        Row = row;
        return this;
    }

    public UIFlowCellContainer DeActivate()
    {
        Row = -1;
        if (!Cell) return this;
        var view = Cell.Get<UIBaseCell>();
        if (view) view.TakeBack();
        if (Cell) Cell.Object.SetActive(false);
        return this;
    }
}
