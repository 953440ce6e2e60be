using Engine.Pointers;

namespace Engine.UI;

/// <summary>Shows the graphics below its object only where the graphic on the same object draws something.</summary>
public sealed class Mask : UIComponent
{
    /// <summary>Whether the graphic itself is seen.</summary>
    [Saved]
    public bool ShowsGraphic
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (IsOn) RectTransform.List?.MarkMoved();
        }
    } = true;

    protected override void EnableStep() => CanvasList.Of(Owner)?.MarkTree();
    protected override void DisableStep() => CanvasList.Of(Owner)?.MarkTree();
}
