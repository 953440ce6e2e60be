/*
 * Builds a mirrored two-legged skeleton from a set of measures, then poses it for a given stance.
 * The constructor makes the hips, chest, head, limbs and a grip in each hand. PoseBody works in a
 * fixed order: hips, legs, trunk, right arm, prop, left arm. Later steps read from the pose what
 * earlier ones put there, so the prop follows the right hand and the left hand can follow the
 * prop. Steps and crouches are measured in leg lengths and hand offsets in arm lengths, so one
 * stance fits figures of different build.
 */
using System;
using System.Collections.Generic;
using System.Numerics;

namespace Modelling;

/// <summary>A figure on two legs with a prop in its right hand. This file: its skeleton, and how that takes a stance.</summary>
abstract partial class Biped : Figure
{
    const float Ankle = 0.07f;

    readonly Proportions _size;
    readonly Prop _prop;
    readonly Limb _leftLeg, _rightLeg, _leftArm, _rightArm;
    readonly Bone _grip;
    /// <summary>
    /// PoseLegs skips a missing hem, but PoseString relies on the nock and the arrow, so a figure
    /// with a bow must have both before it is posed.
    /// </summary>
    Bone? _hem, _nock, _arrow;

    protected Biped(Proportions size, Prop prop) : base(default, size.Skull)
    {
        _size = size;
        _prop = prop;
        var (hip, shoulder) = (new Vector3(size.Hip, 0), new Vector3(size.Shoulder, 0));
        Hips = Bone("Hips", Root, hip with { X = 0 });
        Chest = Bone("Chest", Hips, new(0, float.Lerp(hip.Y, shoulder.Y, 0.45f), 0));
        // The head pivots at the neck, not at the skull's middle: with a middle at 1.4 and a
        // radius of 0.18, the joint lies at 1.256.
        Head = Bone("Head", Chest, Skull.Middle - Vector3.UnitY * Skull.Radius.Y * 0.8f);
        var ankle = hip with { Y = Ankle };
        (_leftLeg, _rightLeg) = Limbs(Hips, ("Thigh", hip), ("Shin", (hip + ankle) / 2), ("Foot", ankle));
        // Normalizing first makes the slanted arm exactly as long as its measure.
        var arm = Vector3.Normalize(new(1, -0.7f, 0)) * size.Arm;
        (_leftArm, _rightArm) = Limbs(Chest, ("Arm", shoulder), ("Forearm", shoulder + arm / 2), ("Hand", shoulder + arm));
        // The pair is made on the left hand, so its twin is the right hand's grip, and the grip's
        // own twin is the left one.
        _grip = Pair("Prop", _leftArm.End, _leftArm.End.At).Twin!;
        Props.AddRange([_grip, _grip.Twin!]);
        var landing = prop.Kind == PropKind.OneHand ? size.Girth.Y + 0.2f : -0.1f;
        Drops(_grip, -size.Girth.X - 0.35f, landing, Pose.Angles(90) * Pose.Angles(0, -100));
        if (prop.Paired) Drops(_grip.Twin!, size.Girth.X + 0.35f, 0.6f, Pose.Angles(90) * Pose.Angles(0, 110));
    }

    protected Bone Hips { get; }
    protected Bone Chest { get; }
    protected override Bone Head { get; }
    protected override float LegLength => _leftLeg.Length;

    /// <summary>How far a pole can slide through the hand.</summary>
    float LongestSlide => MathF.Min(_prop.Butt - 0.12f, 0.66f);

    protected override IEnumerable<Node> BodyNodes =>
    [
        new("chest", Chest, Chest.At with { Y = float.Lerp(Chest.At.Y, _size.Shoulder.Y, 0.3f) }),
        new("weapon", _grip, _grip.At + _prop.Tip),
        new("hand_l", _leftArm.End, _leftArm.End.At),
        new("hand_r", _rightArm.End, _rightArm.End.At),
    ];

