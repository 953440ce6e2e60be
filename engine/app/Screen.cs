using System;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The picture that the player sees, in pixels that count from the lower left.</summary>
public static class Screen
{
    /// <summary>The rendered size as a fraction of the window's; null for the full size.</summary>
    static (double Width, double Height)? s_share;

    /// <summary>The window's size without its bars, whatever size is rendered.</summary>
    public static int Width { get; private set; }
    public static int Height { get; private set; }

    /// <summary>The smallest width / height of the picture; a narrower window shows it between two bars. 0 for any shape.</summary>
    public static float NarrowestShape
    {
        get;
        set
        {
            field = value;
            Window.ReadSize();
        }
    }

    /// <summary>The largest width / height of the picture; a wider window shows it between two bars. 0 for any shape.</summary>
    public static float WidestShape
    {
        get;
        set
        {
            field = value;
            Window.ReadSize();
        }
    }

    /// <summary>A desktop never turns by itself; setting this does what turning the phone does.</summary>
    public static ScreenOrientation Orientation { get; set; } = ScreenOrientation.LandscapeLeft;

    /// <summary>Keeps the system's screen saver from starting.</summary>
    public static bool NeverSleep
    {
        get;
        set
        {
            field = value;
            Window.KeepAwake(value);
        }
    }

    /// <summary>The size in which the picture is drawn before it is stretched over the window.</summary>
    public static (int Width, int Height) Resolution =>
        s_share is { } share ? (Pixels(Width * share.Width), Pixels(Height * share.Height)) : (Width, Height);

    /// <summary>
    /// Renders fewer or more pixels than the window has. The window and <see cref="Width"/> stay as they are; when the window is
    /// resized, the rendered size keeps its proportion to it.
    /// </summary>
    public static void SetResolution(int width, int height)
    {
        if (!Picture.Fits(Pixels(width), Pixels(height)))
            throw new ArgumentOutOfRangeException(nameof(width), $"The picture can't be {width} x {height}");
        s_share = ((double)width / Width, (double)height / Height);
    }

    /// <summary>The finished picture, row by row from the lower left; black without a display. To be taken at the end of a frame.</summary>
    public static Color32[] Capture()
    {
        var pixels = new Color32[Width * Height];
        if (Device.IsOpen) ScreenPicture.Read(0, 0, Width, Height, pixels);
        else Array.Fill(pixels, Color.Black);
        return pixels;
    }

    /// <summary>The finished picture as a PNG file.</summary>
    public static byte[] CapturePng() => Picture.Encode(MemoryMarshal.AsBytes(Capture().AsSpan()), Width, Height);

    internal static void Resize(int width, int height) => (Width, Height) = (width, height);

    internal static void Reset()
    {
        NarrowestShape = WidestShape = 0;
        Width = Height = 0;
        Orientation = ScreenOrientation.LandscapeLeft;
        s_share = null;
        NeverSleep = false;
    }

    static int Pixels(double length) => Math.Max((int)Math.Round(length), 1);
}
