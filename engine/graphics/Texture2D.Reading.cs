using System;
using System.Runtime.InteropServices;

namespace Engine;

public sealed partial class Texture2D
{
    /// <summary>
    /// Copies a rectangle of the current target (<see cref="RenderTexture.Active"/>, else the screen) to a position in this texture.
    /// What lies outside either is left out.
    /// </summary>
    public void ReadPixels(Rect source, int x, int y)
    {
        RequireAlive();
        if (!Device.IsOpen) return;
        var from = RenderTexture.Active;
        var (fromWidth, fromHeight) = from ? (from.Width, from.Height) : (Screen.Width, Screen.Height);
        int left = (int)source.x, bottom = (int)source.y;
        var before = Math.Max(0, Math.Max(-left, -x));
        var below = Math.Max(0, Math.Max(-bottom, -y));
        left += before;
        x += before;
        bottom += below;
        y += below;
        var width = Math.Min((int)source.width - before, Math.Min(fromWidth - left, Width - x));
        var height = Math.Min((int)source.height - below, Math.Min(fromHeight - bottom, Height - y));
        if (width <= 0 || height <= 0) return;
        var pixels = new Color32[width * height];
        if (from) Device.Read(from, left, bottom, width, height, pixels);
        else ScreenPicture.Read(left, bottom, width, height, pixels);
        for (var row = 0; row < height; row++) SetRow(x, y + row, pixels.AsSpan(row * width, width));
    }

    void SetRow(int x, int y, ReadOnlySpan<Color32> pixels)
    {
        var first = Index(x, y);
        if (Format == TextureFormat.RGBA32) MemoryMarshal.AsBytes(pixels).CopyTo(Bytes[(first * 4)..]);
        else for (var i = 0; i < pixels.Length; i++) Set(first + i, pixels[i]);
    }
}
