/*
 * Builds the heroine and adds two clips of her own to those of Biped. The constructor stores the
 * speed for her gait, then draws clothes, head and staff onto the bones. The poses build on each
 * other: AtEase changes Ready, and Skidding, Bowed and Lifting are given as differences from
 * AtEase, so a change to AtEase reaches all three and both clips. Scarf and hat peak hang on loose
 * chains, and the lantern swings from the crook of the staff.
 */
using System.Collections.Generic;
using System.Numerics;

namespace Modelling;

/// <summary>The lantern bearer: a long coat, a hat that has seen rain, and a paper lantern on a staff.</summary>
sealed class Wren : Biped
{
    const int Teal = 0x3F8590, PaleTeal = 0x58AAB0, DarkTeal = 0x2B5F70, Hair = 0xD96A34;

    /// <summary>
    /// Read by Gait, which ties the walk to the speed at which she is moved.
    /// </summary>
    readonly float _speed;

    /// <param name="speed">At which the game moves her through a level.</param>
    public Wren(float speed) : base(
        new(Hip: new(0.075f, 0.46f), Shoulder: new(0.13f, 0.82f), Arm: 0.36f, Girth: new(0.15f, 0.13f),
            Skull: new(new(0, 1.08f, 0.01f), new(0.19f, 0.172f, 0.178f))),
        new(PropKind.Pole, Tip: new(0, 0.66f, 0.22f)) { Butt = 0.6f })
    {
        _speed = speed;
        Dress();
        Crown();
        Staff();
    }

    /// <summary>
    /// Both added clips end in AtEase. The brake starts straight in the skid, with no way into it,
    /// and holds that pose until 0.17 while only Wind changes; Interact starts from AtEase as well.
    /// </summary>
    public override IEnumerable<Clip> Clips =>
    [
        .. base.Clips,
        Clip.Once("Common_Idle_Brake", Skidding, new(0.17f, Skidding with { Wind = -1 }), new(0.4f, Bowed), new(0.6f, AtEase)),
        Clip.Once("Interact", AtEase, new(0.1f, Bowed), new(0.33f, Lifting), new(0.5f, Lifting with { Flare = 1.2f }), new(0.8f, AtEase)),
    ];

    protected override Gait Gait => new(_speed, Frames: 14, Down: 0.22f, Lift: 0.26f);

    /// <summary>Not turned to one side, since she walks both ways.</summary>
    protected override Stance AtEase => Ready with { Turn = 0, Look = 0, LeftFoot = new(0.1f), RightFoot = new(-0.1f), Pitch = 10 };

    /// <summary>
    /// The plus puts these values on top of AtEase, where a with would replace them: Pitch 4 on 10
    /// gives 14.
    /// </summary>
    Stance Skidding => AtEase + new Stance
    {
        Crouch = 0.18f, Shift = -0.15f, Lean = -16, Nod = 12, Left = new(0.4f, 0.7f, -0.6f), LeftFoot = new(0.35f, 0, -22), Pitch = 4,
    };

    Stance Bowed => AtEase + new Stance { Crouch = 0.06f, Lean = 7, Pitch = 6 };

    Stance Lifting => AtEase + new Stance
    {
        Crouch = -0.04f, Nod = -18, Flare = 0.6f, Right = new(0, 0.85f, 0), Left = new(0.3f, 0.3f, -0.6f), Pitch = 14,
    };

    void Dress()
    {
        // The coat starts inside at 0.4 and runs down to the hem before it turns up, so its lining
        // shows from below. Doubled rings at 0.235 and 0.27 give the gold border sharp edges.
        Coat.Sides(16).Turn(
            (0.4f, 0.1f, 0.09f, DarkTeal), (0.235f, 0.245f, 0.225f, DarkTeal), (0.235f, 0.245f, 0.225f, Gold),
            (0.27f, 0.236f, 0.216f, Gold), (0.27f, 0.236f, 0.216f, Teal), (0.36f, 0.21f, 0.195f, Teal), (0.46f, 0.17f, 0.158f, Teal),
            (0.54f, 0.14f, 0.125f, Teal), (0.66f, 0.15f, 0.13f, PaleTeal), (0.78f, 0.148f, 0.125f, PaleTeal), (0.9f, 0.07f, 0.07f, Teal));
        // At 0.154 the belt stands about 0.014 outside the coat's waist, and the buckle below is
        // set at the belt's front. A wider waist would swallow both.
        Belt(Trunk.Sides(14), 0.53f, new(0.154f, 0.139f), 0.045f, Leather);
        Trunk.Egg(new(0, 0.53f, 0.138f), new(0.03f, 0.03f, 0.012f), Gold);
        foreach (var y in (float[])[0.62f, 0.69f, 0.76f]) Trunk.Ball(new(0, y, 0.128f), 0.016f, Gold);
        Arms((-0.12f, 0, PaleTeal), (0, 0.055f, PaleTeal), (0.3f, 0.054f, PaleTeal), (0.5f, 0.054f, PaleTeal), (0.8f, 0.066f, Teal),
            (0.8f, 0.066f, Gold), (0.89f, 0.072f, Gold), (0.895f, 0, DarkTeal));
        Mittens(0.046f, Wood);
        // At 0.62 the width jumps from 0.05 to 0.066 together with the colour, which makes the top
        // of a boot around a thinner leg.
        Legs((0, 0.06f, Sole), (0.5f, 0.048f, Sole), (0.62f, 0.05f, Sole), (0.62f, 0.066f, Wood), (1.05f, 0.05f, Leather));
        Shoes(0.058f, 0.1f, Leather);
        On(Chest).At(0, 0.885f, 0)
            .TurnAlong(new(0, 1, 0.12f), (-0.05f, 0.09f, DarkRed), (-0.03f, 0.14f, Red), (0.015f, 0.145f, Red), (0.05f, 0.1f, DarkRed));
        // The tube follows the points of the chain, so it bends where the chain does. Move both
        // together.
        Loose("Scarf", On(Chest), 3, new(0, 0.89f, -0.11f), new(0, 0.76f, -0.2f), new(0, 0.6f, -0.25f)).Sides(6).Tube(
            (new(0, 0.9f, -0.1f), 0.035f, DarkRed), (new(0, 0.83f, -0.165f), 0.045f, Red), (new(0, 0.74f, -0.21f), 0.05f, Red),
            (new(0, 0.62f, -0.245f), 0.055f, Red), (new(0, 0.62f, -0.245f), 0.055f, Gold), (new(0, 0.59f, -0.25f), 0.055f, Gold),
            (new(0, 0.585f, -0.25f), 0, DarkRed));
    }

