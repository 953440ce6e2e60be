/*
 * Animates the hero by code: each clip is a function that shapes a pose for a time in seconds and
 * remembers nothing, so a moment can be asked for by itself. The trunk is posed first, and then
 * Reach brings feet and hands to their places, since a later turn of the trunk would carry them
 * off. Step and Stand place the feet, Carry and Hold the staff with its lantern and hand, and
 * Flutter bends hat and scarf. Of the limbs, index 0 is left and 1 is right.
 */
using System;
using System.Collections.Generic;
using System.Numerics;

namespace Modelling;

sealed partial class Hero
{
    const float IdleLength = 3, DeadLength = 1.8f;

    /// <summary>
    /// At full stride a foot goes from 0.161 m ahead (1.2 * 0.64 * 0.42 / 2) to as far behind in
    /// 0.269 s, which is 1.2 m/s, so it doesn't slide.
    /// </summary>
    static readonly Gait s_walk = new(1.2f, 0.64f, 0.42f, 0.07f);

    /// <summary>
    /// Walking backwards runs the same cycle from its end, with 0.6 of the stride. Dead_Loop holds
    /// the last pose of Common_Dead, so nothing jumps between the two.
    /// </summary>
    public override IReadOnlyList<Clip> Clips =>
    [
        new("Common_Idle", IdleLength, Idle),
        new("Common_Move", s_walk.Length, (pose, time) => Move(pose, time / s_walk.Length, 1)),
        new("Common_Move_Backward", s_walk.Length, (pose, time) => Move(pose, 1 - time / s_walk.Length, 0.6f)),
        new("Common_Idle_Brake", 0.8f, Brake),
        new("Common_Dead", DeadLength, Fall),
        new("Dead_Loop", 1, (pose, _) => Fall(pose, DeadLength)),
        new("Spawn_Idle", 1.4f, Appear),
        new("Battle_Idle", 1.2f, Fight),
    ];

    void Idle(Pose pose, float time)
    {
        var share = time / IdleLength;
        var breath = Ease.Wave(share);
        pose.Move(_hips, 0.006f * Ease.Wave(share, 1, 0.25f), -0.012f + 0.006f * breath, 0);
        pose.Turn(_spine, 1, 0, -1);
        pose.Turn(_chest, -1.5f * breath, -3);
        pose.Turn(_head, 1.2f * breath, 5 * Ease.Wave(share, 1, 0.1f), 3);
        Blink(pose, time, 1.1f, 2.5f);
        Stand(pose, 0, 0, 0);
        Stand(pose, 1, 0, 0);
        pose.Turn(_arm[0], 4 + 2 * breath, 0, -22 + 1.5f * breath);
        pose.Turn(_forearm[0], -14);
        Carry(pose, new(0, 0.004f * breath, 0), new(0, 0, 0), 3 * Ease.Wave(share, 2), 2 * Ease.Wave(share));
        Flutter(pose, 4 * Ease.Wave(share, 1, 0.2f), 2 * Ease.Wave(share, 1, 0.4f));
    }

    void Move(Pose pose, float share, float stride)
    {
        var bounce = Ease.Wave(share, 2, -0.33f);
        pose.Move(_hips, -0.012f * Ease.Wave(share), -0.022f + 0.018f * bounce, 0);
        pose.Turn(_hips, 4 * stride, 6 * Ease.Wave(share, 1, 0.25f), 3 * Ease.Wave(share));
        // The turns about the upright cancel from hips to head, 6 - 5 - 5 + 4 = 0, so the face
        // keeps its direction while the shoulders counter the hips.
        pose.Turn(_spine, 2 * stride, -5 * Ease.Wave(share, 1, 0.25f), -3 * Ease.Wave(share));
        pose.Turn(_chest, 0, -5 * Ease.Wave(share, 1, 0.25f));
        pose.Turn(_head, -5 * stride, 4 * Ease.Wave(share, 1, 0.25f), 2 * Ease.Wave(share));
        // The feet are half a cycle apart. The right one's share runs up to 1.5, of which Foot
        // keeps the fraction.
        for (var i = 0; i < 2; i++) Step(pose, i, share + i * 0.5f, stride);
        pose.Turn(_arm[0], 32 * stride * Ease.Wave(share, 1, 0.25f), 0, -24);
        pose.Turn(_forearm[0], -28 + 10 * Ease.Wave(share, 1, 0.25f));
        // The staff is set down with the left foot.
        var (place, lift, _) = s_walk.Foot(share, stride);
        Carry(pose, new(0, 0.02f + 0.012f * bounce, 0.03f * Ease.Wave(share, 1, 0.25f)), new(0, lift * 1.4f, 0.04f + place * 0.45f), 7 * Ease.Wave(share, 2, 0.2f), 5 * Ease.Wave(share, 1, 0.1f));
        Flutter(pose, -16 * stride + 7 * Ease.Wave(share, 2, 0.3f), 5 * Ease.Wave(share, 1, 0.3f));
    }

