namespace Engine;

/// <summary>What the window will show: cameras without a target of their own draw into this texture.</summary>
static class ScreenPicture
{
    static RenderTexture? s_texture;

    static ScreenPicture() => Game.Ended += static () => s_texture = null;

    /// <summary>In the size that is rendered, which need not be the window's.</summary>
    public static RenderTexture Texture => s_texture ? s_texture : s_texture = new(Size.Width, Size.Height, 24) { Name = "Screen" };

    static (int Width, int Height) Size => (Application.Options.Width, Application.Options.Height);

    [FramePart(Phase.Cameras, -100)]
    static void Begin()
    {
        if (!Device.IsOpen) return;
        if (s_texture && (s_texture.Width, s_texture.Height) != Size)
        {
            SceneObject.DestroyNow(s_texture);
            s_texture = null;
        }
        Device.SetTarget(Texture);
        Device.Clear(Color.Black, true);
    }
}
