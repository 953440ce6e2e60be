namespace Engine.UI;

/// <summary>
/// A component that places or sizes the children of its object. Layout calls it from the top down; others may call it directly.
/// </summary>
public interface ILayoutController
{
    void SetWidths();
    void SetHeights();
}
