using System.Collections.Generic;
using System.Numerics;

namespace Modelling;

/// <summary>A figure with its bones, surfaces and clips. Lengths are metres; it stands on the ground and looks along +z, so its left is +x.</summary>
abstract class Figure
{
    public List<Bone> Bones { get; } = [];
    public List<Surface> Surfaces { get; } = [];
    public abstract IReadOnlyList<Clip> Clips { get; }

    protected Bone Bone(string name, Bone? parent, float x, float y, float z = 0)
    {
        Bones.Add(new(Bones.Count, name, parent, new(x, y, z)));
        return Bones[^1];
    }

    protected Surface Surface(string material, bool bright = false)
    {
        Surfaces.Add(new(material, bright));
        return Surfaces[^1];
    }

    /// <summary>Follows one bone.</summary>
    protected static Hold Only(Bone bone) => _ => [(bone, 1)];

    /// <summary>Follows a chain of bones, and bends softly within a distance from each joint.</summary>
    protected static Hold Along(float softness, params Bone[] chain) => at =>
    {
        var holds = new (Bone, float)[chain.Length];
        var left = 1f;
        for (var i = chain.Length - 1; i > 0; i--)
        {
            var way = Vector3.Normalize((i + 1 < chain.Length ? chain[i + 1] : chain[i]).At - chain[i - 1].At);
            var share = Ease.Smooth(Vector3.Dot(at - chain[i].At, way) / softness / 2 + 0.5f);
            holds[i] = (chain[i], left * share);
            left *= 1 - share;
        }
        holds[0] = (chain[0], left);
        return holds;
    };
}
