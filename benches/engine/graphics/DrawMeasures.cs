/*
 * Draws a thousand cubes through Device.Use and, as the peer, with the material set once and only
 * the matrices sent by hand. The constructor makes the meshes and their places, then draws them
 * once to learn where the program keeps its matrices. Both methods start with Begin, which sets
 * and clears the target, and end with FinishDrawing.
 */
using Engine;
using Silk.NET.OpenGL;

namespace Bench.engine.graphics;

/// <summary>What it costs to draw 1,000 different meshes with one material, beside the calls that this can't do without.</summary>
public sealed unsafe class DrawMeasures : MeasuredGame
{
    const int Count = 1000;

    readonly RenderTexture _target = new(1280, 720, 24);
    readonly Material _material = new(Engine.Shader.Find("Engine/Lit"));
    readonly Geometry[] _meshes = new Geometry[Count];
    readonly ObjectValues[] _objects = new ObjectValues[Count];
    readonly int _matrix, _inverse;

    public DrawMeasures() : base(Display.OffScreen)
    {
        for (int i = 0; i < Count; i++)
        {
            _meshes[i] = Cube();
            // Lays the cubes out in 25 rows of 40. The number 85 is column 5 in row 2, so x = 5 /
            // 20 - 1 = -0.75 and y = 2 / 13 - 1, about -0.85.
            var place = new Vector3(i % 40 / 20f - 1, i / 40 / 13f - 1, 0);
            _objects[i] = new() { ToWorld = Matrix4x4.TRS(place, Quaternion.Identity, new(0.02f, 0.02f, 0.02f)) };
        }
        // Leaves the material's program current, which the next line asks for. The locations hold
        // for that program alone.
        Meshes();
        int program = Device.GL.GetInteger(GetPName.CurrentProgram);
        _matrix = Device.GL.GetUniformLocation((uint)program, "ObjectMatrix");
        _inverse = Device.GL.GetUniformLocation((uint)program, "ObjectInverse");
    }

    [Measure("1,000 meshes drawn by the device layer", Peer = nameof(ByHand), Target = 1.5, TargetBytes = 0)]
    public void Meshes()
    {
        Begin();
        for (int i = 0; i < Count; i++)
        {
            Device.Use(_material, 0, null, DrawKind.Mesh, _objects[i]);
            // A cube has 12 triangles, so 36 indices.
            _meshes[i].Draw(0, 36);
        }
        FinishDrawing();
    }

    public void ByHand()
    {
        Begin();
        // Makes the program current and sets the material's values; the loop then replaces only
        // the two matrices.
        Device.Use(_material, 0, null, DrawKind.Mesh, _objects[0]);
        var gl = Device.GL;
        for (int i = 0; i < Count; i++)
        {
            var inverse = _objects[i].ToWorld.Inverse;
            // The array lies on the heap and has to be pinned while OpenGL reads from it; the
            // local inverse needs no pinning.
            fixed (Matrix4x4* matrix = &_objects[i].ToWorld) gl.UniformMatrix4(_matrix, 1, false, (float*)matrix);
            gl.UniformMatrix4(_inverse, 1, false, (float*)&inverse);
            _meshes[i].Draw(0, 36);
        }
        FinishDrawing();
    }

    void Begin()
    {
        Device.SetTarget(_target);
        Device.Values.ViewProjection = Matrix4x4.Identity;
        Device.Clear(Color.Black, true);
    }

    /// <summary>
    /// Each call fills a new Geometry, so the thousand meshes are separate objects although their
    /// shape is the same.
    /// </summary>
    internal static Geometry Cube()
    {
        var mesh = new Geometry();
        var cube = Mesh.Ready(PrimitiveKind.Cube);
        mesh.Set<Vector3>(VertexPart.Position, cube.Vertices);
        mesh.Set<Vector3>(VertexPart.Normal, cube.Normals);
        mesh.SetIndices(cube.GetTriangles(0));
        return mesh;
    }
}
