using System;

namespace Engine;

/// <summary>What the window will show: cameras without a target of their own draw into this texture.</summary>
static class ScreenPicture
{
    static RenderTexture? s_texture;

    static ScreenPicture() => Game.Ended += static () => s_texture = null;

    /// <summary>In the size that is rendered, which need not be the window's.</summary>
    public static RenderTexture Texture => s_texture ? s_texture : s_texture = Make(Screen.Resolution);

    /// <summary>Reads a rectangle given in the window's pixels, whatever size was rendered.</summary>
    public static void Read(int x, int y, int width, int height, Span<Color32> pixels)
    {
        var picture = Texture;
        var scaled = (picture.Width, picture.Height) != (Screen.Width, Screen.Height);
        if (scaled)
        {
            picture = RenderTexture.GetTemporary(Screen.Width, Screen.Height);
            Graphics.Blit(Texture, picture);
        }
        Device.Read(picture, x, y, width, height, pixels);
        // The window is opaque, whatever alpha its cameras cleared to.
        foreach (ref var pixel in pixels) pixel.a = 255;
        if (scaled) RenderTexture.ReleaseTemporary(picture);
    }

    static RenderTexture Make((int Width, int Height) size) => new(size.Width, size.Height, 24) { Name = "Screen" };

    [FramePart(Phase.Cameras, -100)]
    static void Begin()
    {
        if (!Device.IsOpen) return;
        if (s_texture && (s_texture.Width, s_texture.Height) != Screen.Resolution)
        {
            SceneObject.DestroyNow(s_texture);
            s_texture = null;
        }
        // Drops whatever context an interrupted render of the last frame left behind.
        Device.Restore(default);
        Device.SetTarget(Texture);
        Device.Clear(Color.Black, true);
    }
}
