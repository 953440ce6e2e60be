using System;
using SDL;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The window and its OpenGL context. Without one the game runs all the same, and nothing is drawn.</summary>
static unsafe partial class Window
{
    static SDL_Window* s_window;
    static SDL_GLContextState* s_context;
    static bool s_started;

    /// <summary>Null without a window.</summary>
    public static string? Clipboard
    {
        get => s_window is null ? null : SDL_GetClipboardText();
        set { if (s_window is not null) SDL_SetClipboardText(value); }
    }

    /// <summary>Opens what the options ask for and tells the screen its size.</summary>
    public static void Open(GameOptions options)
    {
        Screen.Resize(options.Width, options.Height);
        if (options.Display == Display.None) return;
        if (options.Display == Display.OffScreen) SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen");
        else SDL_ResetHint(SDL_HINT_VIDEO_DRIVER);
        // Touches are read as finger events; synthetic mouse events would count them twice.
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
        s_started = true;
        Require(SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO));
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        s_window = SDL_CreateWindow(Settings.Get("game.name"), options.Width, options.Height,
            SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
        Require(s_window is not null);
        s_context = SDL_GL_CreateContext(s_window);
        Require(s_context is not null);
        Device.Open(GL.GetApi(name => SDL_GL_GetProcAddress(name)));
        // Vertical sync for real play; measured and tested runs don't wait for the screen.
        SDL_GL_SetSwapInterval(Application.IsRepeatable ? 0 : 1);
        KeepAwake(false);
        SetLimits(options);
        ReadSize();
    }

    public static void Close()
    {
        if (!s_started) return;
        TextureUploads.Stop();
        Device.Close();
        if (s_context is not null) SDL_GL_DestroyContext(s_context);
        if (s_window is not null) SDL_DestroyWindow(s_window);
        s_context = null;
        s_window = null;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
        s_fingers.Clear();
        s_paused = s_started = false;
    }

    public static void KeepAwake(bool awake)
    {
        if (s_window is null) return;
        if (awake) SDL_DisableScreenSaver();
        else SDL_EnableScreenSaver();
    }

    [FramePart(Phase.Present)]
    static void Present()
    {
        if (s_window is null) return;
        if (HasBars) Device.ClearWindow();
        Device.Show(ScreenPicture.Texture, s_leftBar, s_lowerBar, Screen.Width, Screen.Height);
        SDL_GL_SwapWindow(s_window);
    }

    static void Require(bool success)
    {
        if (!success) throw new PlatformNotSupportedException("No window with OpenGL 3.3 can be opened here: " + SDL_GetError());
    }
}
