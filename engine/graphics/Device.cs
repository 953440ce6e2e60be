using System;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// The graphics device behind the open window. Without a window nothing is drawn, and textures, meshes and materials are
/// plain data: what the device needs of them is made when it is first used.
/// </summary>
static partial class Device
{
    /// <summary>Words by which software renderers are known in their names.</summary>
    static readonly string[] s_softwareNames = ["llvmpipe", "softpipe", "swiftshader", "software", "basic render"];

    static GL? s_gl;

    /// <summary>Rises whenever a window is opened or closed, so that objects of an earlier OpenGL context are known to be dead.</summary>
    public static int WindowNumber { get; private set; }

    public static bool IsOpen => s_gl is not null;
    public static GL GL => s_gl ?? throw new InvalidOperationException("No window is open");

    /// <summary>0 without a window.</summary>
    public static int LargestTexture { get; private set; }

    /// <summary>The most samples a pixel that multisampled textures can have; 1 without a window.</summary>
    public static int MostSamples { get; private set; } = 1;

    /// <summary>Whether the processor draws, in place of a graphics card.</summary>
    public static bool IsSoftware { get; private set; }

    /// <summary>Called by the window when its OpenGL context is current on the main thread.</summary>
    public static void Open(GL gl)
    {
        s_gl = gl;
        WindowNumber++;
        LargestTexture = gl.GetInteger(GetPName.MaxTextureSize);
        MostSamples = Math.Max(Math.Min(gl.GetInteger(GLEnum.MaxColorTextureSamples), gl.GetInteger(GLEnum.MaxDepthTextureSamples)), 1);
        IsSoftware = IsSoftwareRenderer(gl.GetStringS(StringName.Renderer));
        if (IsSoftware) NativeHeap.KeepFreedMemory();
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
        gl.Enable(EnableCap.ScissorTest);
        // A mesh without colours is white, so that shaders can always multiply by the colour.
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
        MostSamples = 1;
        IsSoftware = false;
        Array.Clear(s_canDrawInto);
    }

    static bool IsSoftwareRenderer(string name) =>
        Array.Exists(s_softwareNames, word => name.Contains(word, StringComparison.OrdinalIgnoreCase));
}
