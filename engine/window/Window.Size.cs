using System;
using System.Globalization;
using static SDL.SDL3;

namespace Engine;

// The window's limits, and where the picture lies in it. Limits are only wishes: a tiling desktop gives a window any size.
static unsafe partial class Window
{
    /// <summary>In pixels, with the bars.</summary>
    static int s_height;

    /// <summary>The height of the bar below the picture in pixels; 0 unless the window is too narrow.</summary>
    static int s_lowerBar;

    /// <summary>The height of the bar above the picture in pixels.</summary>
    static int UpperBar => s_height - s_lowerBar - Screen.Height;

    /// <summary>Gives the screen the window's width, and as much of its height as <see cref="Screen.NarrowestShape"/> allows.</summary>
    public static void ReadSize()
    {
        if (s_window is null) return;
        int width, height;
        SDL_GetWindowSizeInPixels(s_window, &width, &height);
        var isTooNarrow = width < height * Screen.NarrowestShape;
        Screen.Resize(width, isTooNarrow ? Math.Max((int)(width / Screen.NarrowestShape), 1) : height);
        s_height = height;
        s_lowerBar = (height - Screen.Height) / 2;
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
