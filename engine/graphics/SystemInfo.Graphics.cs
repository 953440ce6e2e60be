using System;
using Silk.NET.OpenGL;

namespace Engine;

public static partial class SystemInfo
{
    /// <summary>Vendor-specific queries for the video memory in kilobytes: one gives the total, the other what is free.</summary>
    static readonly GLEnum[] s_memory = [(GLEnum)0x9048, (GLEnum)0x87FB];

    /// <summary>The renderer's name. Like vendor and version, it is empty without a display.</summary>
    public static string GraphicsDevice => Device.IsOpen ? Device.GL.GetStringS(StringName.Renderer) : "";
    public static string GraphicsVendor => Device.IsOpen ? Device.GL.GetStringS(StringName.Vendor) : "";
    public static string GraphicsVersion => Device.IsOpen ? Device.GL.GetStringS(StringName.Version) : "";

    /// <summary>The video memory in megabytes, if the device reports it; otherwise the machine's memory.</summary>
    public static int GraphicsMemory
    {
        get
        {
            if (!Device.IsOpen) return 0;
            Span<int> kilobytes = stackalloc int[4];
            foreach (var question in s_memory)
                if (kilobytes[0] == 0) Device.GL.GetInteger(question, kilobytes);
            // Clears the error that an unknown query has raised.
            Device.GL.GetError();
            return kilobytes[0] > 0 ? kilobytes[0] / 1024 : Memory;
        }
    }

    /// <summary>Longest side of a texture in pixels.</summary>
    public static int LargestTexture => Device.LargestTexture;

    public static bool Supports(RenderTextureFormat format) => RenderTexture.Supports(format);

    public static bool SupportsImageEffects => true;
}
