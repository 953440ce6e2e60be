/*
 * The table is its own data source and delegate: it answers how many rows there are, which cell
 * asset a row uses, how high the row is and what its cell shows. OnStart fills the texts,
 * registers the object in both roles and refreshes. A text is measured twice, on textForHeight for
 * the row and on the cell's own label for the cell, so the two labels must wrap alike or rows and
 * cells won't match.
 */
using System.Collections.Generic;
using Engine;
using Engine.UI;

namespace GameUI;

/// <summary>A flow table that shows itself texts of different lengths.</summary>
public sealed class UIFlowTableDemo : UIFlowTable, IUIFlowTableDataSource, IUIFlowTableDelegate
{
    /// <summary>
    /// Added to the height of the text: one of 40 gives a row of 54, a cell of 56 and a background
    /// of 51.
    /// </summary>
    const float RowSpace = 14, CellSpace = 16, BackgroundSpace = 11;

    /// <summary>
    /// There are nine texts, 0 to 8, so with 10 the last row is an empty one.
    /// </summary>
    public int CellNumber = 10;

    /// <summary>The row to which <see cref="ToBottom"/> scrolls.</summary>
    public int floatToRow = 1;

    /// <summary>Measures the texts. It is as wide as a cell's label.</summary>
    public Label textForHeight = null!;

    readonly List<string> data = [];

    [Message] public void RefreshTable() => Refresh(resetPosition: true, showAnimation: true);

    [Message] public void ToBottom() => FloatRow(floatToRow, 1);

    int IUIFlowTableDataSource.RowNumber(UIFlowTable table) => CellNumber;

    string IUIFlowTableDataSource.CellAssetIDForRow(UIFlowTable table, int row) => "FlowCell1";

    float IUIFlowTableDataSource.HeightForRow(UIFlowTable table, int row)
    {
        // The text must be set first, since the preferred height follows from it. The label is
        // shared by the rows and keeps the text that was measured last.
        textForHeight.Text = TextOf(row);
        return textForHeight.PreferredHeight + RowSpace;
    }

    void IUIFlowTableDataSource.ConfigureCellForRow(UIFlowTable table, UIFlowCell cell, int row)
    {
        // A cell of another type, or one without a label, is left as it is.
        if (cell is not UIFlowDemoCell1 demo || !demo.Label) return;
        var label = demo.Label;
        label.Text = TextOf(row);
        float height = label.PreferredHeight;
        cell.Get<RectTransform>()!.SetSize(RectTransform.Axis.Vertical, height + CellSpace);
        // The background is optional; without it the cell still gets its text and height.
        if (demo.Bg) demo.Bg.RectTransform.SetSize(RectTransform.Axis.Vertical, height + BackgroundSpace);
    }

    void IUIFlowTableDelegate.DidSelectRow(UIFlowTable table, int row, Vector3 worldPos) =>
        Log.Line($"UIFlowTable did select {row}");

    protected override void OnStart()
    {
        base.OnStart();
        // Each text begins with its own row number, which makes a cell with the wrong text easy to
        // spot.
        data.AddRange(
        [
            "0 The ferry leaves at dusk.",
            "1 Whoever lights a lantern tonight writes a wish on it, sets it on the water and waits until the current has taken it past the last pier.",
            "2 Bring a match.",
            "3 The keeper counts the lanterns every evening. Last night there was one more than there should have been.",
            "4 Low tide.",
            "5 The bridge to the old harbour stays closed until the carpenters have found out what has been gnawing at its posts.",
            "6 Mind the step.",
            "7 Lost: a grey cap with a feather, somewhere between the fish market and the hill. The finder gets a warm supper.",
            "8 Good night.",
        ]);
        // The texts, the source and the delegate must all be in place before the refresh, which
        // asks for them.
        DataSource = this;
        Delegate = this;
        RefreshTable();
    }

    /// <summary>Rows beyond the texts are empty.</summary>
    string TextOf(int row) => row < data.Count ? data[row] : "";
}
