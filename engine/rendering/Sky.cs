namespace Engine;

/// <summary>Gives the camera beside it a sky of its own.</summary>
public sealed class Sky : Behaviour
{
    [Saved] public Material? Material { get; set; }

    /// <summary>What a camera shows where nothing else is.</summary>
    internal static Material? MaterialFor(Camera camera)
    {
        var own = camera.Object.Get<Sky>();
        return own && own.ActiveAndEnabled && own.Material ? own.Material : RenderSettings.Sky;
    }
}
