using System;
using System.Collections.Generic;

namespace Engine;

// Inverse kinematics: after each pose, limbs with a goal are bent towards it.
public sealed partial class Animator
{
    readonly LimbGoal[] _goals = new LimbGoal[4];

    /// <summary>What the last goals have turned. It is turned back before the next pose, or a partial weight would add up.</summary>
    readonly List<(Transform Bone, Quaternion Rotation)> _bent = [];

    /// <summary>The end bone of that limb. The two bones above it bend.</summary>
    [Saved("leftFoot")] public Transform? LeftFoot { get; set; }

    [Saved("rightFoot")] public Transform? RightFoot { get; set; }
    [Saved("leftHand")] public Transform? LeftHand { get; set; }
    [Saved("rightHand")] public Transform? RightHand { get; set; }

    public Transform? EndOf(Limb limb) => limb switch
    {
        Limb.LeftFoot => LeftFoot,
        Limb.RightFoot => RightFoot,
        Limb.LeftHand => LeftHand,
        _ => RightHand,
    };

    public LimbGoal GetGoal(Limb limb) => _goals[(int)limb];

    /// <summary>Applies from the next pose on, until it is set again.</summary>
    public void SetGoal(Limb limb, LimbGoal goal) => _goals[(int)limb] = goal with { Weight = Maths.Clamp01(goal.Weight) };

    void Unbend()
    {
        foreach (var (bone, rotation) in _bent)
            if (bone) bone.LocalRotation = rotation;
        _bent.Clear();
    }

    void Bend()
    {
        for (var limb = Limb.LeftFoot; limb <= Limb.RightHand; limb++)
        {
            var goal = _goals[(int)limb];
            if (goal.Weight > 0) Bend(limb, goal);
        }
    }

    void Bend(Limb limb, LimbGoal goal)
    {
        var end = EndOf(limb);
        var lower = end ? end.Parent : null;
        var upper = lower ? lower.Parent : null;
        if (!end || !lower || !upper) return;
        _bent.Add((upper, upper.LocalRotation));
        _bent.Add((lower, lower.LocalRotation));
        _bent.Add((end, end.LocalRotation));

        var rotation = Quaternion.Slerp(end.Rotation, goal.Rotation, goal.Weight);
        var target = Vector3.Lerp(end.Position, goal.Position, goal.Weight);
        // A straight limb has no side to which it bends already: knees then go forwards, elbows backwards.
        var side = Transform.Rotation * (limb < Limb.LeftHand ? new Vector3(0, 1, 1) : new Vector3(0, -1, -1));
        Reach(upper, lower, end, target, side);
        end.Rotation = rotation;
    }

    /// <summary>Turns two bones so that the end comes as near to the target as it can, with the joint to the side where it is.</summary>
    static void Reach(Transform upper, Transform lower, Transform end, Vector3 target, Vector3 sideWhenStraight)
    {
        var from = upper.Position;
        var joint = lower.Position - from;
        var way = (target - from).Normalized;
        float upperLength = joint.Length, lowerLength = Vector3.Distance(lower.Position, end.Position);
        if (way == Vector3.Zero || upperLength == 0 || lowerLength == 0) return;

        var longest = upperLength + lowerLength;
        var shortest = MathF.Max(MathF.Abs(upperLength - lowerLength), longest * 0.001f);
        var length = Maths.Clamp(Vector3.Distance(from, target), shortest, longest);
        var along = (upperLength * upperLength + length * length - lowerLength * lowerLength) / (2 * length);
        var aside = MathF.Sqrt(MathF.Max(upperLength * upperLength - along * along, 0));

        var reach = (end.Position - from).Normalized;
        var side = Across(joint, reach);
        if (side.Length < longest * 0.001f) side = sideWhenStraight;
        side = Quaternion.FromTo(reach, way) * side;
        Aim(upper, lower, from + way * along + Across(side, way).Normalized * aside);
        Aim(lower, end, from + way * length);
    }

    /// <summary>What is left of a vector without its part along a direction.</summary>
    static Vector3 Across(Vector3 vector, Vector3 direction) => vector - direction * Vector3.Dot(vector, direction);

    /// <summary>Turns a bone the shortest way so that the next one comes to lie towards a place. In local space, as figures may be mirrored.</summary>
    static void Aim(Transform bone, Transform next, Vector3 place)
    {
        var parent = bone.Parent;
        var from = next.Position;
        if (parent)
        {
            from = parent.ToLocalPoint(from);
            place = parent.ToLocalPoint(place);
        }
        bone.LocalRotation = Quaternion.FromTo(from - bone.LocalPosition, place - bone.LocalPosition) * bone.LocalRotation;
    }
}
