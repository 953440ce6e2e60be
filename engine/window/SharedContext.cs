using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// A second OpenGL context, which shares its textures with the window's. It is made and closed on the main thread, and used on another.
/// </summary>
sealed unsafe class SharedContext
{
    /// <summary>Never shown. Drivers need a window for each context that is in use.</summary>
    readonly SDL_Window* _window;

    readonly SDL_GLContextState* _context;

    SharedContext(SDL_Window* window, SDL_GLContextState* context)
    {
        _window = window;
        _context = context;
    }

    /// <summary>Null when the driver can't make one.</summary>
    public static SharedContext? Create()
    {
        var shownWindow = SDL_GL_GetCurrentWindow();
        var shownContext = SDL_GL_GetCurrentContext();
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_SHARE_WITH_CURRENT_CONTEXT, 1);
        var window = SDL_CreateWindow("", 1, 1, SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
        var context = window is null ? null : SDL_GL_CreateContext(window);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_SHARE_WITH_CURRENT_CONTEXT, 0);
        SDL_GL_MakeCurrent(shownWindow, shownContext);
        if (context is not null) return new(window, context);
        if (window is not null) SDL_DestroyWindow(window);
        return null;
    }

    /// <summary>Makes it the context of the calling thread. False when the driver refuses.</summary>
    public bool Enter() => SDL_GL_MakeCurrent(_window, _context);

    /// <summary>
    /// Also frees EGL's thread-local data. Its destructor would otherwise run after <see cref="System.Threading.Thread.Join()"/> has
    /// returned, while the main thread unloads EGL.
    /// </summary>
    public void Leave()
    {
        SDL_GL_MakeCurrent(_window, null);
        var release = (delegate* unmanaged<uint>)SDL_EGL_GetProcAddress("eglReleaseThread");
        // Null when the context is GLX's.
        if (release is not null) release();
    }

    public void Close()
    {
        SDL_GL_DestroyContext(_context);
        SDL_DestroyWindow(_window);
    }
}
