/*
 * Builds an animal's skeleton from a Frame, describes its moods and blows as stances, and poses
 * the bones for a given Stance. The constructor makes the bones from the trunk outwards, and
 * PoseBody sets them in the same order, since limbs are placed from where the hips already are.
 * OnAllFours chooses between two bodies: one with a moving neck and four planted feet, the other
 * with its jaw fixed to the trunk and arms that swing. LiddedEyes and Paws add shapes to these
 * bones for derived classes.
 */
using System.Collections.Generic;
using System.Numerics;

namespace Modelling;

/// <summary>An animal that squats upright or stands on all fours. It lunges and bites.</summary>
abstract class Beast : Figure
{
    /// <param name="Leg">The left hind leg's three joints.</param>
    /// <param name="Arm">The same for the left arm or foreleg.</param>
    /// <param name="Hinge">The joint of the jaws.</param>
    /// <param name="Eye">The middle of the left eye.</param>
    protected sealed record Frame(bool OnAllFours, Vector3 Hips, Vector3[] Leg, Vector3[] Arm, Oval Skull, Vector3 Hinge, Vector3 Eye);

    readonly Frame _frame;
    readonly Limb _rightLeg, _rightArm;
    readonly Bone _neck, _lids;

    /// <summary>
    /// Parents come first, because each bone is made with the one above it. Neck, head and jaw
    /// share the hinge as their joint, so turning Head or Jaw opens the mouth there without
    /// shifting it.
    /// </summary>
    protected Beast(Frame frame) : base(default, frame.Skull)
    {
        _frame = frame;
        Hips = Bone("Hips", Root, frame.Hips);
        _neck = Bone("Neck", Hips, frame.Hinge);
        Head = Bone("Head", _neck, frame.Hinge);
        Jaw = Bone("Jaw", _neck, frame.Hinge);
        _lids = Pair("Lid", Head, frame.Eye);
        (Leg, _rightLeg) = Limbs(Hips, ("Thigh", frame.Leg[0]), ("Shin", frame.Leg[1]), ("Foot", frame.Leg[2]));
        (Arm, _rightArm) = Limbs(Hips, ("Arm", frame.Arm[0]), ("Forearm", frame.Arm[1]), ("Hand", frame.Arm[2]));
    }

    /// <summary>Carries the whole trunk.</summary>
    protected Bone Hips { get; }

    /// <summary>The upper jaw with all above it.</summary>
    protected override Bone Head { get; }

    protected Bone Jaw { get; }
    protected Limb Leg { get; }
    protected Limb Arm { get; }
    protected override float LegLength => Leg.Length;
    protected override float LyingAngle => _frame.OnAllFours ? 0 : base.LyingAngle;
    protected override Gait Gait => new(2.2f * LegLength / Weight, (int)(16 + 6 * Weight), 0.55f, 0.25f);

    protected override IEnumerable<Node> BodyNodes =>
    [
        new("chest", Hips, Hips.At + Vector3.UnitY * 0.2f),
        new("weapon", _neck, _frame.Hinge with { Z = Skull.Middle.Z + Skull.Radius.Z }),
        new("hand_l", Arm.End, Arm.End.At),
        new("hand_r", _rightArm.End, _rightArm.End.At),
    ];

    protected override Stance Ready => new()
    {
        Turn = _frame.OnAllFours ? 14 : 38, Look = HeadTurn, Right = new(0.45f, -0.68f, 0.3f), Left = new(0.36f, -0.74f, 0.08f),
    };

    protected override Blow Strike => Bite(0.55f, Crouched);

    protected override Blow Backhand => Bite(0.6f, Crouched with { Tilt = -14, Sway = -6 });

    /// <summary>Rears or jumps, and comes down with its whole weight.</summary>
    protected override Blow Smash => Bite(0.7f, Arms(Reared with { Ahead = 0.15f, Rise = 0.5f / Weight }, new(0.6f, 0.75f, -0.1f)));

    /// <summary>Puffs itself up, and spits.</summary>
    protected override Blow Spell => new(
        Arms(Reared with { Stretch = 0.12f, Shrink = -0.06f, Gape = 0, Squint = 1, Flare = 0.8f }, new(0.8f, 0.1f, 0.3f)),
        Arms(Pouncing with { Ahead = 0.05f, Stretch = -0.08f, Gape = 1, Flare = 1.6f }, new(0.6f, -0.2f, -0.7f)),
        Arms(Pouncing with { Ahead = 0, Stretch = -0.03f, Gape = 0.7f, Flare = 0.3f }, new(0.6f, -0.4f, -0.6f)));

    protected override Stance Cheering => Arms(Reared with { Flare = 0.6f, Peck = 0.4f }, new(0.7f, 0.65f, 0.2f));

