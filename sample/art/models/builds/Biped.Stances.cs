/*
 * Gives the stances in which a biped waits, cheers, lies limp and strikes, without touching any
 * bones. A blow is made of three stances: the wind-up, the hit and what follows it. They are built
 * in layers: Coiled and Lunging add to Ready, Leaping to Coiled and Spent to Lunging, so a change
 * in Ready reaches all four. The operator + adds to a value while a with expression replaces it,
 * so their order matters. Poles hit through WithBothHands, and bows shoot through Shot.
 */
namespace Modelling;

// How a biped stands and strikes. The kind of its prop chooses the blows.
abstract partial class Biped
{
    /// <summary>
    /// A weight of 4 halves the first value against a weight of 1, and raises the second from 20 to
    /// 38.
    /// </summary>
    protected override Gait Gait => new(3 * LegLength / float.Sqrt(Weight), (int)(14 + 6 * Weight), 0.45f, 0.22f);

    protected override Stance Ready => new()
    {
        Crouch = 0.04f, Turn = ChestTurn, Look = HeadTurn, LeftFoot = new(0.26f), RightFoot = new(-0.26f),
        Right = new(0.38f, -0.38f, 0.84f), Left = new(0.35f, -0.85f, -0.1f), Pitch = 12,
    };

    protected override Stance Cheering => Ready with
    {
        Lean = -6, Nod = -10, Look = 58, Turn = 40, Gape = 1, Flare = 0.6f,
        Right = new(0.65f, 0.7f, -0.3f), Left = new(0.55f, 0.6f, 0.55f), Pitch = -14, LeftPitch = 20,
    };

    /// <summary>
    /// Starts from an empty stance, not from Ready. HeelsDown draws the feet back by at most half a
    /// leg: a Girth.Y of 0.22 and a leg of 0.8 give -0.25. With a hem it is 0, and Robe makes the
    /// hem when first used, so modelling a robe changes the result.
    /// </summary>
    protected override Stance Limp => new()
    {
        Lean = -7, Turn = 8, Look = 50, Nod = -8, Right = new(0.75f, -0.45f, -0.3f), Left = new(0.8f, 0.1f, -0.2f), Pitch = 14,
        RightFoot = new(HeelsDown, 0, 25), LeftFoot = new(HeelsDown, 0.2f, 40),
    };

    protected override Blow Strike => _prop.Kind switch
    {
        PropKind.Pole => new(
            Coiled with { Right = new(0.85f, 0.4f, -0.3f), Left = new(0.1f, -0.1f, 0.8f), Pitch = -55, Slide = 0.5f },
            WithBothHands(Lunging, up: -0.1f, pitch: 80),
            WithBothHands(Spent, up: -0.4f, pitch: 104)),
        PropKind.Bow => Shot(Ready, 0),
        _ => new(
            Coiled with { Right = new(0.6f, 0.45f, -0.6f), Left = new(0.1f, -0.1f, 0.8f), Pitch = -60 },
            Lunging with { Ahead = 0.5f, Right = new(0.1f, 0.15f, 1), Pitch = 70 },
            Spent with { Ahead = 0.56f, Right = new(0.05f, -0.5f, 0.8f), Pitch = 135 }),
    };

