/*
 * Makes the textures that the engine renders into and asks the device what it really supports.
 * CanDrawInto tries a format out on a small texture from MakeTarget, and SampleCountOf reads back
 * what became of the sample count that MakeTarget requested. All of it needs a current GL context.
 */
using System;
using Silk.NET.OpenGL;

namespace Engine;

static partial class Device
{
    /// <summary>
    /// Indexed by the format's number; null means that the format hasn't been tried yet, so each is
    /// tried at most once.
    /// </summary>
    static readonly bool?[] s_canDrawInto = new bool?[Enum.GetValues<RenderTextureFormat>().Length];

    public static bool CanDrawInto(RenderTextureFormat format)
    {
        return s_canDrawInto[(int)format] ??= Try();

        bool Try()
        {
            var texture = MakeTarget(format, 4, 4);
            // A depth texture is complete only as a depth attachment, so it takes the second place
            // and the colour stays 0.
            var framebuffer = format == RenderTextureFormat.Depth ? MakeFramebuffer(0, texture.Name) : MakeFramebuffer(texture.Name, 0);
            var complete = GL.CheckFramebufferStatus(FramebufferTarget.Framebuffer) == GLEnum.FramebufferComplete;
            GL.DeleteFramebuffer(framebuffer);
            texture.Free();
            // The trial bound its own framebuffer, so the context's state is set up again before
            // drawing goes on.
            Restore(s_context);
            return complete;
        }
    }

    public static unsafe DeviceObject MakeTarget(RenderTextureFormat format, int width, int height, int samples = 1)
    {
        var texture = new DeviceObject(DeviceObject.Kind.Texture, GL.GenTexture());
        // Formats that aren't listed get 8 bits for each of four channels.
        var (inner, outer, type) = format switch
        {
            RenderTextureFormat.DefaultHDR or RenderTextureFormat.ARGBHalf =>
                (InternalFormat.Rgba16f, PixelFormat.Rgba, PixelType.HalfFloat),
            RenderTextureFormat.R8 => (InternalFormat.R8, PixelFormat.Red, PixelType.UnsignedByte),
            RenderTextureFormat.ARGB4444 => (InternalFormat.Rgba4, PixelFormat.Rgba, PixelType.UnsignedByte),
            RenderTextureFormat.Depth => (InternalFormat.Depth24Stencil8, PixelFormat.DepthStencil, PixelType.UnsignedInt248),
            _ => (InternalFormat.Rgba8, PixelFormat.Rgba, PixelType.UnsignedByte),
        };
        // Multisampled textures have their own target, without mip levels or filters, so this
        // branch returns before the filter is set.
        if (samples > 1)
        {
            const TextureTarget kind = TextureTarget.Texture2DMultisample;
            Edit(texture.Name, kind).TexImage2DMultisample(kind, (uint)samples, inner, (uint)width, (uint)height, true);
            return texture;
        }
        // The null pointer reserves storage without filling it: the contents are undefined until
        // something is drawn or cleared.
        Edit(texture.Name).TexImage2D(TextureTarget.Texture2D, 0, inner, (uint)width, (uint)height, 0, outer, type, null);
        // With the default filter, a texture without mip maps would be incomplete.
        GL.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.Nearest);
        return texture;
    }

    /// <summary>The samples a pixel that a multisampled texture really has: devices round the number up to one they support.</summary>
    public static int SampleCountOf(DeviceObject texture)
    {
        const TextureTarget kind = TextureTarget.Texture2DMultisample;
        Edit(texture.Name, kind).GetTexLevelParameter(kind, 0, GLEnum.TextureSamples, out int count);
        return count;
    }
}