    protected override void PoseBody(Pose pose, Stance stance)
    {
        // Weight damps the lean: at 2.5 it is divided by about 1.44. This comes first because
        // hips, chest and head each take a share of it.
        stance.Lean /= MathF.Pow(Weight, 0.4f);
        pose.Move(Hips, new Vector3(0, -stance.Crouch, stance.Shift) * LegLength);
        pose.Set(Hips, Pose.Facing(stance.Lean * 0.4f, stance.Turn * 0.5f + ChestTurn * 0.3f * stance.Look / HeadTurn, stance.Sway / 2));
        PoseLegs(pose, stance);
        pose.Set(Chest, Pose.Facing(stance.Lean, stance.Turn, stance.Sway));
        pose.Set(Head, Pose.Angles(stance.Lean * 0.45f) * Pose.Angles(stance.Nod, -stance.Look, stance.Tilt));
        // The right hand must be in place before PoseProp reads it, and the prop must be turned
        // before SecondGrip follows its shaft.
        Reach(pose, _rightArm, HandAt(pose, _rightArm, stance.Right), stance);
        PoseProp(pose, stance);
        Reach(pose, _leftArm, Vector3.Lerp(HandAt(pose, _leftArm, stance.Left), SecondGrip(pose, stance), stance.Both), stance);
        if (_prop.Paired) pose.Set(_grip.Twin!, Pose.Angles(stance.LeftPitch));
        if (_prop.Kind == PropKind.Bow) PoseString(pose, stance);
    }

    void PoseLegs(Pose pose, Stance stance)
    {
        (Limb Leg, Step Step, float Outwards)[] feet = [(_leftLeg, stance.LeftFoot, 0.1f), (_rightLeg, stance.RightFoot, 0.8f)];
        foreach (var (leg, step, _) in feet)
        {
            // The hips sink as far as a wide step needs.
            var way = pose.Find(leg.Upper).Place - AnkleAt(leg, step);
            // By Pythagoras, the greatest height at which a straight leg still reaches its ankle.
            // For a leg of 1 and a step 0.6 away that is 0.8, so a hip at 0.95 sinks by 0.15. A
            // step beyond the leg's length counts as height 0.
            var highest = MathF.Sqrt(MathF.Max(LegLength * LegLength - way.X * way.X - way.Z * way.Z, 0));
            pose.Move(Hips, new(0, MathF.Min(highest - way.Y, 0), 0));
        }
        // A second loop, since either leg may have lowered the hips: a leg planted in the first
        // one could be bent for a height that no longer holds.
        foreach (var (leg, step, outwards) in feet)
        {
            var turn = Pose.Angles(step.Angle, -outwards * stance.Look * 0.8f);
            Plant(pose, leg, AnkleAt(leg, step), turn, knee: new(0.25f * leg.Side, 0, 1));
        }
        if (_hem is null) return;
        var (left, right) = (stance.LeftFoot, stance.RightFoot);
        // The hem rises only with the lower of the two feet, so lifting one foot leaves its height
        // alone.
        pose.Move(_hem, new Vector3(0, MathF.Min(left.Lift, right.Lift), (left.Ahead + right.Ahead + stance.Shift) / 3) * LegLength);
        pose.Scale(_hem, new(1, 1, 1 - 0.3f * stance.Fall));
        pose.Turn(_hem, Pose.Angles(0, 18 * (right.Ahead - left.Ahead) - stance.Turn / 2));
    }

    Vector3 AnkleAt(Limb leg, Step step) => leg.End.At + new Vector3(0, step.Lift, step.Ahead) * LegLength;

    /// <summary>Elbows point down and back, but outwards when both hands meet before the chest.</summary>
    void Reach(Pose pose, Limb arm, Vector3 hand, Stance stance) =>
        pose.Reach(arm, OutsideTrunk(pose, hand), Vector3.Lerp(new(arm.Side, -0.7f, -0.5f), new(arm.Side, -0.3f, 0.4f), stance.Both));

