namespace Engine;

/// <summary>Colours the first thing that a ray from the camera beside it hits.</summary>
public sealed class Picker : ScriptComponent, IGui
{
    /// <summary>The point of the picture that the ray goes through, from 0, 0 in the lower left to 1, 1.</summary>
    public Vector2 at;

    public Color color;

    public void OnGui() => Gui.Draw(new(at.x * Screen.Width - 4, (1 - at.y) * Screen.Height - 4, 8, 8), Color.Black);

    protected override void StartStep()
    {
        var ray = Object.Get<Camera>()!.ScreenRay(new(at.x * Screen.Width, at.y * Screen.Height, 0));
        if (Physics.RayCast(ray, out var hit)) hit.Collider.Get<Renderer>()!.Material!.Color = color;
    }
}
