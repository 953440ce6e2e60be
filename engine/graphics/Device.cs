using System;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// The graphics device behind the open window. Without a window nothing is drawn, and textures, meshes and materials are
/// plain data: what the device needs of them is made when it is first used.
/// </summary>
static partial class Device
{
    static GL? s_gl;

    /// <summary>Rises whenever a window is opened or closed, so that objects of an earlier OpenGL context are known to be dead.</summary>
    public static int WindowNumber { get; private set; }

    public static bool IsOpen => s_gl is not null;
    public static GL GL => s_gl ?? throw new InvalidOperationException("No window is open");

    /// <summary>0 without a window.</summary>
    public static int LargestTexture { get; private set; }

    /// <summary>Called by the window when its OpenGL context is current on the main thread.</summary>
    public static void Open(GL gl)
    {
        s_gl = gl;
        WindowNumber++;
        LargestTexture = gl.GetInteger(GetPName.MaxTextureSize);
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
        gl.Enable(EnableCap.ScissorTest);
        // A mesh without colours reads as white, so that shaders can always multiply by the colour.
        gl.VertexAttrib4((uint)VertexPart.Color, 1, 1, 1, 1);
        gl.VertexAttrib3((uint)VertexPart.Normal, 0, 0, -1);
        ForgetState();
    }

    /// <summary>Called by the window before its OpenGL context is destroyed.</summary>
    public static void Close()
    {
        s_gl?.Dispose();
        s_gl = null;
        WindowNumber++;
        s_context = default;
        LargestTexture = 0;
        Array.Clear(s_canDrawInto);
    }
}
