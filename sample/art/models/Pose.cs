using System;
using System.Linq;
using System.Numerics;

namespace Modelling;

/// <summary>Where the bones of a figure are at one moment. Set those above before those below.</summary>
sealed class Pose(Figure figure)
{
    readonly Quaternion[] _turns = [.. figure.Bones.Select(_ => Quaternion.Identity)];
    readonly Vector3[] _moves = new Vector3[figure.Bones.Count];
    readonly Vector3[] _scales = [.. figure.Bones.Select(_ => Vector3.One)];

    /// <summary>As the file stores them: seen from the bone above.</summary>
    public Quaternion TurnOf(Bone bone) => _turns[bone.Number];
    public Vector3 PlaceOf(Bone bone) => bone.Place + _moves[bone.Number];
    public Vector3 ScaleOf(Bone bone) => _scales[bone.Number];

    /// <summary>Degrees: forwards, to its left, and over to its right.</summary>
    public static Quaternion Angles(float forwards, float left = 0, float over = 0) =>
        Quaternion.CreateFromYawPitchRoll(float.DegreesToRadians(left), float.DegreesToRadians(forwards), float.DegreesToRadians(over));

    public void Turn(Bone bone, float forwards, float left = 0, float over = 0) => _turns[bone.Number] = Angles(forwards, left, over);

    public void Move(Bone bone, float x, float y, float z) => _moves[bone.Number] = new(x, y, z);

    public void Scale(Bone bone, float x, float y, float z) => _scales[bone.Number] = new(x, y, z);

    /// <summary>Where a bone is and how it is turned, seen from the ground.</summary>
    public (Vector3 Place, Quaternion Turn) Find(Bone? bone)
    {
        if (bone is null) return (default, Quaternion.Identity);
        var (place, turn) = Find(bone.Parent);
        return (place + Vector3.Transform(PlaceOf(bone), turn), turn * _turns[bone.Number]);
    }

    /// <summary>Turns a bone as seen from the ground, whatever those above it do.</summary>
    public void Set(Bone bone, Quaternion turn) => _turns[bone.Number] = Quaternion.Normalize(Quaternion.Inverse(Find(bone.Parent).Turn) * turn);

    public void Set(Bone bone, Vector3 place, Quaternion turn)
    {
        var above = Find(bone.Parent);
        _moves[bone.Number] += Vector3.Transform(place - Find(bone).Place, Quaternion.Inverse(above.Turn));
        Set(bone, turn);
    }

    /// <summary>Bends an arm or leg so that its end comes to a place, with the elbow or knee towards one side.</summary>
    public void Reach(Bone upper, Bone lower, Bone end, Vector3 target, Vector3 side)
    {
        var from = Find(upper).Place;
        float first = (lower.At - upper.At).Length(), second = (end.At - lower.At).Length();
        var length = Math.Clamp((target - from).Length(), MathF.Abs(first - second) + 0.001f, first + second - 0.001f);
        var way = Vector3.Normalize(target - from);
        var along = (first * first + length * length - second * second) / (2 * length);
        var outwards = Vector3.Normalize(side - way * Vector3.Dot(side, way));
        var joint = from + way * along + outwards * MathF.Sqrt(MathF.Max(first * first - along * along, 0));
        Aim(upper, lower.At - upper.At, joint - from);
        Aim(lower, end.At - lower.At, from + way * length - joint);
    }

    /// <summary>Turns a bone the shortest way so that what lies in one direction comes to lie in another.</summary>
    void Aim(Bone bone, Vector3 rest, Vector3 wanted)
    {
        var above = Find(bone.Parent).Turn;
        Set(bone, Between(Vector3.Normalize(Vector3.Transform(rest, above)), Vector3.Normalize(wanted)) * above);
    }

    /// <summary>The shortest turn from one direction into another. Both have the length 1.</summary>
    public static Quaternion Between(Vector3 from, Vector3 to) => Quaternion.Normalize(new(Vector3.Cross(from, to), 1 + Vector3.Dot(from, to)));
}
