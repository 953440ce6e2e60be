/*
 * Adds only a label to what the base cell does.
 */
using Engine.UI;

namespace GameUI;

public sealed class UIFlowDemoCell2 : UIFlowCell
{
    public Label? Label;
}
