using System;
using System.Collections.Generic;

namespace Modelling;

// The clips with their times, which are the same for every figure, so that one cutscene fits any actor. The builds supply the stances.
abstract partial class Figure
{
    /// <summary>How far the chest and the head are turned to the camera's side, so that the face is seen.</summary>
    protected const float ChestTurn = 25, HeadTurn = 46;

    /// <summary>The first one plays at the start.</summary>
    public virtual IEnumerable<Clip> Clips =>
    [
        Clip.Loop("Common_Idle", 2.4f, share => Breathe(AtEase, share, 1) with { Squint = Blink(share) }),
        Clip.Loop("Battle_Idle", Weight > 1 ? 1.6f : 1.2f, share => Breathe(Ready, share, 2)),
        Clip.Loop("Stun", 1.2f, Reel),
        Clip.Loop("Common_Move", Gait.Seconds, share => Walk(share, 1)),
        Clip.Loop("Common_Move_Backward", Gait.Seconds, share => Walk(1 - share, 0.6f) + new Stance { Lean = -12, Wind = -0.6f }),
        Clip.Once("Attack", Ready, [Tense(0.2f, Strike), .. Strike.Landing(0.4f, 0.1f), new(0.55f, Strike.Follow), new(0.8f, Ready)]),
        Clip.Once("Attack_Heavy", Ready,
            [Gather(0.2f), Tense(0.47f, Smash), .. Smash.Landing(0.7f, 0.1f), new(0.9f, Smash.Follow), new(1.2f, Ready)]),
        Clip.Once("Attack_Triple", Ready,
        [
            .. Strike.Landing(0.3f, 0.07f),
            .. Backhand.After(Strike).Landing(0.6f, 0.07f),
            .. Strike.After(Backhand).Landing(0.9f, 0.07f),
            new(1.2f, Ready),
        ]),
        Clip.Once("Cast", Ready, [Tense(0.27f, Spell), .. Spell.Landing(0.5f, 0.13f), new(0.72f, Spell.Follow), new(1, Ready)]),
        Clip.Once("GetHit", Ready, new(0.07f, Hurt, Ease.Out), new(0.17f, Stance.Mix(Ready, Hurt, 0.85f)), new(0.4f, Ready)),
        Clip.Once("Dodge", Ready, new(0.13f, Evading, Ease.Out), new(0.27f, Landed with { Ahead = -0.15f }), new(0.4f, Ready)),
        Death,
        Clip.Loop("Dead_Loop", 1, _ => Dead),
        Spawn,
        Victory,
    ];

    /// <summary>1 for a light figure. More makes its jumps lower and its steps slower.</summary>
    protected virtual float Weight => 1;

    protected abstract Gait Gait { get; }
    protected abstract float LegLength { get; }

    /// <summary>The idle stance, in which every clip but death ends.</summary>
    protected abstract Stance Ready { get; }

    /// <summary>The stance outside a battle.</summary>
    protected virtual Stance AtEase => Ready;

    protected abstract Blow Strike { get; }

    /// <summary>The second blow of three.</summary>
    protected abstract Blow Backhand { get; }

    protected abstract Blow Smash { get; }
    protected abstract Blow Spell { get; }
    protected abstract Stance Cheering { get; }

    /// <summary>The limbs of the lying figure, given as if it stood.</summary>
    protected abstract Stance Limp { get; }

    protected Stance Landed => Ready + new Stance { Crouch = 0.2f, Lean = 8, Stretch = -0.08f, Left = new(0.15f, 0.1f, 0) };

    Stance Dead => Limp with { Fall = 1, Drop = 1, Squint = 1, Flare = -1 };

    Stance Hurt => Ready + new Stance
    {
        Ahead = -0.12f, Stretch = -0.05f, Crouch = 0.06f, Shift = -0.12f, Lean = -22, Nod = -14, Squint = 1, Gape = 0.9f, Peck = -0.4f,
        Right = new(0.15f, 0.2f, 0), Left = new(0.1f, 0.6f, 0.3f), LeftFoot = new(0.1f, 0.12f, -25), Flare = -0.4f,
    };

    Stance Evading => Ready + new Stance
    {
        Ahead = -0.3f, Rise = 0.14f / Weight, Stretch = 0.04f, Shift = -0.1f, Lean = -16, Nod = 12, Peck = -0.6f,
        Left = new(0.3f, 0.5f, 0.2f), LeftFoot = new(0.15f, 0.25f, -15), RightFoot = new(0.1f, 0.1f, 25),
    };

