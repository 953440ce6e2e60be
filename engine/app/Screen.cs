using System;
using SkiaSharp;

namespace Engine;

/// <summary>The picture that the player sees, in pixels that count from the lower left.</summary>
public static class Screen
{
    /// <summary>The window's size, whatever size is rendered.</summary>
    public static int Width { get; private set; }
    public static int Height { get; private set; }

    /// <summary>A desktop never turns by itself; setting this does what turning the phone does.</summary>
    public static ScreenOrientation Orientation { get; set; } = ScreenOrientation.LandscapeLeft;

    /// <summary>Keeps the system's screen saver away.</summary>
    public static bool NeverSleep
    {
        get;
        set
        {
            field = value;
            Window.KeepAwake(value);
        }
    }

    /// <summary>The size in which the picture is drawn before it is stretched over the window; none until it is set.</summary>
    internal static (int Width, int Height)? Resolution { get; private set; }

    /// <summary>Renders fewer or more pixels than the window has. The window and <see cref="Width"/> stay as they are.</summary>
    public static void SetResolution(int width, int height) => Resolution = (Math.Max(width, 1), Math.Max(height, 1));

    /// <summary>The finished picture, row by row from the lower left; black without a display. To be taken at the end of a frame.</summary>
    public static Color32[] Capture()
    {
        var pixels = new Color32[Width * Height];
        Array.Fill(pixels, Color.Black);
        Window.Read(pixels);
        return pixels;
    }

    /// <summary>The finished picture as a PNG file.</summary>
    public static unsafe byte[] CapturePng()
    {
        var pixels = Capture().AsSpan();
        var turned = new Color32[pixels.Length];
        for (var row = 0; row < Height; row++) pixels.Slice(row * Width, Width).CopyTo(turned.AsSpan((Height - 1 - row) * Width));
        fixed (Color32* first = turned)
        {
            using var image = SKImage.FromPixelCopy(new(Width, Height, SKColorType.Rgba8888, SKAlphaType.Opaque), (nint)first);
            using var png = image.Encode(SKEncodedImageFormat.Png, 100);
            return png.ToArray();
        }
    }

    internal static void Resize(int width, int height) => (Width, Height) = (width, height);

    internal static void Reset()
    {
        Width = Height = 0;
        Orientation = ScreenOrientation.LandscapeLeft;
        Resolution = null;
        NeverSleep = false;
    }
}
