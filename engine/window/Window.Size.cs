using System;
using System.Globalization;
using static SDL.SDL3;

namespace Engine;

// The window's limits, and where the picture lies in it. Limits are only wishes: a tiling desktop gives a window any size.
static unsafe partial class Window
{
    /// <summary>The window's size in pixels, with the bars.</summary>
    static int s_width, s_height;

    /// <summary>The widths of the bars to the left of the picture and below it; 0 where the window has no bars.</summary>
    static int s_leftBar, s_lowerBar;

    static bool HasBars => Screen.Width < s_width || Screen.Height < s_height;

    /// <summary>The height of the bar above the picture in pixels.</summary>
    static int UpperBar => s_height - s_lowerBar - Screen.Height;

    /// <summary>
    /// Gives the screen as much of the window as <see cref="Screen.NarrowestShape"/> and <see cref="Screen.WidestShape"/> allow.
    /// </summary>
    public static void ReadSize()
    {
        if (s_window is null) return;
        int width, height;
        SDL_GetWindowSizeInPixels(s_window, &width, &height);
        (s_width, s_height) = (width, height);
        if (width < height * Screen.NarrowestShape) height = Math.Max((int)(width / Screen.NarrowestShape), 1);
        else if (Screen.WidestShape > 0) width = Math.Clamp((int)MathF.Round(height * Screen.WidestShape), 1, width);
        Screen.Resize(width, height);
        s_leftBar = (s_width - width) / 2;
        s_lowerBar = (s_height - height) / 2;
    }

    /// <summary>Sets the minimum size and shape from the settings. The minimum never exceeds the size in the options.</summary>
    static void SetLimits(GameOptions options)
    {
        // SDL takes a maximum aspect ratio of 0 for "no limit", but passes that 0 on to X11 desktops as a real limit.
        const float AnyWidth = 100;
        var narrowest = NumberSetting("window.narrowest");
        var lowest = NumberSetting("window.lowest");
        SDL_SetWindowMinimumSize(s_window, (int)Math.Min(lowest * narrowest, options.Width), (int)Math.Min(lowest, options.Height));
        if (narrowest > 0) SDL_SetWindowAspectRatio(s_window, narrowest, AnyWidth);
        Screen.NarrowestShape = narrowest;
    }

    static float NumberSetting(string key)
    {
        var text = Settings.Get(key, "0");
        if (float.TryParse(text, CultureInfo.InvariantCulture, out var number) && number >= 0) return number;
        throw new FormatException($"The setting {key}: expected a number, found \"{text}\"");
    }
}