    /// <summary>
    /// The case for paired props stands after poles and bows, which win even if Paired is set.
    /// There the left hand strikes: its Z goes from -0.5 to 1 while the right is drawn back.
    /// </summary>
    protected override Blow Backhand => _prop.Kind switch
    {
        PropKind.Pole => new(
            Coiled with { Right = new(0.85f, -0.45f, -0.2f), Left = new(0.1f, -0.2f, 0.7f), Pitch = 100, Slide = 0.9f },
            WithBothHands(Lunging, up: -0.15f, pitch: 78),
            WithBothHands(Spent with { Lean = 2 }, up: 0.1f, pitch: 48)),
        PropKind.Bow => Shot(Ready + new Stance { Crouch = 0.15f }, 3),
        _ when _prop.Paired => new(
            Coiled with { Turn = -10, Right = new(0.3f, -0.4f, 0.6f), Left = new(0.6f, 0.5f, -0.5f), Pitch = 90, LeftPitch = -60 },
            Lunging with { Ahead = 0.5f, Turn = 55, Right = new(0.4f, -0.4f, -0.6f), Left = new(0, 0.15f, 1), Pitch = 120, LeftPitch = 70 },
            Spent with { Ahead = 0.5f, Turn = 60, Right = new(0.5f, 0, -0.7f), Left = new(0, -0.5f, 0.8f), Pitch = 60, LeftPitch = 135 }),
        _ => new(
            Coiled with { Right = new(0.95f, -0.15f, -0.3f), Pitch = 140, Yaw = -70 },
            Lunging with { Ahead = 0.5f, Right = new(0.1f, 0, 1), Pitch = 95 },
            Spent with { Ahead = 0.56f, Lean = 0, Right = new(0.3f, 0.55f, 0.75f), Pitch = 30 }),
    };

    /// <summary>
    /// A with expression binds more tightly than +, so Slammed is added to the values just set: an
    /// Ahead of 0.4 becomes 0.48. For a pole it is added before WithBothHands, which keeps a tenth:
    /// 0.25 + 0.08 becomes 0.033.
    /// </summary>
    protected override Blow Smash => _prop.Kind switch
    {
        PropKind.Pole => new(
            Leaping with { Right = new(0.7f, 0.65f, -0.3f), Left = new(0.3f, 0.3f, 0.8f), Pitch = -85, Slide = 0.9f },
            WithBothHands(Lunging + Slammed, up: -0.1f, pitch: 82),
            WithBothHands(Spent + Slammed, up: -0.45f, pitch: 112)),
        PropKind.Bow => Shot(Ready with { Crouch = 0.3f, Shift = -0.1f, LeftFoot = new(0.35f), RightFoot = new(-0.35f, 0, 35) }, -8),
        _ => new(
            Leaping with { Right = new(0.6f, 0.7f, -0.35f), Left = new(0.6f, 0.7f, -0.1f), Pitch = -70, LeftPitch = -50 },
            Lunging with { Ahead = 0.4f, Right = new(0, 0, 1), Left = new(0, 0.15f, 1), Pitch = 85, LeftPitch = 65 } + Slammed,
            Spent with { Ahead = 0.45f, Right = new(0, -0.5f, 0.8f), Left = new(0, -0.4f, 0.9f), Pitch = 130, LeftPitch = 120 } + Slammed),
    };

    /// <summary>Raises the prop, and thrusts it at the target.</summary>
    protected override Blow Spell => _prop.Kind == PropKind.Bow ? Shot(Ready + new Stance { Lean = -8, Nod = -6 }, -14) : new(
        Coiled with { Lean = -8, Squint = 1, Flare = 0.7f, Right = new(0.75f, 0.55f, -0.2f), Left = new(0.1f, -0.1f, 0.6f), Pitch = -16 },
        Lunging with { Ahead = 0, Lean = 10, Flare = 1.6f, Right = new(0.35f, 0, 0.92f), Left = new(0.4f, 0, -0.7f), Pitch = 42 },
        Lunging with { Ahead = 0, Lean = 13, Flare = 0.4f, Right = new(0.35f, -0.12f, 0.9f), Left = new(0.4f, 0.1f, -0.8f), Pitch = 48 });

    /// <summary>How far behind the body the feet must be to touch the ground when it lies on its back.</summary>
    float HeelsDown => _hem is null ? -float.Min((_size.Girth.Y - 0.02f) / LegLength, 0.5f) : 0;