    /// <summary>Comes to a halt: leans back, and what is loose swings on.</summary>
    void Brake(Pose pose, float time)
    {
        // At 1 the lean is full, and at 0 the constants of Idle remain. The -0.08 swings past
        // them, by about 1 degree forwards at the hips.
        var rest = Ease.Path(time, (0, 1), (0.2f, 0.9f), (0.55f, -0.08f), (0.8f, 0));
        pose.Move(_hips, 0, -0.012f - 0.07f * rest, -0.05f * rest);
        pose.Turn(_hips, -12 * rest);
        pose.Turn(_spine, 1 - 4 * rest, 10 * rest, -1);
        pose.Turn(_chest, 6 * rest, -3);
        pose.Turn(_head, 10 * rest, -6 * rest, 3);
        // The overshoot is cut off here, as a negative rest would tip the toes into the ground.
        Stand(pose, 0, 0.15f * rest, -18 * MathF.Max(rest, 0));
        Stand(pose, 1, -0.04f * rest, 0);
        pose.Turn(_arm[0], 4 - 30 * rest, 0, -22 + 50 * rest);
        pose.Turn(_forearm[0], -14 - 30 * rest);
        Carry(pose, new(0, 0.02f * rest, 0.06f * rest), new(0, 0, 0.16f * rest), -30 * rest, 6 * rest);
        Flutter(pose, 34 * rest, 0);
    }

    void Fight(Pose pose, float time)
    {
        // The divisor is the length that Clips gives Battle_Idle. The two must change together, or
        // the loop no longer closes.
        var share = time / 1.2f;
        var bounce = Ease.Wave(share);
        pose.Move(_hips, 0, -0.07f + 0.012f * bounce, -0.02f);
        // The body stands sideways, but the turns add up to -28 + 6 + 6 + 16 = 0, so the head
        // looks ahead.
        pose.Turn(_hips, 8, -28);
        pose.Turn(_spine, 6, 6);
        pose.Turn(_chest, 2 - 2 * bounce, 6);
        pose.Turn(_head, -14, 16);
        Blink(pose, time, 0.7f);
        Stand(pose, 0, 0.13f, 0, 0.03f, 10);
        Stand(pose, 1, -0.12f, 0, -0.05f, -40);
        // Both hands hold the staff across the body, the lantern ahead.
        var grip = new Vector3(-0.2f, 0.6f + 0.01f * bounce, 0.16f);
        var way = Vector3.Normalize(new Vector3(0.32f, 0.62f, 0.72f));
        Hold(pose, grip, way, 4 * bounce, 3 * Ease.Wave(share, 1, 0.2f));
        pose.Reach(_arm[0], _forearm[0], _hand[0], grip + way * 0.3f + new Vector3(0.03f, 0, -0.02f), new(1, -1, -0.3f));
        Flutter(pose, 6 + 4 * Ease.Wave(share, 1, 0.2f), 3 * bounce);
    }

