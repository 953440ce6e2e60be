namespace Engine;

/// <summary>Blurs what earlier cameras drew on the target, before the camera beside it draws its own objects.</summary>
public sealed class Backdrop : ScriptComponent
{
    public Material? blur;

    /// <summary>How often the picture is halved in size for the blur; 0 leaves it sharp.</summary>
    public int strength;

    protected override void EnableStep()
    {
        if (strength == 0) return;
        var buffer = new CommandBuffer { Name = "Backdrop" };
        var sizes = new RenderTexture?[strength + 1];
        for (var i = 1; i <= strength; i++)
        {
            sizes[i] = new(Screen.Width >> i, Screen.Height >> i);
            buffer.Blit(sizes[i - 1], sizes[i], blur);
        }
        for (var i = strength; i > 0; i--) buffer.Blit(sizes[i], sizes[i - 1], blur);
        Object.Get<Camera>()!.AddCommandBuffer(buffer);
    }
}
