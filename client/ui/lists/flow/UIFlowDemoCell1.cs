/*
 * Adds a label and an image to the cell, as bare references.
 */
using Engine.UI;

namespace GameUI;

public sealed class UIFlowDemoCell1 : UIFlowCell
{
    public Label? Label;
    public Image? Bg;
}
