/*
 * Compares a camera's render of 1,000 meshes with bare GL calls for the same cubes. The
 * constructor makes each cube twice, as a mesh on a renderer and as a Geometry for ByHand, and
 * renders once to find the shader's uniforms. ByHand takes target, camera matrices and material
 * from the engine's objects.
 */
using Bench.engine.graphics;
using Engine;
using Silk.NET.OpenGL;

namespace Bench.engine.rendering;

/// <summary>What a camera needs to find, sort and draw 1,000 different meshes, beside the calls that it can't do without.</summary>
public sealed unsafe class MeshMeasures : MeasuredGame
{
    const int Count = 1000;

    readonly Camera _camera = new SceneObject().Add<Camera>();
    readonly MeshRenderer[] _renderers = new MeshRenderer[Count];
    readonly Geometry[] _meshes = new Geometry[Count];
    readonly int _matrix, _inverse;

    public MeshMeasures() : base(Display.OffScreen)
    {
        _camera.Orthographic = true;
        _camera.OrthographicSize = 7.2f;
        _camera.ClearFlags = ClearFlags.Color;
        _camera.Transform.LocalPosition = new(0, 0, -10);
        _camera.TargetTexture = new(1280, 720, 24);
        var cube = Mesh.Ready(PrimitiveKind.Cube);
        for (int i = 0; i < Count; i++)
        {
            _renderers[i] = new SceneObject().Add<MeshRenderer>();
            // 40 columns and 25 rows, x from -12 to 11.4 and y from -7 to 6.44, so all lie within
            // the view of 12.8 by 7.2 to each side.
            _renderers[i].Transform.LocalPosition = new(i % 40 * 0.6f - 12, i / 40 * 0.56f - 7, 0);
            _renderers[i].Transform.LocalScale = new(0.2f, 0.2f, 0.2f);
            // A mesh object for each renderer, though the data is the same, so that the camera
            // can't treat them as one mesh.
            var mesh = _renderers[i].Mesh = new() { Vertices = cube.Vertices, Normals = cube.Normals };
            mesh.SetTriangles(cube.GetTriangles(0));
            _meshes[i] = DrawMeasures.Cube();
        }
        // Has to come before the query below, which needs the meshes' program to be the current
        // one.
        Camera();
        int program = Device.GL.GetInteger(GetPName.CurrentProgram);
        _matrix = Device.GL.GetUniformLocation((uint)program, "ObjectMatrix");
        _inverse = Device.GL.GetUniformLocation((uint)program, "ObjectInverse");
    }

    [Measure("1,000 different meshes through a camera", Peer = nameof(ByHand), Target = 1.5, TargetBytes = 0)]
    public void Camera()
    {
        _camera.Render();
        FinishDrawing();
    }

    public void ByHand()
    {
        Device.SetTarget(_camera.TargetTexture!);
        Device.Clear(Color.Black, true);
        Device.Values.ViewProjection = _camera.Projection * _camera.View;
        // Once for all: the renderers keep the material they were made with.
        Device.Use(_renderers[0].SharedMaterial, 0, null, DrawKind.Mesh, new());
        var gl = Device.GL;
        for (int i = 0; i < Count; i++)
        {
            var place = _renderers[i].Transform.ToWorld;
            // Locals on the stack, whose address can be taken without pinning.
            var inverse = place.Inverse;
            gl.UniformMatrix4(_matrix, 1, false, (float*)&place);
            gl.UniformMatrix4(_inverse, 1, false, (float*)&inverse);
            // 12 triangles of 3 corners.
            _meshes[i].Draw(0, 36);
        }
        FinishDrawing();
    }
}
