/*
 * Dresses the biped skeleton as a slim archer with a feathered cape, a beaked head, a bow and a
 * quiver. The cape and the crest hang on loose chains of their own, while the bow is drawn in the
 * hand's space with its grip at the origin. The base class draws the string back while posing, so
 * the bow's curve, the string's tips and the butt in the constructor have to agree. Feathers and
 * bow limbs come from loops that vary one set of numbers.
 */
using System.Numerics;

namespace Modelling;

/// <summary>The archer in the heron mask: all legs and beak, in a cape of feathers.</summary>
sealed class Isa : Biped
{
    const int Mask = 0xF2EEE4, Cape = 0x6C7F9C, PaleCape = 0xA3BADB, Plume = 0x35335A, Beak = 0xFF9A36, Slate = 0x4F5C84;

    public Isa() : base(
        new(Hip: new(0.065f, 0.72f), Shoulder: new(0.12f, 1.13f), Arm: 0.46f, Girth: new(0.12f, 0.1f),
            Skull: new(new(0, 1.39f, 0.01f), new(0.17f, 0.16f, 0.165f))),
        new(PropKind.Bow, Tip: new(0, 0.04f, 0.05f)) { Butt = 0.15f })
    {
        Dress();
        Feathers();
        Crown();
        Weapons();
    }

    protected override Stance Ready => base.Ready with
    {
        Crouch = 0.02f, LeftFoot = new(0.14f), RightFoot = new(-0.16f), Right = new(0.25f, -0.66f, 0.72f), Pitch = 34,
    };

    /// <summary>
    /// The right hand goes 0.55 arm lengths above the shoulder, about 0.25, which the default
    /// headroom of 1 lets through.
    /// </summary>
    protected override Stance Cheering => base.Cheering with { Right = new(0.45f, 0.55f, -0.7f), Pitch = -8 };

    void Dress()
    {
        // The neck needs no closing row: it ends at 1.3, inside the skull, whose underside is at
        // 1.23.
        Coat.Turn(
            (0.68f, 0, 0, Slate), (0.6f, 0.165f, 0.15f, Cape), (0.6f, 0.165f, 0.15f, Mask), (0.72f, 0.128f, 0.112f, Mask),
            (0.84f, 0.095f, 0.085f, Mask), (1.02f, 0.12f, 0.105f, Mask), (1.16f, 0.1f, 0.08f, Mask), (1.2f, 0.045f, 0.045f, Plume),
            (1.3f, 0.045f, 0.045f, Plume));
        // Sits at the waist, the coat's narrowest part, and is 0.013 wider than it so that it
        // shows.
        Belt(Trunk, 0.83f, new(0.108f, 0.098f), 0.06f, Beak);
        Arms((-0.08f, 0, Cape), (0, 0.045f, Cape), (0.35f, 0.04f, Mask), (0.5f, 0.035f, Mask), (0.62f, 0.035f, Mask),
            (0.62f, 0.044f, Slate), (0.93f, 0.036f, Slate));
        Mittens(0.04f, Skin);
        Legs((0, 0.06f, Slate), (0.42f, 0.042f, Slate), (0.5f, 0.04f, Slate), (0.56f, 0.04f, Slate), (0.56f, 0.05f, Mask),
            (0.64f, 0.046f, Mask), (0.64f, 0.04f, Beak), (1.03f, 0.03f, Beak));
        Shoes(0.042f, 0.1f, Beak);
    }