    /// <summary>
    /// An upright beast starts from an empty stance, so Ready's turn of 38 is not in it.
    /// </summary>
    protected override Stance Limp => _frame.OnAllFours
        ? Ready + new Stance { Crouch = 0.55f, Lean = 4, Peck = 0.5f, Nod = 6, Tilt = 16, Gape = 0.2f }
        : Arms(new() { Turn = 28, Gape = 0.35f, LeftFoot = new(0.4f, 0.1f, -20), RightFoot = new(0.2f) }, new(0.9f, -0.2f, 0.1f));

    Stance Crouched => Arms(
        Ready + new Stance { Ahead = -0.1f, Crouch = 0.2f, Shift = -0.2f, Lean = -14, Stretch = -0.08f, Peck = -0.5f, Gape = 0.6f },
        new(0.6f, -0.1f, -0.6f));

    Stance Reared => Ready + new Stance { Lean = _frame.OnAllFours ? -36 : -16, Nod = -8, Stretch = 0.05f, Gape = 1 };

    Stance Pouncing => Ready + new Stance
    {
        Crouch = 0.1f, Shift = 0.25f, Lean = 22, Turn = -12, Look = -22, Peck = 1, RightFoot = new(-0.3f, 0, 25),
    };

    /// <summary>The jaws are wide open when it lands, and snap shut.</summary>
    Blow Bite(float distance, Stance windUp)
    {
        // A heavy beast lunges less far: 0.6 becomes 0.3 at a weight of 4. The wind-up is used as
        // it is given. Pouncing sets no Gape, which is why the last stance has the mouth shut.
        var ahead = distance / float.Sqrt(Weight);
        return new(
            windUp,
            Arms(Pouncing with { Ahead = ahead, Gape = 1.15f, Stretch = 0.06f, Flare = 0.7f }, new(0.4f, 0.1f, 0.9f)),
            Arms(Pouncing with { Ahead = ahead + 0.05f, Stretch = -0.1f, Squint = 0.8f, Nod = 8 }, new(0.4f, -0.3f, 0.8f)));
    }

    /// <summary>An upright beast waddles.</summary>
    protected override Stance Walk(float share, float stride)
    {
        // The square is the same for both directions of the wave, so the body rises on either side
        // while Sway and Turn change sides: at 0.5 and -0.5 Crouch is -0.03, but Sway 2.5 and
        // -2.5.
        var waddle = _frame.OnAllFours ? 0 : Ease.Wave(share);
        return base.Walk(share, stride) + new Stance { Crouch = -0.12f * waddle * waddle, Sway = 5 * waddle, Turn = 5 * waddle };
    }

    /// <summary>
    /// Replaces the offsets of both hands, so those from Ready are lost. X counts outwards, as
    /// Swing mirrors it. On all fours PoseBody does not read them.
    /// </summary>
    static Stance Arms(Stance body, Vector3 both) => body with { Right = both, Left = both };

    /// <summary>Eyeballs under heavy lids, which turn forwards to close.</summary>
    protected void LiddedEyes(float radius, int iris, int lid, float droop)
    {
        var eye = On(Head).At(_frame.Eye);
        // The eye looks 42 degrees to the side on all fours, and 14 upright.
        var outwards = Vector3.Normalize(new(_frame.OnAllFours ? 0.9f : 0.25f, 0, 1));
        eye.Bright.Sides(12).Ball(default, radius, Mix(iris, Ember, 0.6f), Paled(iris, 0.5f)).Mirrored();
        eye.Bright.Sides(8).Egg(outwards * radius * 0.85f, new Vector3(0.48f, 0.22f, 0.38f) * radius, Ink, axis: outwards).Mirrored();
        eye.Bright.Ball(outwards * radius + new Vector3(0.15f, 0.12f, 0) * radius, radius * 0.13f, White).Mirrored();
        // Modelled for an eyeball of radius 1 and then scaled by Warp. The dome keeps 1.16 to 1.19
        // from the middle, clear of the pupil, which reaches 0.85 + 0.22 = 1.07. The droop tips it
        // towards where the eye looks; at 0 it stands upright.
        From(_lids).Sides(12)
            .TurnAlong(Vector3.UnitY + outwards * droop, (0, 1.16f, Shaded(lid)), (0.4f, 1.12f, lid), (0.88f, 0.8f, lid), (1.17f, 0, lid))
            .Warp(at => at * radius)
            .Mirrored();
    }

