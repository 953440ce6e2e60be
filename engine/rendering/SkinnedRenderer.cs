using System;

namespace Engine;

/// <summary>Shows a mesh whose vertices follow bones: the transforms of other objects.</summary>
public sealed class SkinnedRenderer : Renderer
{
    [Saved("bones")] Transform?[] _bones = [];

    /// <summary>The skinning matrix of each bone, in this object's space.</summary>
    Matrix4x4[] _pose = [];

    [Saved] public Mesh? Mesh { get; set; }

    /// <summary>One for each bone of the mesh. Reading returns a copy; assign the array to change the bones.</summary>
    public Transform?[] Bones { get => [.. _bones]; set => _bones = [.. value]; }

    /// <summary>A box that contains every vertex for the bones' current pose.</summary>
    public override Bounds Bounds
    {
        get
        {
            if (!Mesh) return new(Transform.Position, default);
            var reaches = Mesh.Reaches;
            Vector3 min = new(float.PositiveInfinity, float.PositiveInfinity, float.PositiveInfinity), max = min * -1;
            for (var i = 0; i < reaches.Length; i++)
            {
                if (reaches[i] < 0) continue;
                ref readonly var m = ref PlaceOf(i);
                var middle = m.Origin;
                var reach = reaches[i] * Stretch(m);
                var extents = new Vector3(reach, reach, reach);
                min = Vector3.Min(min, middle - extents);
                max = Vector3.Max(max, middle + extents);
            }
            return min.x <= max.x ? Bounds.MinMax(min, max) : Scenery.Transform(Mesh.Bounds, Transform.ToWorld);
        }
    }

    internal override void Prepare()
    {
        if (!Mesh) return;
        var poses = Mesh.Poses;
        if (_pose.Length != poses.Length) _pose = new Matrix4x4[poses.Length];
        var back = Transform.ToLocal;
        for (var i = 0; i < poses.Length; i++) _pose[i] = back * (PlaceOf(i) * poses[i]);
    }

    internal override void Draw(int number, Material? material, in Viewpoint from)
    {
        if (!Mesh) return;
        var o = new ObjectValues { ToWorld = Transform.ToWorld, WeightCount = Quality.SkinWeights == BlendWeights.Four ? 4 : 2 };
        Describe(ref o);
        if (_pose.Length > 0) o.FirstBone = BoneBuffer.Write(_pose);
        Mesh.Draw(number, material, Block, _pose.Length > 0 ? DrawKind.Skinned : DrawKind.Mesh, o);
    }

    private protected override Material Default => DefaultMaterials.Mesh;

    /// <summary>A bone's world matrix; for a missing bone, that of the renderer's object.</summary>
    ref readonly Matrix4x4 PlaceOf(int bone)
    {
        var transform = bone < _bones.Length ? _bones[bone] : null;
        return ref (transform ? transform : Transform).ToWorld;
    }

    static float Stretch(in Matrix4x4 m) => MathF.Max(m.AxisX.Length, MathF.Max(m.AxisY.Length, m.AxisZ.Length));
}
