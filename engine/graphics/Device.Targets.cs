using System;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine;

static partial class Device
{
    /// <summary>
    /// The seconds after which the shaders' clock starts at 0 again: a float can't tell two frames apart after days. A movement doesn't jump
    /// then if its speed is a multiple of 0.01 radians or 0.001 textures a second.
    /// </summary>
    const double ClockPeriod = 71_000;

    static DrawContext s_context;
    static bool s_valuesSent;

    // Aligned to 256 bytes, the largest uniform buffer alignment that devices require.
    static readonly StreamBuffer s_frameValues = new(BufferTargetARB.UniformBuffer, 1 << 16, 256);

    /// <summary>
    /// The target and values that the next draws use. Code that changes them saves this first and calls <see cref="Restore"/>.
    /// </summary>
    public static ref readonly DrawContext Context => ref s_context;

    public static void Restore(in DrawContext context)
    {
        StreamedQuads.Flush();
        s_context = context;
        s_valuesSent = false;
        if (IsOpen && context.Target) BindTarget();
    }

    public static RenderTexture? OpaqueDepth
    {
        get => s_context.OpaqueDepth;
        set
        {
            StreamedQuads.Flush();
            s_context.OpaqueDepth = value;
        }
    }

    public static bool InvertCulling
    {
        get => s_context.InvertCulling;
        set
        {
            StreamedQuads.Flush();
            s_context.InvertCulling = value;
        }
    }

    /// <summary>Binds a whole texture as the target.</summary>
    public static void SetTarget(RenderTexture target) => SetPlace(new(target));

    /// <summary>
    /// Sets the target and viewport of the following draws and clears, optionally with the depth buffer of another texture.
    /// </summary>
    public static void SetPlace(in DrawPlace place, RenderTexture? depth = null)
    {
        place.Target.RequireAlive();
        StreamedQuads.Flush();
        s_context.Target = place.Target;
        s_context.Depth = depth;
        (s_context.X, s_context.Y, s_context.Width, s_context.Height) = (place.X, place.Y, place.Width, place.Height);
        s_context.Values.TargetSize = new(place.Width, place.Height, 1f / place.Width, 1f / place.Height);
        s_valuesSent = false;
        if (IsOpen) BindTarget();
    }

    /// <summary>The camera and scene values that shaders read. Getting the reference marks them as changed.</summary>
    public static ref FrameValues Values
    {
        get
        {
            StreamedQuads.Flush();
            s_valuesSent = false;
            return ref s_context.Values;
        }
    }

    static unsafe void SendValues()
    {
        if (s_valuesSent) return;
        s_valuesSent = true;
        s_context.Values.Clock = new((float)(Time.ExactNow % ClockPeriod), Time.Delta, 0, 0);
        var at = s_frameValues.Write<FrameValues>(new(in s_context.Values));
        GL.BindBufferRange(BufferTargetARB.UniformBuffer, 0, s_frameValues.Name, at, (nuint)sizeof(FrameValues));
    }

    static void BindTarget()
    {
        BindFramebuffer(s_context.Target!.Framebuffer(s_context.Depth));
        GL.Viewport(s_context.X, s_context.Y, (uint)s_context.Width, (uint)s_context.Height);
        GL.Scissor(s_context.X, s_context.Y, (uint)s_context.Width, (uint)s_context.Height);
    }

    /// <summary>Clears the viewport only. Depth and stencil are cleared together.</summary>
    public static void Clear(Color? color, bool depth)
    {
        if (!IsOpen) return;
        StreamedQuads.Flush();
        ClearBufferMask what = 0;
        if (color is { } c)
        {
            GL.ColorMask(true, true, true, true);
            GL.ClearColor(c.r, c.g, c.b, c.a);
            what |= ClearBufferMask.ColorBufferBit;
        }
        if (depth)
        {
            GL.DepthMask(true);
            GL.StencilMask(255);
            what |= ClearBufferMask.DepthBufferBit | ClearBufferMask.StencilBufferBit;
        }
        GL.Clear(what);
        s_context.Target!.Draws++;
        s_known = false;
    }

