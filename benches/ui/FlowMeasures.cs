/*
 * Scrolls a flow table a little in each frame, with 100,000 rows against 1,000, to show whether
 * the cost of a frame grows with the number of rows. The object is the data source of its own
 * table: it names the prefab that WriteRow writes, and gives the row count and heights.
 */
using System.Linq;
using Engine;
using Engine.UI;
using GameUI;
using KZ;

namespace Bench.ui;

/// <summary>A table of rows of 40, 60 and 80 units, in a view of 300.</summary>
public sealed class FlowMeasures : MeasuredClient, IUIFlowTableDataSource
{
    readonly int _rows;
    readonly RectTransform _content;
    int _frame;

    public FlowMeasures(int rows) : base(WriteRow)
    {
        // Set before the table gets its data source, because RowNumber answers from this field.
        _rows = rows;
        var table = ScrollParts.Table<UIFlowTable>(out _content);
        table.DataSource = this;
        table.FirstRowPositionCallback = static _ => { };
        table.Refresh(true, false);
        Game.Step(1f / 60);
    }

    [Measure("widgets: a scrolled flow table of 100,000 rows against 1,000",
        Size = 100_000, PeerSize = 1000, Target = 1.5, TargetBytes = 0)]
    public void Scroll()
    {
        // Down and up again, from a third of the way on.
        _frame = (_frame + 1) % 400;
        // Rows average 60 units, so _rows * 20 is a third of the whole height. The second part
        // climbs by 37 a frame to 200 * 37 = 7,400 and returns; with 1,000 rows that is 20,000 to
        // 27,400 of about 60,000.
        _content.AnchoredPosition = new(0, _rows * 20 + 37 * (_frame < 200 ? _frame : 400 - _frame));
        Game.Step(1f / 60);
    }

    string IUIFlowTableDataSource.CellAssetIDForRow(UIFlowTable table, int row) => "Row.prefab";
    int IUIFlowTableDataSource.RowNumber(UIFlowTable table) => _rows;
    float IUIFlowTableDataSource.HeightForRow(UIFlowTable table, int row) => 40 + row % 3 * 20;
    void IUIFlowTableDataSource.ConfigureCellForRow(UIFlowTable table, UIFlowCell cell, int row) { }

    static string WriteRow(string source)
    {
        WholeFile.Write(source + "/templates/bundle.txt", "ui");
        WholeFile.Write(source + "/templates/Row.prefab", """
            <Object><RectTransform anchorMin="0,1" anchorMax="1,1"/><Image/><UIFlowCell/></Object>
            """);
        return source;
    }
}