    /// <summary>Hops out of nothing, lands softly and looks up.</summary>
    void Appear(Pose pose, float time)
    {
        var size = Ease.Path(time, (0, 0.05f), (0.35f, 1.08f), (0.55f, 1));
        // The knees give most at 0.5 s, just after the hop below ends at 0.46 s. The -0.1 then
        // stretches the legs again.
        var crouch = Ease.Path(time, (0, 0.4f), (0.3f, 0), (0.5f, 1), (0.85f, -0.1f), (1.1f, 0));
        pose.Move(_hips, 0, -0.012f - 0.11f * crouch, -0.03f * crouch);
        pose.Turn(_hips, 14 * crouch);
        pose.Turn(_spine, 1 + 10 * crouch, 0, -1);
        pose.Turn(_chest, 0, -3);
        pose.Turn(_head, -6 * crouch, 0, 3);
        Blink(pose, time, 0.5f, 1.05f);
        Stand(pose, 0, 0, 0);
        Stand(pose, 1, 0, 0);
        var wave = Ease.Path(time, (0.1f, 0), (0.35f, 1), (0.6f, 0.2f), (1.2f, 0));
        pose.Turn(_arm[0], 4, 0, -22 + 75 * wave);
        pose.Turn(_forearm[0], -14 - 20 * wave);
        Carry(pose, default, default, 14 * crouch, 8 * wave);
        Flutter(pose, -20 * crouch, 0);
        // Last, so that all of the above goes along.
        pose.Scale(_root, size, size, size);
        pose.Move(_root, 0, Ease.Path(time, (0, 0), (0.28f, 0.28f), (0.46f, 0)), 0);
    }

    void Fall(Pose pose, float time)
    {
        // Sinks down, sits, tips over backwards and bounces once.
        var sink = Ease.Path(time, (0, 0), (0.15f, -0.05f), (0.6f, 1));
        // The dip to 0.95 is the bounce: the hips come back up by 84 * 0.05 = 4.2 degrees.
        var tip = Ease.Path(time, (0.35f, 0), (0.95f, 1), (1.08f, 0.95f), (1.2f, 1));
        pose.Move(_hips, 0, -0.325f * sink, -0.3f * sink);
        pose.Turn(_hips, -4 * sink - 84 * tip);
        pose.Turn(_spine, 22 * sink * (1 - tip) - 2 * tip);
        pose.Turn(_chest, 14 * sink * (1 - tip), 0, 0);
        pose.Turn(_head, 18 * sink * (1 - tip) + 4 * tip, 20 * tip);
        pose.Scale(_eyes, 1, Ease.Path(time, (0.2f, 1), (0.5f, 0.12f)), 1);
        for (var i = 0; i < 2; i++)
        {
            var side = i == 0 ? 1 : -1;
            var slide = Ease.Path(time, (0.4f, 0), (1.0f, 1));
            pose.Reach(_thigh[i], _shin[i], _foot[i], _foot[i].At + new Vector3(0.07f * side * slide, 0, 0.07f * slide), new(0.4f * side, 1, 0.6f));
            pose.Set(_foot[i], Pose.Angles(-62 * slide, 24 * side * slide));
        }
        pose.Turn(_arm[0], -30 * sink * (1 - tip), 0, 34 * tip);
        pose.Turn(_forearm[0], -20 * (1 - tip));
        pose.Turn(_arm[1], -50 * (1 - tip), 0, -30 * tip);
        pose.Turn(_forearm[1], -50 * (1 - tip));
        DropStaff(pose, Ease.Path(time, (0.3f, 0), (0.55f, 0.12f), (0.95f, 1), (1.05f, 0.96f), (1.15f, 1)));
        // DropHat starts from where the head has carried the hat, so it has to come after the
        // turns of trunk and head.
        DropHat(pose, Ease.Path(time, (0.5f, 0), (1.1f, 1)));
        Flutter(pose, -20 * sink * (1 - tip), 0);
        pose.Turn(_scarf, 12 * sink * (1 - tip) - 30 * tip, 0, 60 * tip);
    }

    void DropStaff(Pose pose, float share)
    {
        // The staff's foot stays in place while the grip swings round it by a quarter turn, to the
        // figure's right and a little back. A share of 0.96 leaves it 3.6 degrees short of lying.
        var foot = new Vector3(_staff.At.X, 0.02f, _staff.At.Z);
        var way = Vector3.Transform(Vector3.UnitY, Quaternion.CreateFromAxisAngle(Vector3.Normalize(new(-0.2f, 0, 1)), share * MathF.PI / 2));
        Hold(pose, foot + way * _staff.At.Y, way, 0, 0, reach: false);
        // Replaces the angle that Hold has just given the lantern, so it must come second. The
        // term share * 2 - 1 is 0 when the staff is half down and 1 when it lies.
        pose.Set(_lantern, Pose.Angles(-116 * Ease.Smooth(share * 2 - 1)));
    }

