using Engine;

/// <summary>Puts everything on and below its object at one place in the order of transparent things.</summary>
public sealed class RendererSorter : ScriptComponent
{
    public string sortLayerName = "Default";
    public int order;

    protected override void StartStep()
    {
        foreach (var renderer in Object.GetAllBelow<Renderer>(true))
        {
            renderer.SortingLayerName = sortLayerName;
            renderer.SortingOrder = order;
        }
    }
}