    /// <summary>The weight on the rear foot and the right shoulder drawn back.</summary>
    Stance Coiled => Ready + new Stance { Ahead = -0.05f, Crouch = 0.1f, Shift = -0.14f, Lean = -14, Turn = 25, Look = -6, Nod = 4 };

    /// <summary>
    /// The Crouch of -0.1 takes back what Coiled added, and the lean comes to -20. A heavier figure
    /// rises less: 0.18 at a weight of 2.
    /// </summary>
    Stance Leaping => Coiled + new Stance
    {
        Ahead = 0.1f, Rise = 0.36f / Weight, Stretch = 0.06f, Crouch = -0.1f, Lean = -6, Flare = 0.5f,
        LeftFoot = new(0.15f, 0.35f, 10), RightFoot = new(-0.1f, 0.15f, 45),
    };

    /// <summary>
    /// From Coiled to here the turn swings by 63 degrees, from 25 above Ready's to 38 below it.
    /// Left and LeftPitch count only where a blow does not set its own.
    /// </summary>
    Stance Lunging => Ready + new Stance
    {
        Ahead = 0.25f, Crouch = 0.12f, Shift = 0.16f, Lean = 18, Turn = -38, Look = -12, Nod = -6, Gape = 0.9f, Flare = 0.7f,
        LeftFoot = new(0.25f), RightFoot = new(-0.2f, 0, 25), Left = new(0.25f, 0.35f, -0.6f), LeftPitch = 150,
    };

    Stance Spent => Lunging + new Stance { Ahead = 0.05f, Crouch = 0.07f, Shift = 0.05f, Lean = 8, Turn = -5, Gape = -0.4f, Flare = -0.5f };

    static Stance Slammed => new() { Ahead = 0.08f, Crouch = 0.1f, Lean = 6, Stretch = -0.05f };

    /// <summary>
    /// The pole is held before the belly, where the left hand reaches it, and aslant so that its butt passes the body.
    /// Its length brings it to the target, so the figure hardly steps forwards.
    /// </summary>
    Stance WithBothHands(Stance body, float up, float pitch)
    {
        // Hand offsets are shares of the arm's length, so the shoulder's width is divided by it:
        // 0.2 and 0.5 give 0.32.
        var inwards = 0.8f * _size.Shoulder.X / _size.Arm;
        // Turn, hands, Pitch and Yaw are replaced whatever the body holds, while its lean, crouch
        // and feet stay. A butt 0.5 longer than LongestSlide makes a Yaw of 30, an equal one 8.
        return body with
        {
            Ahead = body.Ahead * 0.1f, Turn = 12, Right = new(-inwards, up * 0.7f - 0.1f, 0.76f), Left = new(-0.2f, -0.2f, 0.8f),
            Pitch = pitch, Yaw = 8 + 44 * (_prop.Butt - LongestSlide), Slide = 1, Both = 1,
        };
    }

    /// <summary>The bow drawn, the arrow loosed, and the hand flying back.</summary>
    static Blow Shot(Stance body, float pitch)
    {
        body += new Stance { Crouch = 0.05f, LeftFoot = new(0.16f), RightFoot = new(-0.14f) };
        // A negative pitch aims upwards and so raises the bow hand too: -14 gives a height of
        // 0.18, and 3 gives -0.1.
        var aiming = body with
        {
            Turn = -22, Look = 30, Right = new(-0.05f, -0.05f - pitch / 60, 1), Left = new(0.5f, 0.1f, -0.3f), Pitch = pitch,
        };
        var loosed = aiming + new Stance { Shift = 0.05f, Lean = 5, Gape = 1 };
        // Both and Draw are set in this stance only, so going on to the loosed one lets go of the
        // string.
        var drawn = aiming + new Stance { Both = 1, Draw = 1, Lean = -9, Shift = -0.05f };
        return new(drawn, loosed, loosed + new Stance { Left = new(0, 0.1f, -0.55f), Pitch = 14 }) { IsShot = true };
    }
}
