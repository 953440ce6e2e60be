using System;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The bones of everything skinned that is drawn in a frame, one matrix behind the other.</summary>
static unsafe class BoneBuffer
{
    // 1 MB: 65,536 texels, the texture buffer size that every device supports.
    static readonly StreamBuffer s_buffer = new(BufferTargetARB.TextureBuffer, 1 << 20, sizeof(Matrix4x4));

    static DeviceObject? s_texture;

    /// <summary>Uploads the bones for the draws that follow and returns the index of the first.</summary>
    public static int Write(ReadOnlySpan<Matrix4x4> bones) => Device.IsOpen ? s_buffer.Write(bones) / sizeof(Matrix4x4) : 0;

    public static void Bind(int unit)
    {
        if (s_texture is { IsAlive: true })
        {
            Device.BindTexture(unit, s_texture.Name, TextureTarget.TextureBuffer);
            return;
        }
        s_texture = new(DeviceObject.Kind.Texture, Device.GL.GenTexture());
        Device.BindTexture(unit, s_texture.Name, TextureTarget.TextureBuffer);
        Device.GL.TexBuffer(TextureTarget.TextureBuffer, SizedInternalFormat.Rgba32f, s_buffer.Name);
    }
}
