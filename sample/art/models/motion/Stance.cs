using System;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Modelling;

/// <summary>
/// A pose in terms that fit any figure; each build turns it into bone positions, and ignores what it has no use for.
/// Zero is the figure as it is modelled. Angles are degrees. It holds nothing but floats, so stances can be added and mixed.
/// </summary>
struct Stance
{
    /// <summary>The whole figure, in metres.</summary>
    public float Ahead, Rise;

    /// <summary>Shares of its size: smaller as a whole, and taller but thinner.</summary>
    public float Shrink, Stretch;

    /// <summary>From 0 to 1: how far it has toppled, and how far its hat and prop have dropped to the ground.</summary>
    public float Fall, Drop;

    /// <summary>The hips, down and forwards, in leg lengths.</summary>
    public float Crouch, Shift;

    /// <summary>The trunk: bent forwards, turned to the right, and tipped to the right.</summary>
    public float Lean, Turn, Sway;

    /// <summary>The same for the head. <see cref="Look"/> doesn't add to <see cref="Turn"/>.</summary>
    public float Nod, Look, Tilt;

    /// <summary>From 0 to 1: eyes shut, mouth open, neck stretched out.</summary>
    public float Squint, Gape, Peck;

    /// <summary>Its lights: 1 is twice their area, -1 is out.</summary>
    public float Flare;

    /// <summary>The headwind on what hangs loose; 1 is that of a run.</summary>
    public float Wind;

    /// <summary>The hands or wing tips, from their shoulders: outwards, up and forwards, in arm lengths.</summary>
    public Vector3 Right, Left;

    public Step RightFoot, LeftFoot;

    /// <summary>Where each hand's prop points: 0 is up, 90 forwards. <see cref="Yaw"/> swings the right one across the body.</summary>
    public float Pitch, LeftPitch, Yaw;

    /// <summary>From 0 to 1: the right hand has slid to the pole's end, the left holds the prop too, the bow is drawn.</summary>
    public float Slide, Both, Draw;

    public static Stance operator +(Stance a, Stance b) => Sum(a, 1, b, 1);

    public static Stance Mix(Stance from, Stance to, float share) => Sum(from, 1 - share, to, share);

    static Stance Sum(Stance a, float timesA, Stance b, float timesB)
    {
        var result = MemoryMarshal.Cast<Stance, float>(new Span<Stance>(ref a));
        var other = MemoryMarshal.Cast<Stance, float>(new Span<Stance>(ref b));
        for (var i = 0; i < result.Length; i++) result[i] = result[i] * timesA + other[i] * timesB;
        return a;
    }
}
