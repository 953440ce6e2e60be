/*
 * Works out the monster's pose for a given moment of each clip. Clips pairs a name and a length
 * with a method that writes moves, turns and scales of bones into the pose it is given, and keeps
 * nothing between calls. The standing clips pose the hips first, then let Stand plant the feet,
 * and leave arms, lids, throat and loose parts to the small helpers at the end. Angles are in
 * degrees, and one below 0 about the first axis leans the body back or swings a limb forwards.
 */
using System;
using System.Collections.Generic;
using System.Numerics;

namespace Modelling;

sealed partial class Monster
{
    const float IdleLength = 3.2f, DeadLength = 1.8f;

    static readonly Gait s_walk = new(0.8f, 1, 0.58f, 0.07f);

    /// <summary>
    /// Move wants a share of the cycle, so the time is divided by the length. Backwards is the same
    /// walk read from 1 down to 0 with a shorter stride. Dead_Loop ignores its time and holds the
    /// last moment of Fall, so it carries on where Common_Dead ends.
    /// </summary>
    public override IReadOnlyList<Clip> Clips =>
    [
        new("Common_Idle", IdleLength, Idle),
        new("Common_Move", s_walk.Length, (pose, time) => Move(pose, time / s_walk.Length, 1)),
        new("Common_Move_Backward", s_walk.Length, (pose, time) => Move(pose, 1 - time / s_walk.Length, 0.7f)),
        new("Common_Idle_Brake", 0.8f, Brake),
        new("Common_Dead", DeadLength, Fall),
        new("Dead_Loop", 1, (pose, _) => Fall(pose, DeadLength)),
        new("Spawn_Idle", 2, Appear),
        new("Battle_Idle", 1, Fight),
    ];

    void Idle(Pose pose, float time)
    {
        var share = time / IdleLength;
        var breath = Ease.Wave(share, 2);
        pose.Move(_hips, 0.012f * Ease.Wave(share), 0.008f * breath, 0);
        pose.Turn(_hips, 0, 0, -2 * Ease.Wave(share));
        pose.Turn(_body, 1.5f * breath, 4 * Ease.Wave(share, 1, 0.1f));
        pose.Turn(_head, -2 * breath, 6 * Ease.Wave(share, 1, 0.15f), 3 * Ease.Wave(share));
        Breathe(pose, breath);
        Stand(pose, 0, 0);
        Stand(pose, 1, 0);
        for (var i = 0; i < 2; i++) Swing(pose, i, 3 * breath, 2 * breath);
        // The moments 0.9 and 1.15 lie 0.25 apart, just more than the 0.24 a blink takes, so the
        // lids open in between. The last blink is over at 2.72, before the clip starts again.
        Blink(pose, time, 0.9f, 1.15f, 2.6f);
        Dangle(pose, 5 * Ease.Wave(share, 1, 0.2f), 7 * Ease.Wave(share, 1, 0.3f));
    }

    void Move(Pose pose, float share, float stride)
    {
        var (roll, bounce) = (Ease.Wave(share), Ease.Wave(share, 2, 0.08f));
        pose.Move(_hips, -0.035f * roll, 0.012f * bounce, 0);
        // The rolls of hips, body and head are 7, -2 and -5. They cancel out along the chain of
        // bones, so the head stays level while the body rocks.
        pose.Turn(_hips, 5 * stride, 9 * Ease.Wave(share, 1, 0.25f), 7 * roll);
        pose.Turn(_body, 3, -8 * Ease.Wave(share, 1, 0.25f), -2 * roll);
        pose.Turn(_head, -7 * stride, -5 * Ease.Wave(share, 1, 0.25f), -5 * roll);
        Breathe(pose, Ease.Wave(share));
        for (var i = 0; i < 2; i++)
        {
            // The feet are half a cycle apart, so Foot is asked for shares of up to 1.5. An angle
            // above 0 points the toes down, and the extra lift, 0.02 at 20 degrees, makes room for
            // them.
            var (ahead, lift, angle) = s_walk.Foot(share + i * 0.5f, stride);
            Stand(pose, i, ahead, lift + MathF.Max(angle, 0) * 0.001f, angle);
            Swing(pose, i, (i == 0 ? 26 : -26) * stride * Ease.Wave(share, 1, 0.25f), 9 + 4 * bounce, -22);
        }
        Dangle(pose, 8 + 8 * Ease.Wave(share, 2, 0.25f), -9 * Ease.Wave(share, 1, 0.15f));
    }