    void Feathers()
    {
        On(Chest).Turn((1.06f, 0.2f, Cape), (1.15f, 0.165f, PaleCape), (1.21f, 0.1f, PaleCape), (1.24f, 0.05f, Cape));
        Fringe(On(Chest), 14, (1.15f, 0.16f), (0.96f, 0.235f), PaleCape, Cape);
        // The joints run down the back to 0.7, and the feathers below are drawn with this pen so
        // that they follow the chain.
        var cape = Loose("Cape", On(Chest), 1.6f, new(0, 1.13f, -0.13f), new(0, 0.92f, -0.2f), new(0, 0.7f, -0.27f));
        for (var left = -2; left <= 2; left++)
        {
            // Squaring the index bends the row round the back: the middle feather starts at z
            // -0.13 and the outer ones at -0.07. Their tips curve likewise, from 0.62 high in the
            // middle to 0.7 outside.
            var quill = new Vector3(left * 0.05f, 1.13f, -0.13f + 0.015f * left * left);
            var tip = new Vector3(left * 0.1f, 0.62f + 0.02f * left * left, -0.33f + 0.04f * left * left);
            // The paint's weight is 0 at a height of 0.68 and 1 near 0.85, which leaves the pale
            // colour to the tips.
            cape.Leaf(quill, tip, 0.075f, new(left * 0.6f, 0, -1), Cape, Mask).Paint(Cape, at => (at.Y - 0.68f) * 6);
        }
    }

    void Crown()
    {
        Face.Sides(18).Egg(default, Skull.Radius, Mix(Mask, PaleCape, 0.35f), White);
        Face.Egg(new(0, -0.02f, -0.06f), new(0.165f, 0.15f, 0.14f), Plume, Slate);
        Face.At(Skull.On(0, -14, -0.03f)).Sides(8).TurnAlong(new(0, -0.14f, 1), (0, 0.066f, Ember), (0.1f, 0.048f, Beak), (0.36f, 0, Gold));
        Eyes(36, 6, 1.05f);
        Line(Face, Plume, 0.06f, (22, 24), (34, 26), (50, 28), (70, 34), (95, 44), (140, 56)).Mirrored();
        Cheeks(52, -16, Mix(Mask, Beak, 0.55f));
        // Both strands of the crest use this one chain, so they swing together.
        var plumes = Loose("Plume", Face, 1.6f, new(0, 0.12f, -0.08f), new(0, 0.23f, -0.24f), new(0, 0.2f, -0.48f)).Curved.Sides(6);
        plumes.Tube(Plume, (0, 0.11f, -0.02f, 0.03f), (0, 0.22f, -0.16f, 0.036f), (0, 0.235f, -0.33f, 0.024f), (0, 0.14f, -0.5f, 0))
            .Paint(PaleCape, at => -at.Z * 3 - 0.8f).Warp(Backwards);
        plumes.Tube(Plume, (0, 0.08f, -0.08f, 0.03f), (0, 0.135f, -0.21f, 0.032f), (0, 0.11f, -0.34f, 0.02f), (0, 0, -0.45f, 0))
            .Paint(PaleCape, at => -at.Z * 3 - 0.7f).Warp(Backwards);
    }

    void Weapons()
    {
        foreach (var up in (float[])[1, -1])
        {
            // One limb of the bow, flipped by the sign of its heights. The wood's weight falls
            // from 1 at 0.08 from the grip to 0 at 0.48, where gold takes over.
            InHand.Curved.Sides(6)
                .Tube(Gold, (0, 0, 0, 0.022f), (0, 0.18f * up, 0.02f, 0.025f), (0, 0.42f * up, -0.06f, 0.019f),
                    (0, 0.62f * up, -0.15f, 0.014f), (0, 0.73f * up, -0.1f, 0.004f))
                .Paint(Wood, at => 1.2f - float.Abs(at.Y) * 2.5f);
        }
        // At 0.62 the limbs lie 0.15 behind the grip, the same as the butt, so the undrawn string
        // is straight. Change these together.
        Bowstring(tips: 0.62f, feathers: Beak);
        var quiver = Pack(new(0, 0.8f, -0.13f));
        var slant = new Vector3(-0.25f, 1, -0.42f);
        // The last row steps back from 0.44 to 0.42, which sinks the dark mouth below the rim.
        quiver.TurnAlong(slant, (0, 0, Leather), (0.01f, 0.045f, Leather), (0.4f, 0.055f, Wood), (0.4f, 0.063f, Gold),
            (0.44f, 0.063f, Gold), (0.42f, 0, Sole));
        // The feathers start just under that mouth, so their roots are hidden.
        foreach (var way in Pen.Round(3))
            quiver.Leaf(slant * 0.37f + way * 0.02f, slant * 0.56f + way * 0.05f, 0.032f, way + Vector3.UnitX * 2, White, Beak);
    }
}
