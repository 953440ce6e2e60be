namespace GameUI;

/// <summary>What a <see cref="UIFlowTable"/> shows.</summary>
public interface IUIFlowTableDataSource
{
    /// <summary>
    /// The path of the template for the row's cell. It carries a <see cref="UIFlowCell"/> and a <see cref="KZ.UIBaseCell"/>.
    /// </summary>
    string CellAssetIDForRow(UIFlowTable table, int row);

    void ConfigureCellForRow(UIFlowTable table, UIFlowCell cell, int row);

    int RowNumber(UIFlowTable table);

    /// <summary>Called for every row at each refresh.</summary>
    float HeightForRow(UIFlowTable table, int row);
}
