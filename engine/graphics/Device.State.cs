using Engine.Rendering;
using Silk.NET.OpenGL;

namespace Engine;

static partial class Device
{
    const int Units = 16;

    static readonly uint[] s_textures = new uint[Units];
    static int s_unit;
    static uint s_program, s_vertexArray, s_framebuffer;
    static PassState s_state;
    static Stencil s_stencil;
    static bool s_reversed, s_known;

    /// <summary>Drops the cached device state, so that everything is set again at its next use.</summary>
    public static void ForgetState()
    {
        s_known = false;
        ForgetBindings();
    }

    public static void ForgetBindings()
    {
        System.Array.Fill(s_textures, uint.MaxValue);
        s_unit = -1;
        s_program = s_vertexArray = s_framebuffer = uint.MaxValue;
    }

    public static void BindProgram(uint program)
    {
        if (s_program == program) return;
        GL.UseProgram(program);
        s_program = program;
    }

    public static void BindVertexArray(uint array)
    {
        if (s_vertexArray == array) return;
        GL.BindVertexArray(array);
        s_vertexArray = array;
    }

    public static void BindTexture(int unit, uint texture, TextureTarget kind = TextureTarget.Texture2D)
    {
        if (s_textures[unit] == texture) return;
        Activate(unit);
        GL.BindTexture(kind, texture);
        s_textures[unit] = texture;
    }

    /// <summary>Binds a texture to a unit that no shader reads, so that it can be changed.</summary>
    public static GL Edit(uint texture, TextureTarget kind = TextureTarget.Texture2D)
    {
        BindTexture(Units - 1, texture, kind);
        Activate(Units - 1);
        return GL;
    }

    static void Activate(int unit)
    {
        if (s_unit == unit) return;
        GL.ActiveTexture(TextureUnit.Texture0 + unit);
        s_unit = unit;
    }

    static void BindFramebuffer(uint framebuffer)
    {
        if (s_framebuffer == framebuffer) return;
        GL.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
        s_framebuffer = framebuffer;
    }

    /// <param name="reversed">Whether the object is mirrored, which reverses the winding of its triangles.</param>
    public static void Apply(in PassState state, in Stencil stencil, bool reversed)
    {
        if (!s_known || s_state.Blend != state.Blend) ApplyBlending(state.Blend);
        if (!s_known || s_state.Cull != state.Cull) ApplyCulling(state.Cull);
        if (!s_known || s_state.DepthTest != state.DepthTest || s_state.DepthWrite != state.DepthWrite) ApplyDepth(state);
        if (!s_known || s_state.Mask != state.Mask) ApplyMask(state.Mask);
        if (!s_known || s_stencil != stencil) ApplyStencil(stencil);
        reversed ^= s_context.InvertCulling;
        if (!s_known || s_reversed != reversed) GL.FrontFace(reversed ? FrontFaceDirection.Ccw : FrontFaceDirection.CW);
        s_state = state;
        s_stencil = stencil;
        s_reversed = reversed;
        s_known = true;
    }

    /// <summary>
    /// Alpha blending accumulates the target's alpha, so that a model drawn into a transparent texture can be shown by itself.
    /// </summary>
    static void ApplyBlending(Blending blend)
    {
        Switch(EnableCap.Blend, blend != Blending.None);
        var (source, target) = blend switch
        {
            Blending.Alpha => (BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha),
            Blending.Premultiplied => (BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha),
            Blending.Add => (BlendingFactor.SrcAlpha, BlendingFactor.One),
            _ => (BlendingFactor.DstColor, BlendingFactor.Zero),
        };
        var (sourceAlpha, targetAlpha) = blend switch
        {
            Blending.Alpha or Blending.Premultiplied => (BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha),
            _ => (BlendingFactor.Zero, BlendingFactor.One),
        };
        GL.BlendFuncSeparate(source, target, sourceAlpha, targetAlpha);
    }

    static void ApplyCulling(Culling cull)
    {
        Switch(EnableCap.CullFace, cull != Culling.Off);
        GL.CullFace(cull == Culling.Front ? TriangleFace.Front : TriangleFace.Back);
    }

    static void ApplyDepth(in PassState state)
    {
        // The device writes no depth while the test is off.
        Switch(EnableCap.DepthTest, state.DepthTest || state.DepthWrite);
        GL.DepthFunc(state.DepthTest ? DepthFunction.Lequal : DepthFunction.Always);
        GL.DepthMask(state.DepthWrite);
    }

    static void ApplyMask(byte mask) => GL.ColorMask((mask & 1) != 0, (mask & 2) != 0, (mask & 4) != 0, (mask & 8) != 0);

    static void ApplyStencil(Stencil stencil)
    {
        Switch(EnableCap.StencilTest, stencil.Use != StencilUse.None);
        if (stencil.Use == StencilUse.None) return;
        var reference = stencil.Use == StencilUse.Write ? stencil.Level - 1 : stencil.Level;
        GL.StencilFunc(StencilFunction.Equal, reference, 255);
        GL.StencilOp(StencilOp.Keep, StencilOp.Keep, stencil.Use switch
        {
            StencilUse.Write => StencilOp.Incr,
            StencilUse.Erase => StencilOp.Decr,
            _ => StencilOp.Keep,
        });
    }

    static void Switch(EnableCap what, bool on)
    {
        if (on) GL.Enable(what);
        else GL.Disable(what);
    }
}