    void Brake(Pose pose, float time)
    {
        var rest = Ease.Path(time, (0, 1), (0.2f, 0.9f), (0.55f, -0.1f), (0.8f, 0));
        pose.Move(_hips, 0, -0.05f * rest, -0.04f * rest);
        pose.Turn(_hips, -12 * rest);
        pose.Turn(_head, 8 * rest);
        // The path dips to -0.1, which would turn the angle to 1.4 and press the toes down. The
        // limit at 0 keeps the foot flat then.
        Stand(pose, 0, 0.1f * rest, 0, -14 * MathF.Max(rest, 0));
        Stand(pose, 1, 0.02f * rest);
        for (var i = 0; i < 2; i++) Swing(pose, i, -34 * rest, 14 * rest);
        Dangle(pose, -40 * rest, 0);
    }

    /// <summary>Makes itself large.</summary>
    void Fight(Pose pose, float time)
    {
        // This clip has a length of 1, so the time serves as the share without a division.
        var bounce = Ease.Wave(time);
        pose.Move(_hips, 0, -0.04f + 0.018f * bounce, 0);
        pose.Turn(_hips, 12 + 2 * bounce, 0, 3 * Ease.Wave(time, 1, 0.25f));
        pose.Turn(_head, -16);
        Breathe(pose, 2 + bounce);
        Stand(pose, 0, 0.09f, aside: 0.04f);
        Stand(pose, 1, -0.07f, aside: -0.04f);
        for (var i = 0; i < 2; i++) Swing(pose, i, -52 + 5 * bounce, 40 + 5 * Ease.Wave(time, 1, i * 0.2f), -30);
        Dangle(pose, -12 + 8 * Ease.Wave(time, 1, 0.2f), 5 * Ease.Wave(time, 1, 0.4f));
    }

    /// <summary>First only its light is seen above the ground, as if it was a harmless one. Then the rest comes.</summary>
    void Appear(Pose pose, float time)
    {
        // A rise of 0.16 puts the root 1.092 too low. The ball of light, which spans 1.105 to
        // 1.275 at rest, is then just clear of the ground. From 0.95 on the body shoots up, past
        // its place, and settles by 1.7.
        var rise = Ease.Path(time, (0, 0), (0.25f, 0.16f), (0.95f, 0.2f), (1.25f, 1.07f), (1.5f, 0.98f), (1.7f, 1));
        var hop = Ease.Path(time, (0.95f, 0), (1.2f, 1), (1.6f, 0));
        pose.Turn(_hips, -8 * hop);
        pose.Turn(_head, -10 * hop);
        Breathe(pose, 2 * hop);
        Stand(pose, 0, 0);
        Stand(pose, 1, 0);
        for (var i = 0; i < 2; i++) Swing(pose, i, -20 * hop, 60 * hop);
        Blink(pose, time, 1.7f);
        Dangle(pose, 20 * hop, 14 * Ease.Wave(time, 2) * (1 - Ease.Smooth(time - 0.9f)));
        // Comes after Stand, which aims the feet at spots fixed in the model. The legs are bent as
        // if on the ground, and then the whole body sinks with them.
        pose.Move(_root, 0, -1.3f * (1 - rise), 0);
    }

