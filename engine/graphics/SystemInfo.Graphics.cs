using System;
using Silk.NET.OpenGL;

namespace Engine;

public static partial class SystemInfo
{
    /// <summary>What makers ask their devices with, in kilobytes: the memory in all, else what is free of it.</summary>
    static readonly GLEnum[] s_memory = [(GLEnum)0x9048, (GLEnum)0x87FB];

    /// <summary>What draws the pictures; empty without a display, as are the other texts.</summary>
    public static string GraphicsDevice => Device.IsOpen ? Device.GL.GetStringS(StringName.Renderer) : "";
    public static string GraphicsVendor => Device.IsOpen ? Device.GL.GetStringS(StringName.Vendor) : "";
    public static string GraphicsVersion => Device.IsOpen ? Device.GL.GetStringS(StringName.Version) : "";

    /// <summary>In megabytes, where the device tells; otherwise the machine's.</summary>
    public static int GraphicsMemory
    {
        get
        {
            if (!Device.IsOpen) return 0;
            Span<int> kilobytes = stackalloc int[4];
            foreach (var question in s_memory)
                if (kilobytes[0] == 0) Device.GL.GetInteger(question, kilobytes);
            // A question that the device doesn't know counts as a fault.
            Device.GL.GetError();
            return kilobytes[0] > 0 ? kilobytes[0] / 1024 : Memory;
        }
    }

    /// <summary>Longest side of a texture in pixels.</summary>
    public static int LargestTexture => Device.LargestTexture;

    public static bool Supports(RenderTextureFormat format) => RenderTexture.Supports(format);

    public static bool SupportsImageEffects => true;
}
