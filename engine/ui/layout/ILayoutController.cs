namespace Engine.UI;

/// <summary>A component that places or sizes its children or itself. Called from the top down.</summary>
public interface ILayoutController
{
    void SetWidths();
    void SetHeights();
}