    void DropHat(Pose pose, float share)
    {
        var (place, turn) = pose.Find(_hat);
        var ground = new Vector3(0.5f, 0.02f, -0.86f);
        // The arc is zero at both ends, so the hat leaves the head and meets the ground without a
        // jump.
        var arc = new Vector3(0, 0.25f * MathF.Sin(share * MathF.PI), 0);
        pose.Set(_hat, Vector3.Lerp(place, ground, share) + arc, Quaternion.Slerp(turn, Pose.Angles(-6, 50), share));
    }

    void Step(Pose pose, int i, float share, float stride)
    {
        // At 30 degrees the ankle gains 30 * 0.0012 = 0.036 m. A foot that lands on its heel has a
        // negative angle and gains nothing.
        var (ahead, lift, angle) = s_walk.Foot(share, stride);
        // On the toes the ankle is higher.
        pose.Reach(_thigh[i], _shin[i], _foot[i], _foot[i].At + new Vector3(0, lift + MathF.Max(angle, 0) * 0.0012f, ahead), Vector3.UnitZ);
        pose.Set(_foot[i], Pose.Angles(angle));
    }

    void Stand(Pose pose, int i, float ahead, float angle, float aside = 0, float outwards = 0)
    {
        pose.Reach(_thigh[i], _shin[i], _foot[i], _foot[i].At + new Vector3(aside, 0, ahead), Vector3.UnitZ);
        // A positive turn goes to the left, so the right foot needs a negative one to point
        // outwards, like the -40 in Fight.
        pose.Set(_foot[i], Pose.Angles(angle, outwards));
    }

    /// <summary>Holds the staff upright beside the body. Its foot and the hand can be elsewhere than at rest.</summary>
    void Carry(Pose pose, Vector3 hand, Vector3 foot, float swing, float sway)
    {
        var grip = _staff.At + hand;
        // The foot gives only the direction, since Hold places the staff by its grip: a hand 0.02
        // m higher lifts the whole staff. With both offsets at zero it is upright.
        Hold(pose, grip, Vector3.Normalize(grip - new Vector3(_staff.At.X, 0, _staff.At.Z) - foot), swing, sway);
    }

    /// <summary>Points the staff from the hand somewhere; the lantern hangs down from it and swings.</summary>
    void Hold(Pose pose, Vector3 grip, Vector3 way, float swing, float sway, bool reach = true)
    {
        pose.Set(_staff, grip, Pose.Between(Vector3.UnitY, way));
        // Set after the staff and with a turn of its own, so that the lantern hangs plumb however
        // the staff leans.
        pose.Set(_lantern, Pose.Angles(swing, 0, sway));
        if (reach) pose.Reach(_arm[1], _forearm[1], _hand[1], grip + new Vector3(0.012f, 0.02f, -0.035f), new(-1, -1, -0.6f));
    }

    /// <summary>Bends what hangs loose: hat and scarf.</summary>
    void Flutter(Pose pose, float forwards, float aside)
    {
        // The hat stands up and the scarf hangs down, so they need opposite signs to swing the
        // same way. For 34 the hat's tip bends by 34 and the scarf's end by -34.
        pose.Turn(_hatMiddle, forwards * 0.5f, 0, aside);
        pose.Turn(_hatTip, forwards, 0, aside);
        pose.Turn(_scarf, -forwards * 0.6f, 0, aside);
        pose.Turn(_scarfEnd, -forwards, 0, aside * 2);
    }

    void Blink(Pose pose, float time, params ReadOnlySpan<float> moments)
    {
        // The eyes are shut for 0.09 s on either side of a moment. Around 1.1 s, which is frame 33
        // of 30 a second, these are frames 31 to 35.
        foreach (var moment in moments)
            if (MathF.Abs(time - moment) < 0.09f) pose.Scale(_eyes, 1, 0.1f, 1);
    }
}