    /// <summary>Is knocked off its feet, lands on its back and bounces once.</summary>
    Clip Death => Clip.Once("Common_Dead", Ready,
        new(0.1f, Hurt, Ease.Out),
        new(0.3f, Hurt + new Stance { Fall = 0.3f, Drop = 0.1f, Rise = 0.12f / Weight, Left = new(0.2f, 0.4f, 0) }),
        new(0.57f, Dead with { Drop = 0.8f, Gape = 0.8f, Flare = -0.4f, Lean = Limp.Lean + 8 }, Ease.In),
        new(0.7f, Dead with { Fall = 0.94f, Rise = 0.07f / Weight, Gape = 0.6f, Flare = -0.5f, Nod = Limp.Nod + 12 }, Ease.Out),
        new(0.83f, Dead with { Gape = 0.4f, Flare = -0.6f }, Ease.In),
        new(1.2f, Dead));

    /// <summary>Grows out of nothing in a hop.</summary>
    Clip Spawn => Clip.Once("Spawn_Idle", Landed with { Shrink = 0.95f, Squint = 1 },
        new(0.3f, Airborne with { Shrink = -0.03f }, Ease.Out),
        new(0.5f, Ready, Ease.In),
        new(0.6f, Landed with { Squint = 1 }, Ease.Out),
        new(0.82f, Ready with { Stretch = 0.03f }),
        new(1, Ready));

    Clip Victory => Clip.Once("Victory", Ready,
        Gather(0.17f),
        new(0.4f, Airborne, Ease.Out),
        new(0.57f, Cheering, Ease.In),
        new(0.67f, Cheering + new Stance { Crouch = 0.14f, Stretch = -0.07f, Squint = 1 }, Ease.Out),
        new(0.87f, Cheering with { Squint = 1 }),
        new(1.2f, Ready));

    Stance Airborne => Cheering + new Stance
    {
        Rise = 0.34f / Weight, Stretch = 0.06f, LeftFoot = new(0, 0.25f, 30), RightFoot = new(-0.1f, 0.12f, 45),
    };

    /// <summary>Sinks into the knees before a jump.</summary>
    Key Gather(float time) => new(time, Landed);

    /// <summary>Is nearly wound up, so that the last of the way is slow and the stroke after it the more sudden.</summary>
    Key Tense(float time, Blow blow) => new(time, Stance.Mix(Ready, blow.WindUp, 0.92f));

    static float Blink(float share) => Ease.Path(share, (0.6f, 0), (0.625f, 1), (0.64f, 1), (0.68f, 0));

    static Stance Breathe(Stance stance, float share, float depth)
    {
        var sunk = depth * (1 - float.CosPi(2 * share)) / 2;
        var swing = depth * Ease.Wave(share);
        return stance + new Stance
        {
            Crouch = 0.03f * sunk, Stretch = -0.008f * sunk, Lean = 1.5f * sunk, Nod = -1.2f * swing, Tilt = swing, Peck = 0.04f * swing,
            Right = new(0, 0.02f * swing, 0), Left = new(0.02f * sunk, 0.03f * swing, 0), Pitch = swing, LeftPitch = swing,
            Flare = 0.06f * Ease.Wave(share, 3),
        };
    }

    Stance Reel(float share)
    {
        var (forwards, sideways) = (Ease.Wave(share), Ease.Wave(share, 1, 0.25f));
        var (nod, tilt) = (Ease.Wave(share, 1, 0.12f), Ease.Wave(share, 1, 0.37f));
        return Ready + new Stance
        {
            Crouch = 0.1f + 0.03f * sideways, Shift = 0.06f * forwards, Lean = 5 + 8 * forwards, Sway = 7 * sideways,
            Nod = 6 + 10 * nod, Tilt = 14 * tilt, Squint = 0.7f, Gape = 0.5f, Flare = -0.4f,
            Right = new(0, -0.2f, 0), Left = new(0, -0.25f, -0.15f + 0.15f * nod), Pitch = 8 + 5 * nod, LeftPitch = 20,
        };
    }

    protected virtual Stance Walk(float share, float stride)
    {
        // The body is lowest while a foot carries it in a run, and highest then in a walk.
        var carried = float.CosPi(4 * (share - Gait.Down / 2));
        var swing = stride * float.CosPi(2 * share);
        var haste = Gait.Haste;
        var stance = AtEase + new Stance
        {
            Crouch = 0.03f + float.Lerp(-0.03f, 0.05f, haste) * carried, Rise = 0.03f * haste * (1 - carried),
            Lean = 5 + 13 * haste, Turn = -7 * swing, Sway = 2.5f * Weight * Ease.Wave(share), Nod = -4 * haste, Wind = 0.3f + 0.7f * haste,
            Right = new(0, 0.15f + 0.03f * carried, 0.08f * swing), Left = new(0, 0.25f * haste, -(0.35f + 0.35f * haste) * swing - 0.15f),
            Pitch = 16 * haste + 3 * swing,
        };
        return stance with { LeftFoot = Gait.Foot(share, stride, LegLength), RightFoot = Gait.Foot(share + 0.5f, stride, LegLength) };
    }
}
