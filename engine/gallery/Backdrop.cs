namespace Engine;

/// <summary>Blurs what the camera beside it finds on its target, before it draws anything itself.</summary>
public sealed class Backdrop : ScriptComponent
{
    public Material? blur;

    /// <summary>How often the picture is halved on the way; 0 leaves it as it is.</summary>
    public int strength;

    protected override void EnableStep()
    {
        if (strength == 0) return;
        var buffer = new CommandBuffer { Name = "Backdrop" };
        var sizes = new RenderTexture?[strength + 1];
        for (var i = 1; i <= strength; i++) buffer.Blit(sizes[i - 1], sizes[i] = new(Screen.Width >> i, Screen.Height >> i), blur);
        for (var i = strength; i > 0; i--) buffer.Blit(sizes[i], sizes[i - 1], blur);
        Object.Get<Camera>()!.AddCommandBuffer(buffer);
    }
}
