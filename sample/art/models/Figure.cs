using System.Collections.Generic;
using System.Linq;
using System.Numerics;

namespace Modelling;

/// <summary>
/// A figure with its bones, shapes and clips. Lengths are metres. It stands on the ground and looks along +z, so its left is +x;
/// the game's camera sees its right side. A build derives from this class, and each member of the cast from a build.
/// </summary>
abstract partial class Figure
{
    readonly List<Shape> _shapes = [];

    /// <param name="root">The point about which the whole figure is turned and scaled.</param>
    /// <param name="skull">The head, on which the face is drawn.</param>
    protected Figure(Vector3 root, Oval skull)
    {
        var skeleton = Bone("Skeleton", null, default);
        Root = Bone("Root", skeleton, root);
        Ground = Bone("Ground", skeleton, root with { Y = 0 });
        Skull = skull;
    }

    public virtual string Name => GetType().Name;

    /// <summary>A pet is no character: it follows the camera, and touches nothing.</summary>
    public virtual bool IsPet => false;

    /// <summary>A defeated boss stays on the ground, where others dissolve.</summary>
    public virtual bool IsBoss => false;

    public List<Bone> Bones { get; } = [];
    public List<Light> Lights { get; } = [];

    public IEnumerable<Finish> Materials => _shapes.Select(shape => shape.Finish).Distinct().Order();

    /// <summary>Stays on the ground below the figure, and carries its shadow.</summary>
    public Bone Ground { get; }

    /// <summary>The points to which the game attaches effects.</summary>
    public IEnumerable<Node> Nodes =>
    [
        new("root", null, default),
        new("top", null, new(0, Height + 0.1f, Root.At.Z)),
        new("head", Head, Skull.Middle),
        .. BodyNodes,
    ];

    /// <summary>From the ground to the top of the hat.</summary>
    public float Height => Body.Max(vertex => vertex.At.Y);

    /// <summary>Half of what the body takes along its facing.</summary>
    public float Radius => (Body.Max(vertex => vertex.At.Z) - Body.Min(vertex => vertex.At.Z)) / 2;

    protected Bone Root { get; }
    protected abstract Bone Head { get; }
    protected Oval Skull { get; }

    /// <summary>"chest", "weapon", "hand_l" and "hand_r".</summary>
    protected abstract IEnumerable<Node> BodyNodes { get; }

    Vertex[] Vertices => field ??= [.. _shapes.SelectMany(shape => shape.Corners()).Distinct()];

    /// <summary>The vertices without those of the props.</summary>
    IEnumerable<Vertex> Body => Vertices.Where(vertex => !Props.Any(vertex.Weights.Main.IsAtOrBelow));

    /// <summary>Three vertices for each triangle of one material.</summary>
    public Vertex[] Corners(Finish finish) => [.. _shapes.Where(shape => shape.Finish == finish).SelectMany(shape => shape.Corners())];

    protected Bone Bone(string name, Bone? parent, Vector3 at)
    {
        Bones.Add(new(Bones.Count, name, parent, at));
        return Bones[^1];
    }

    /// <summary>A bone on the left side, with its <see cref="Bone.Twin"/> on the right.</summary>
    protected Bone Pair(string name, Bone parent, Vector3 at)
    {
        var left = Bone("Left" + name, parent, at);
        left.Twin = Bone("Right" + name, parent.Twin ?? parent, at with { X = -at.X });
        left.Twin.Twin = left;
        return left;
    }

    /// <summary>Both arms or both legs, from the joints of the left one.</summary>
    protected (Limb Left, Limb Right) Limbs(Bone parent, params (string Name, Vector3 At)[] joints)
    {
        var upper = Pair(joints[0].Name, parent, joints[0].At);
        var lower = Pair(joints[1].Name, upper, joints[1].At);
        var end = Pair(joints[2].Name, lower, joints[2].At);
        return (new(upper, lower, end), new(upper.Twin!, lower.Twin!, end.Twin!));
    }

    /// <summary>A pen whose positions are relative to the ground.</summary>
    protected Pen On(Hold hold) => new(_shapes, hold, default);

    protected Pen On(Bone bone) => On(Holds.Only(bone));

    /// <summary>A pen whose positions are relative to the bone.</summary>
    protected Pen From(Bone bone) => On(bone).At(bone.At);

    /// <summary>Adds a glow at a pen's origin.</summary>
    protected void Glow(Pen pen, float size, bool warm, bool sparks = false)
    {
        var bone = Bone($"Light{Lights.Count + 1}", BoneOf(pen), pen.Origin);
        Lights.Add(new(bone, size, warm) { Sparks = sparks });
    }

    static Bone BoneOf(Pen pen) => Weights.Of(pen.Hold(pen.Origin)).Main;
}
