/*
 * Draws one mesh with the object's transform, taking it either from an assigned reference or, on
 * first use, from the built-in mesh that a saved shape names.
 */
namespace Engine;

/// <summary>Shows a mesh where its object stands.</summary>
public sealed class MeshRenderer : Renderer
{
    const PrimitiveKind NoShape = (PrimitiveKind)(-1);

    [Saved("mesh")] Mesh? _mesh;

    /// <summary>Lets templates name one of the built-in meshes.</summary>
    [Saved("shape")] PrimitiveKind _shape = NoShape;

    public Mesh? Mesh
    {
        // The built-in mesh is fetched only while a shape is set and no usable mesh is stored.
        get => _shape == NoShape || _mesh ? _mesh : _mesh = Mesh.Ready(_shape);
        set
        {
            _mesh = value;
            // Without this, assigning null would bring the built-in mesh back at the next read.
            _shape = NoShape;
        }
    }

    public override Bounds Bounds
    {
        get
        {
            var mesh = Mesh;
            return Scenery.Transform(mesh ? mesh.Bounds : default, Transform.ToWorld);
        }
    }

    internal override void Draw(int number, Material? material, in Viewpoint from)
    {
        var mesh = Mesh;
        if (!mesh) return;
        var o = new ObjectValues { ToWorld = Transform.ToWorld };
        Describe(ref o);
        mesh.Draw(number, material, Block, DrawKind.Mesh, o);
    }

    private protected override Material Default => DefaultMaterials.Mesh;
}