    /// <summary>A paw with three clawed toes at the end of a left limb, shown on both sides.</summary>
    protected void Paws(Limb limb, Vector3 at, Vector3 way, float size, int color)
    {
        way = Vector3.Normalize(way);
        var paw = On(limb.End).At(at).Sides(5);
        // The way must not be vertical, as the cross product would then have no length to
        // normalize.
        var across = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, way));
        paw.Sides(8).Egg(default, new Vector3(1, 0.9f, 0.42f) * size, color, axis: way).Mirrored();
        // The outer toes point 27 degrees away from the middle one.
        for (var toe = -1; toe <= 1; toe++)
        {
            paw.At(across * toe * size * 0.5f)
                .TurnAlong(way + across * toe * 0.5f, (0, 0.36f, color), (1.2f, 0.33f, color), (1.3f, 0.24f, Ivory), (1.9f, 0, Ivory))
                .Warp(point => point * size)
                .Mirrored();
        }
    }

    protected override void PoseBody(Pose pose, Stance stance)
    {
        var lean = _frame.OnAllFours ? stance.Lean * 0.4f : stance.Lean;
        // A beast on all fours rears about its hind feet.
        var rearing = _frame.OnAllFours ? float.Max(-lean, 0) / 57 * (Hips.At.Z - Leg.End.At.Z) : 0;
        // Rearing is the lean in radians, at 57 degrees to one, times the hips' distance in front
        // of the hind ankles: a Lean of -36 becomes -14.4, and with 0.4 between them the hips rise
        // by 0.1. A forward lean lifts nothing.
        pose.Move(Hips, new Vector3(0, -stance.Crouch, stance.Shift) * LegLength + Vector3.UnitY * rearing);
        pose.Set(Hips, Pose.Facing(lean, stance.Turn, stance.Sway));
        if (_frame.OnAllFours) PoseNeck(pose, stance);
        else pose.Turn(Head, Pose.Angles(-38 * stance.Gape));
        foreach (var lid in (Bone[])[_lids, _lids.Twin!])
            pose.Turn(lid, Pose.Angles(80 * stance.Squint, 0, -40 * stance.Squint * float.Sign(lid.At.X)));
        Stand(pose, Leg, stance.LeftFoot, stance, 0);
        Stand(pose, _rightLeg, stance.RightFoot, stance, 0);
        if (_frame.OnAllFours)
        {
            // Each foreleg steps with the hind leg across from it.
            Stand(pose, Arm, stance.RightFoot, stance, rearing * 1.7f);
            // The forefeet rise 1.7 times as far as the hips. The return then keeps Swing from
            // placing these limbs a second time, as arms.
            Stand(pose, _rightArm, stance.LeftFoot, stance, rearing * 1.7f);
            return;
        }
        Swing(pose, Arm, stance.Left, stance);
        Swing(pose, _rightArm, stance.Right, stance);
    }

    void PoseNeck(Pose pose, Stance stance)
    {
        pose.Move(_neck, new Vector3(0, -0.45f * stance.Fall, float.Max(stance.Peck, -0.2f)) * 0.25f);
        // Set works from the ground, so the neck does not inherit the trunk's turn; only a fifth
        // of the lean reaches it, 4.4 degrees for 22. Look is negated because Angles counts to the
        // left. Head and jaw then turn against the neck, together 46 degrees at a Gape of 1.
        pose.Set(_neck, Pose.Angles(stance.Nod + stance.Lean * 0.2f, -stance.Look, stance.Tilt));
        pose.Turn(Head, Pose.Angles(-18 * stance.Gape));
        pose.Turn(Jaw, Pose.Angles(28 * stance.Gape));
    }

    void Stand(Pose pose, Limb leg, Step step, Stance stance, float lift)
    {
        var turn = Pose.Angles(0, -stance.Turn);
        var sprawl = _frame.OnAllFours ? new Vector3(leg.End.At.X, 0, leg.End.At.Z) * 0.3f * stance.Fall : default;
        // The resting foot and its sprawl turn with the body, but the step is added afterwards, so
        // it leads straight ahead however the trunk is turned. A Fall of 1 spreads the feet of a
        // beast on all fours by 30 percent: 0.2 to the side becomes 0.26.
        var ankle = Vector3.Transform(leg.End.At + sprawl, turn) + new Vector3(0, step.Lift, step.Ahead) * LegLength + Vector3.UnitY * lift;
        Plant(pose, leg, ankle, turn * Pose.Angles(step.Angle), knee: Vector3.Transform(new(leg.Side, 0.2f, 0.8f), turn));
    }

    static void Swing(Pose pose, Limb arm, Vector3 offset, Stance stance)
    {
        var turn = Pose.Angles(0, -stance.Turn);
        // Any nearer, and the arm would be inside the belly.
        offset.X = float.Max(offset.X, 0.36f);
        // The offset is in arm lengths from the shoulder, so the hips must be posed before. Side
        // mirrors X only after the limit above, which thus holds for both arms.
        var hand = pose.Find(arm.Upper).Place + Vector3.Transform(offset * new Vector3(arm.Side, 1, 1) * arm.Length, turn);
        pose.Reach(arm, hand with { Y = float.Max(hand.Y, 0.2f) }, Vector3.Transform(new(arm.Side, 0, -0.6f), turn));
    }
}