    /// <summary>
    /// The offset counts in arm lengths from the shoulder. Its X points outwards on either side,
    /// and its Y is capped by the headroom.
    /// </summary>
    Vector3 HandAt(Pose pose, Limb arm, Vector3 offset) =>
        pose.Find(arm.Upper).Place + new Vector3(offset.X * arm.Side, MathF.Min(offset.Y, _size.Headroom), offset.Z) * arm.Length;

    Vector3 OutsideTrunk(Pose pose, Vector3 hand)
    {
        var chest = pose.Find(Chest);
        var local = Vector3.Transform(hand - chest.Place, Quaternion.Inverse(chest.Turn));
        // Measures the hand against an ellipse around the trunk, widened by 12% of the arm. Below
        // 1 it is inside, and dividing by the distance moves it out to the rim at the same height:
        // 0.2 sideways in a half width of 0.4 gives 0.5, and so becomes 0.4.
        var distance = (new Vector2(local.X, local.Z) / (_size.Girth + new Vector2(0.12f * _size.Arm))).Length();
        if (distance >= 1) return hand;
        return chest.Place + Vector3.Transform(new(local.X / distance, local.Y, local.Z / distance), chest.Turn);
    }

    /// <summary>Points the prop. A pole's butt slides through the hand, and any other end tilts up, until it is above the ground.</summary>
    void PoseProp(Pose pose, Stance stance)
    {
        var hand = pose.Find(_rightArm.End).Place;
        var pitch = stance.Pitch;
        var slide = _prop.Kind == PropKind.Pole ? Ease.Out(stance.Slide) * LongestSlide : 0;
        // On its way to the second hand and back, a pole swings wide so that its butt clears the belly.
        var yaw = stance.Yaw + (_prop.Kind == PropKind.Pole ? 26 * float.SinPi(stance.Both) : 0);
        // Each try poses the grip afresh and tests its lowest point. The count bounds the search;
        // if it runs out, the last try stands.
        for (var attempt = 0; attempt < 90; attempt++)
        {
            var turn = Pose.Angles(pitch, yaw);
            pose.Set(_grip, turn);
            pose.Set(_grip, hand + Vector3.Transform(Vector3.UnitY, turn) * slide);
            if (Lowest(pose, _grip) >= 0) break;
            // A pole slides up by 0.005 a try while it is steeper than 80 degrees from level
            // pitch; otherwise the pitch moves one degree towards 90 on its own side, so 120 goes
            // to 119 and -100 to -99.
            if (MathF.Abs(pitch) < 80 && _prop.Kind == PropKind.Pole) slide += 0.005f;
            else pitch += MathF.Sign(pitch) * MathF.Sign(90 - MathF.Abs(pitch));
        }
    }

    /// <summary>Where the left hand takes hold: a bow by its string, anything else where it is nearest.</summary>
    Vector3 SecondGrip(Pose pose, Stance stance)
    {
        var (hand, turn) = (pose.Find(_rightArm.End).Place, pose.Find(_grip).Turn);
        if (_prop.Kind == PropKind.Bow) return hand + Vector3.Transform(Nock(stance), turn);
        var axis = Vector3.Transform(Vector3.UnitY, turn);
        // Projects the left shoulder onto the shaft to find the nearest point, but keeps the hold
        // at least a fifth of an arm above the right hand.
        return hand + axis * MathF.Max(Vector3.Dot(pose.Find(_leftArm.Upper).Place - hand, axis), 0.2f * _size.Arm);
    }

    /// <summary>
    /// Slides from the string's resting distance to 0.78 of the arm: with 0.15 and an arm of 0.46,
    /// a full draw ends 0.359 behind the grip.
    /// </summary>
    Vector3 Nock(Stance stance) => -Vector3.UnitZ * float.Lerp(_prop.Butt, _size.Arm * 0.78f, stance.Draw);

    void PoseString(Pose pose, Stance stance)
    {
        pose.Move(_nock!, Nock(stance) - _nock!.Place);
        pose.Scale(_arrow!, new(stance.Draw > 0.1f ? 1 : 0.01f));
    }
}
