/*
 * Makes a chat cell as high as the table's row for it.
 */
using Engine;

namespace GameUI;

public class ChatMsgCell : UIFlowCell
{
    public void ConfigureCell(float cellHeight) => ((RectTransform)Transform).SetSize(RectTransform.Axis.Vertical, cellHeight);
}
