using System;
using System.Runtime.InteropServices;

namespace Engine;

public sealed partial class Texture2D
{
    /// <summary>
    /// Takes pixels of what is drawn into just now (<see cref="RenderTexture.Active"/>, else the screen) and puts them at a
    /// place of this texture.
    /// </summary>
    public unsafe void ReadPixels(Rect source, int x, int y)
    {
        RequireAlive();
        if (!Device.IsOpen) return;
        var from = RenderTexture.Active;
        if (!from) from = ScreenPicture.Texture;
        int left = Math.Max((int)source.x, 0), bottom = Math.Max((int)source.y, 0);
        int width = Math.Min(Math.Min((int)source.width, from.Width - left), Width - x), height = Math.Min(Math.Min((int)source.height, from.Height - bottom), Height - y);
        if (x < 0 || y < 0 || width <= 0 || height <= 0) return;
        var pixels = new Color32[width * height];
        fixed (Color32* first = pixels) Device.Read(from, left, bottom, width, height, first);
        for (var row = 0; row < height; row++)
        {
            var line = pixels.AsSpan(row * width, width);
            if (Format == TextureFormat.RGBA32) MemoryMarshal.AsBytes(line).CopyTo(Bytes[(((y + row) * Width + x) * 4)..]);
            else for (var column = 0; column < width; column++) Set(Index(x + column, y + row), line[column]);
        }
    }
}