    void Crown()
    {
        Face.Sides(18).Egg(default, Skull.Radius, Skin);
        // Set back by 0.075, the hair ends at Z 0.075 in front, well short of the face at 0.178,
        // but covers the back of the head.
        Face.Egg(new(0, 0.025f, -0.075f), new(0.195f, 0.165f, 0.15f), Shaded(Hair, 0.2f), Hair);
        Face.Sides(12).Egg(new(0, 0.1f, 0), new(0.175f, 0.06f, 0.168f), Hair);
        // The locks are not mirrored. Root and tip differ by 1, 4, 7 and 10 degrees from the first
        // to the last, all the same way, so the fringe is swept to one side.
        foreach (var left in (float[])[-48, -20, 8, 38])
            Face.Leaf(Skull.On(left * 0.9f, 40, 0.012f), Skull.On(left + 6, 10, 0.012f), 0.055f, Skull.Normal(left, 30), Hair, Hair);
        // The side locks hang far back, because she is seen in profile when she walks.
        Face.Tube(Hair, (0.17f, 0.09f, -0.025f, 0.035f), (0.183f, -0.02f, -0.06f, 0.038f), (0.165f, -0.14f, -0.045f, 0)).Mirrored();
        Eyes(33, -4, 1.05f);
        Cheeks(53, -21);
        Face.Ball(Skull.On(0, -14), 0.02f, Cheek, Skin);
        Smile(-29, 8);
        var hat = Hat(0.12f, -0.03f);
        // Brim and band share this axis; with different ones the band would cut through the brim.
        var tilt = new Vector3(0, 1, -0.2f);
        hat.Sides(18).TurnAlong(tilt, (0.01f, 0, DarkTeal), (-0.018f, 0.31f, DarkTeal), (-0.004f, 0.318f, PaleTeal), (0.03f, 0.18f, Teal));
        hat.TurnAlong(tilt, (0.015f, 0.192f, Gold), (0.062f, 0.176f, Gold), (0.062f, 0.15f, Gold));
        // The peak starts 0.178 wide, within the band's 0.192, so the band hides where the loose
        // part begins.
        Loose("Peak", hat, 1, new(0, 0.16f, -0.04f), new(0, 0.29f, -0.1f), new(0, 0.34f, -0.22f)).Sides(14)
            .Tube(Teal, (0, 0.03f, -0.006f, 0.178f), (0, 0.13f, -0.03f, 0.135f), (0, 0.21f, -0.055f, 0.098f), (0, 0.28f, -0.095f, 0.064f),
                (0, 0.325f, -0.155f, 0.038f), (0, 0.32f, -0.22f, 0.018f), (0, 0.3f, -0.25f, 0))
            .Paint(PaleTeal, at => at.Y * 3);
    }

    void Staff()
    {
        // The foot at -0.6 has to agree with Butt in the constructor. The crook ends near Z 0.23,
        // where the lantern is hung.
        InHand.Sides(6).Tube(Wood, (0, -0.6f, 0, 0), (0, -0.599f, 0, 0.017f), (0, 0.1f, 0, 0.02f), (0, 0.78f, 0, 0.017f),
            (0, 0.88f, 0.03f, 0.016f), (0, 0.93f, 0.1f, 0.015f), (0, 0.91f, 0.18f, 0.013f), (0, 0.82f, 0.23f, 0.005f));
        // The pen is moved to the lantern's middle, 0.18 below the hook, so its wire at 0.18 ends
        // exactly at the hanging point.
        var lantern = Hanging("Lantern", InHand.At(0, 0.84f, 0.22f)).At(0, -0.18f, 0);
        lantern.Sides(8).Turn((0.09f, 0.052f, Sole), (0.115f, 0.05f, Sole), (0.13f, 0.006f, Sole), (0.18f, 0.005f, Sole));
        lantern.Sides(8)
            .Turn((-0.21f, 0, Red), (-0.2f, 0.016f, Red), (-0.125f, 0.006f, Red), (-0.12f, 0.045f, Sole), (-0.09f, 0.05f, Sole));
        // The paper's ends at -0.1 and 0.1 lie within the dark caps, which hide its open edges.
        // The glow is centred on the same pen and swings along.
        lantern.Bright.Turn((-0.1f, 0.05f, Ember), (-0.07f, 0.09f, Flame), (-0.025f, 0.112f, PaleFlame), (0.025f, 0.112f, PaleFlame),
            (0.07f, 0.09f, Flame), (0.1f, 0.05f, Ember));
        Glow(lantern, 0.95f, warm: true);
    }
}
