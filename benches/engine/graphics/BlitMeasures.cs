/*
 * Times a full-size blit against the few OpenGL calls that draw one textured triangle to the same
 * target, and also a frame with nothing in it. The constructor compiles the peer's program and
 * fills the source picture. Both drawing methods end in FinishDrawing, so they are timed up to the
 * same point.
 */
using Engine;
using Silk.NET.OpenGL;

namespace Bench.engine.graphics;

public sealed class BlitMeasures : MeasuredGame
{
    readonly RenderTexture _source = new(1280, 720), _target = new(1280, 720);
    readonly DeviceObject _program, _array;

    public BlitMeasures() : base(Display.OffScreen)
    {
        _program = Program();
        // Holds no attributes, but a core profile context draws only with a vertex array bound.
        _array = new(DeviceObject.Kind.VertexArray, Device.GL.GenVertexArray());
        Graphics.Blit(Texture2D.White, _source);
        // Blits once ahead of the measure, so first-use work isn't timed.
        Graphics.Blit(_source, _target);
    }

    [Measure("blit, 1280 x 720", Peer = nameof(BareDraw), Target = 1.1, TargetBytes = 0)]
    public void Blit()
    {
        Graphics.Blit(_source, _target);
        FinishDrawing();
    }

    public void BareDraw()
    {
        var gl = Device.GL;
        // Binds everything anew in each run, because Blit may have left other state behind.
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, _target.Framebuffer(null));
        gl.Viewport(0, 0, 1280, 720);
        gl.UseProgram(_program.Name);
        gl.BindVertexArray(_array.Name);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        FinishDrawing();
    }

    [Measure("frame that shows an empty screen", TargetBytes = 0)]
    public void EmptyFrame() => Game.Step(1f / 30);

    static DeviceObject Program()
    {
        var gl = Device.GL;
        var program = gl.CreateProgram();
        // The vertices 0, 1 and 2 get uv (0, 0), (2, 0) and (0, 2), hence the positions (-1, -1),
        // (3, -1) and (-1, 3). That one triangle covers the whole view, and uv runs from 0 to 1
        // across the visible part.
        Attach(ShaderType.VertexShader, """
            out vec2 uv;
            void main()
            {
                uv = vec2(gl_VertexID == 1 ? 2.0 : 0.0, gl_VertexID == 2 ? 2.0 : 0.0);
                gl_Position = vec4(uv * 2.0 - 1.0, 0.0, 1.0);
            }
            """);
        Attach(ShaderType.FragmentShader, """
            uniform sampler2D picture;
            in vec2 uv;
            out vec4 color;
            void main() { color = texture(picture, uv); }
            """);
        gl.LinkProgram(program);
        return new(DeviceObject.Kind.Program, program);

        void Attach(ShaderType type, string text)
        {
            var part = gl.CreateShader(type);
            // The version has to be the first line of a shader, so it is put before the text here.
            gl.ShaderSource(part, "#version 330 core\n" + text);
            gl.CompileShader(part);
            gl.AttachShader(program, part);
        }
    }
}
