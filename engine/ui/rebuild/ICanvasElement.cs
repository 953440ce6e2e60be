namespace Engine.UI;

/// <summary>A component or transform that a run of <see cref="CanvasRebuild"/> brings up to date once it is marked.</summary>
public interface ICanvasElement
{
    SceneObject Object { get; }

    void Rebuild(CanvasRebuild.Step step);

    /// <summary>Called when the layout of all that was marked is done.</summary>
    void LayoutDone() { }

    /// <summary>Called when the graphics of all that was marked are done.</summary>
    void GraphicsDone() { }
}
