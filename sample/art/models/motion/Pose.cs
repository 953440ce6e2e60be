using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;

namespace Modelling;

/// <summary>Where the bones of a figure are at one moment. Set parents before their children.</summary>
sealed class Pose(IReadOnlyList<Bone> bones)
{
    readonly Quaternion[] _turns = [.. bones.Select(_ => Quaternion.Identity)];
    readonly Vector3[] _places = [.. bones.Select(bone => bone.Place)];
    readonly Vector3[] _scales = [.. bones.Select(_ => Vector3.One)];

    /// <summary>Relative to the parent, as the file stores it. So are the next two.</summary>
    public Quaternion TurnOf(Bone bone) => _turns[bone.Number];
    public Vector3 PlaceOf(Bone bone) => _places[bone.Number];
    public Vector3 ScaleOf(Bone bone) => _scales[bone.Number];

    /// <summary>Degrees: forwards, to its left, and over to its right.</summary>
    public static Quaternion Angles(float forwards, float left = 0, float over = 0) =>
        Quaternion.CreateFromYawPitchRoll(float.DegreesToRadians(left), float.DegreesToRadians(forwards), float.DegreesToRadians(over));

    /// <summary>Turned to the right, but bent towards the foe and not towards where it then looks.</summary>
    public static Quaternion Facing(float lean, float right, float over = 0) => Angles(lean) * Angles(0, -right, over);

    /// <summary>The shortest turn from one direction into another.</summary>
    public static Quaternion Between(Vector3 from, Vector3 to) =>
        Quaternion.Normalize(new(Vector3.Cross(from, to), from.Length() * to.Length() + Vector3.Dot(from, to)));

    /// <summary>Relative to the parent.</summary>
    public void Turn(Bone bone, Quaternion turn) => _turns[bone.Number] = turn;

    /// <summary>From where it is, along the parent's axes.</summary>
    public void Move(Bone bone, Vector3 by) => _places[bone.Number] += by;

    public void Scale(Bone bone, Vector3 scale) => _scales[bone.Number] = scale;

    /// <summary>Where a bone is and how it is turned, relative to the ground.</summary>
    public (Vector3 Place, Quaternion Turn) Find(Bone? bone)
    {
        if (bone is null) return (default, Quaternion.Identity);
        return (MatrixOf(bone).Translation, Find(bone.Parent).Turn * TurnOf(bone));
    }

    /// <summary>Turns a bone relative to the ground, whatever its parents do.</summary>
    public void Set(Bone bone, Quaternion turn) => Turn(bone, Quaternion.Normalize(Quaternion.Inverse(Find(bone.Parent).Turn) * turn));

    /// <summary>Places a bone relative to the ground.</summary>
    public void Set(Bone bone, Vector3 place)
    {
        Matrix4x4.Invert(MatrixOf(bone.Parent), out var toParent);
        _places[bone.Number] = Vector3.Transform(place, toParent);
    }

    /// <summary>Where vertices come to lie.</summary>
    public IEnumerable<Vector3> Skin(IEnumerable<Vertex> vertices)
    {
        var moves = bones.Select(bone => Matrix4x4.CreateTranslation(-bone.At) * MatrixOf(bone)).ToArray();
        return vertices.Select(vertex => Vector3.Lerp(
            Vector3.Transform(vertex.At, moves[vertex.Weights.Main.Number]),
            Vector3.Transform(vertex.At, moves[vertex.Weights.Other.Number]),
            vertex.Weights.OtherShare));
    }

    /// <summary>Bends a limb so that its end comes as near as it can to a place, with the elbow or knee towards one side.</summary>
    public void Reach(Limb limb, Vector3 target, Vector3 side)
    {
        var from = Find(limb.Upper).Place;
        var (upper, lower) = (limb.Lower.Place.Length(), limb.End.Place.Length());
        var length = Math.Clamp((target - from).Length(), MathF.Abs(upper - lower) + 0.001f, upper + lower - 0.001f);
        var way = Vector3.Normalize(target - from);
        var along = (upper * upper + length * length - lower * lower) / (2 * length);
        var outwards = Vector3.Normalize(side - way * Vector3.Dot(side, way));
        var joint = from + way * along + outwards * MathF.Sqrt(MathF.Max(upper * upper - along * along, 0));
        Aim(limb.Upper, limb.Lower.Place, joint - from);
        Aim(limb.Lower, limb.End.Place, from + way * length - joint);
    }

    /// <summary>Turns a bone the shortest way so that what lies in one direction at rest comes to lie in another.</summary>
    void Aim(Bone bone, Vector3 rest, Vector3 wanted)
    {
        var parent = Find(bone.Parent).Turn;
        Set(bone, Between(Vector3.Transform(rest, parent), wanted) * parent);
    }

    Matrix4x4 MatrixOf(Bone? bone)
    {
        if (bone is null) return Matrix4x4.Identity;
        var local = Matrix4x4.CreateScale(ScaleOf(bone)) * Matrix4x4.CreateFromQuaternion(TurnOf(bone));
        local.Translation = PlaceOf(bone);
        return local * MatrixOf(bone.Parent);
    }
}
