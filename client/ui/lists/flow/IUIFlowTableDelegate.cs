using Engine;

namespace GameUI;

public interface IUIFlowTableDelegate
{
    /// <param name="worldPos">The position of the row's cell.</param>
    void DidSelectRow(UIFlowTable table, int row, Vector3 worldPos);
}