    /// <summary>Topples backwards and stays there, belly up.</summary>
    void Fall(Pose pose, float time)
    {
        var sway = Ease.Path(time, (0, 0), (0.2f, 1), (0.45f, 0));
        // Starts while sway still leans forwards, so the fall grows out of the stagger. The dip to
        // 0.9 is the bounce on landing.
        var tip = Ease.Path(time, (0.25f, 0), (0.85f, 1), (1, 0.9f), (1.15f, 1));
        var limp = Ease.Path(time, (0.8f, 0), (1.6f, 1));
        pose.Move(_hips, 0, 0.05f * tip, -0.25f * tip);
        pose.Turn(_hips, 10 * sway - 97 * tip, 0, 5 * tip);
        pose.Turn(_head, -12 * sway + 8 * tip, 14 * limp);
        pose.Scale(_throat, 1, 1, 1 - 0.12f * limp);
        for (var i = 0; i < 2; i++)
        {
            // The legs are turned bone by bone, since Stand would hold the feet to the ground. As
            // limp grows, the thigh passes from -20 in the fall to -12 at rest.
            var side = i == 0 ? 1 : -1;
            // While it falls the feet stay behind, then they hang in the air and drop to the sides.
            pose.Turn(_thigh[i], -20 * tip * (1 - limp) - 12 * limp, 0, 34 * side * limp);
            pose.Turn(_shin[i], 30 * tip);
            pose.Turn(_foot[i], 30 * limp);
            Swing(pose, i, -70 * tip * (1 - limp) - 14 * limp, 30 * tip + 26 * limp);
        }
        pose.Turn(_lids, 80 * Ease.Path(time, (0.3f, 0), (1.2f, 1)));
        pose.Turn(_growth, 10 * tip);
        pose.Turn(_stalk[0], 14 * sway - 6 * tip, 0, 20 * limp);
        pose.Turn(_stalk[1], -34 * limp, 0, 10 * limp);
        pose.Turn(_stalk[2], -40 * limp);
        var dim = 1 - 0.45f * limp;
        pose.Scale(_light, dim, dim, dim);
    }

    /// <summary>
    /// Puts foot i at its rest place plus the offsets. Pose the hips before the call, because Reach
    /// bends the leg to span from hip to foot, with the knee forwards and outwards. The foot's own
    /// angle is set last.
    /// </summary>
    void Stand(Pose pose, int i, float ahead, float lift = 0, float angle = 0, float aside = 0)
    {
        pose.Reach(_thigh[i], _shin[i], _foot[i], _foot[i].At + new Vector3(aside, lift, ahead), new(i == 0 ? 0.6f : -0.6f, 0, 1));
        pose.Set(_foot[i], Pose.Angles(angle));
    }

    /// <summary>Moves an arm forwards (less than 0) or back, and away from the body.</summary>
    void Swing(Pose pose, int i, float back, float away, float bend = 0)
    {
        var side = i == 0 ? 1 : -1;
        pose.Turn(_arm[i], back, 0, away * side);
        // The forearm adds 0.3 of the arm's swing to its own bend: -52 with a bend of -30 gives
        // -45.6.
        pose.Turn(_forearm[i], back * 0.3f + bend, 0, away * 0.3f * side);
    }

    void Breathe(Pose pose, float breath) => pose.Scale(_throat, 1 + 0.03f * breath, 1 + 0.03f * breath, 1 + 0.07f * breath);

    /// <summary>Bends what is loose: the light on its stalk, and what grows on the back.</summary>
    void Dangle(Pose pose, float forwards, float aside)
    {
        // With forwards at 20 the three parts turn by 6, 10 and 14, together 30. The light then
        // turns back by 20, so it leans by only 10 and seems to hang.
        for (var i = 0; i < _stalk.Length; i++) pose.Turn(_stalk[i], forwards * (0.3f + 0.2f * i), 0, aside * (0.4f + 0.2f * i));
        pose.Turn(_light, -forwards, 0, -aside);
        pose.Turn(_growth, forwards * 0.2f, 0, aside * 0.4f);
    }

    /// <summary>
    /// Closes the lids to 80 at a moment and opens them evenly within 0.12 on either side, so 0.06
    /// away gives 40. A moment further off gives 0.
    /// </summary>
    void Blink(Pose pose, float time, params ReadOnlySpan<float> moments)
    {
        foreach (var moment in moments) pose.Turn(_lids, MathF.Max(80 * (1 - MathF.Abs(time - moment) / 0.12f), 0));
    }
}