    public static void Read(RenderTexture from, int x, int y, int width, int height, Span<Color32> pixels)
    {
        StreamedQuads.Flush();
        BindFramebuffer(from.Framebuffer(null));
        GL.ReadPixels(x, y, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, MemoryMarshal.AsBytes(pixels));
        Restore(s_context);
    }

    /// <summary>Copies the depth of a place to the same pixels of another texture. Either may be multisampled.</summary>
    public static void CopyDepthInPlace(in DrawPlace from, RenderTexture to) =>
        Copy(from, to, from.X, from.Y, from.Width, from.Height, ClearBufferMask.DepthBufferBit);

    /// <summary>Copies the colours of a place to the same pixels of another texture of its format. Either may be multisampled.</summary>
    public static void CopyColorInPlace(in DrawPlace from, RenderTexture to) =>
        Copy(from, to, from.X, from.Y, from.Width, from.Height, ClearBufferMask.ColorBufferBit);

    /// <summary>Copies the colours of a place to a texture of its size.</summary>
    public static void CopyColor(in DrawPlace from, RenderTexture to) =>
        Copy(from, to, 0, 0, to.Width, to.Height, ClearBufferMask.ColorBufferBit);

    /// <summary>Copies a texture into the window, scaled to the given size, with its lower left corner at the given place.</summary>
    public static void Show(RenderTexture picture, int left, int bottom, int width, int height) =>
        Copy(new(picture), null, left, bottom, width, height, ClearBufferMask.ColorBufferBit);

    /// <summary>Fills the whole window with black.</summary>
    public static void ClearWindow()
    {
        StreamedQuads.Flush();
        BindFramebuffer(0);
        GL.Disable(EnableCap.ScissorTest);
        GL.ColorMask(true, true, true, true);
        GL.ClearColor(0, 0, 0, 1);
        GL.Clear(ClearBufferMask.ColorBufferBit);
        GL.Enable(EnableCap.ScissorTest);
        s_known = false;
        if (s_context.Target) BindTarget();
    }

    static void Copy(in DrawPlace from, RenderTexture? to, int x, int y, int width, int height, ClearBufferMask what)
    {
        StreamedQuads.Flush();
        var source = from.Target.Framebuffer(null);
        var target = to ? to.Framebuffer(null) : 0;
        GL.BindFramebuffer(FramebufferTarget.ReadFramebuffer, source);
        GL.BindFramebuffer(FramebufferTarget.DrawFramebuffer, target);
        GL.Disable(EnableCap.ScissorTest);
        var scaled = (from.Width, from.Height) != (width, height);
        var filter = scaled ? BlitFramebufferFilter.Linear : BlitFramebufferFilter.Nearest;
        GL.BlitFramebuffer(from.X, from.Y, from.X + from.Width, from.Y + from.Height, x, y, x + width, y + height, what, filter);
        if (to) to.Draws++;
        GL.Enable(EnableCap.ScissorTest);
        s_framebuffer = uint.MaxValue;
        if (s_context.Target) BindTarget();
    }

    public static uint MakeFramebuffer(uint color, uint depth)
    {
        // Pending quads belong to the target that is bound now.
        StreamedQuads.Flush();
        var framebuffer = GL.GenFramebuffer();
        BindFramebuffer(framebuffer);
        if (color != 0) Attach(FramebufferAttachment.ColorAttachment0, color);
        else
        {
            GL.DrawBuffer(DrawBufferMode.None);
            GL.ReadBuffer(ReadBufferMode.None);
        }
        if (depth != 0) Attach(FramebufferAttachment.DepthStencilAttachment, depth);
        return framebuffer;

        static void Attach(FramebufferAttachment point, uint texture) =>
            GL.FramebufferTexture(FramebufferTarget.Framebuffer, point, texture, 0);
    }
}
