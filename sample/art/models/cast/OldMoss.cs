/*
 * Shapes the biped skeleton into a walking lantern: a six-sided trunk, a lit box for a head, and a
 * wide roof in place of a hat. It fights with bare fists, so its prop has no shape and only marks
 * where a blow lands. The parts are stacked by their numbers, each sunk slightly into the next,
 * and faceted to look hewn. Moss is added last in each place, at heights read off the profile
 * beneath, so a changed profile means moving the moss as well.
 */
using System.Numerics;

namespace Modelling;

/// <summary>A stone lantern that got tired of standing by the road.</summary>
sealed class OldMoss : Biped
{
    const int Stone = 0xA9A79A, PaleStone = 0xD2CFBE, DarkStone = 0x7E7C82;

    /// <summary>
    /// A headroom of 0.3 stops the hands 0.21 above the shoulders. The default tip puts the
    /// weapon's node at the grip itself, and the pairing gives the left fist a grip too.
    /// </summary>
    public OldMoss() : base(
        new(Hip: new(0.26f, 0.44f), Shoulder: new(0.58f, 0.84f), Arm: 0.7f, Girth: new(0.55f, 0.5f),
            Skull: new(new(0, 1.22f, 0), new(0.36f, 0.26f, 0.34f))) { Headroom = 0.3f },
        new(PropKind.OneHand, Tip: default) { Paired = true })
    {
        Plinth();
        LightBox();
        Roof();
    }

    protected override float Weight => 2.5f;

    protected override Stance Ready => base.Ready with
    {
        Turn = 32, LeftFoot = new(0.6f), RightFoot = new(-0.6f), Right = new(0.3f, -0.75f, -0.22f), Left = new(0.3f, -0.6f, 0.45f),
    };

    void Plinth()
    {
        // The widest ring, 0.56, is close to the girth of 0.55 that keeps the hands out, so the
        // two should change together.
        On(Chest).Sides(6)
            .Turn((0.34f, 0, DarkStone), (0.34f, 0.47f, DarkStone), (0.46f, 0.5f, Stone), (0.53f, 0.38f, PaleStone),
                (0.53f, 0.38f, DarkStone), (0.78f, 0.42f, Stone), (0.87f, 0.56f, Stone), (0.96f, 0.56f, PaleStone), (0.99f, 0, Stone))
            .Faceted();
        Legs((0, 0.15f, DarkStone), (0.5f, 0.16f, Stone), (0.9f, 0.17f, Stone)).Faceted();
        Foot.Sides(6).Turn((0, 0, DarkStone), (0, 0.23f, Stone), (0.11f, 0.21f, PaleStone), (0.17f, 0, PaleStone)).Faceted().Mirrored();
        Arms((-0.25f, 0, PaleStone), (-0.1f, 0.15f, PaleStone), (0.15f, 0.16f, Stone), (0.42f, 0.085f, DarkStone), (0.62f, 0.125f, Stone),
            (0.85f, 0.12f, DarkStone)).Faceted();
        Hand.Sides(7).Egg(default, new(0.24f, 0.22f, 0.23f), Stone, Paled(PaleStone), axis: new(0.3f, 1, 0.2f))
            .Faceted().Mirrored();
        Tuft(On(Chest), new(-0.26f, 0.96f, -0.36f), 0.15f);
        Tuft(On(Chest), new(0.22f, 0.96f, 0.38f), 0.12f);
        // Rests on the ledge between 0.46 and 0.53, where the trunk draws in from 0.5 to 0.38.
        Tuft(On(Chest), new(-0.22f, 0.48f, 0.3f), 0.14f);
    }

    /// <summary>
    /// The turn by 22.5 degrees must precede the clamp. A corner of the 0.38 ring then lies at
    /// about 0.35 and 0.145; stretched by 1.95 these become 0.68, cut to 0.35, and 0.28, which is
    /// left alone. The gap between 0.28 and the cut is the bevel.
    /// </summary>
    void LightBox()
    {
        // Eight corners, pushed outwards in pairs, make a box with bevelled edges.
        Face.Sides(8)
            .Turn((-0.25f, 0.3f, DarkStone), (-0.2f, 0.38f, Stone), (0.18f, 0.38f, PaleStone), (0.26f, 0.33f, Stone), (0.26f, 0, Stone))
            .Warp(at => Vector3.Transform(at, Pose.Angles(0, 22.5f)))
            .Warp(at => at with { X = float.Clamp(at.X * 1.95f, -0.35f, 0.35f), Z = float.Clamp(at.Z * 1.95f, -0.33f, 0.33f) })
            .Faceted();
        // The frame starts just inside the front wall at 0.33 and ends at 0.337, so the flames,
        // placed at 0.34, stand clear of its dark pane. They are also smaller, which leaves a dark
        // rim.
        Face.At(0.145f, 0.02f, 0.325f).Sides(12)
            .TurnAlong(Vector3.UnitZ, (0, 0.115f, 0.145f, DarkStone), (0.012f, 0.105f, 0.135f, Sole), (0.012f, 0, 0, Sole)).Mirrored();
        Blinking(3).At(0.145f, 0.02f, 0.34f).Bright.Sides(12)
            .TurnAlong(Vector3.UnitZ, (0, 0.09f, 0.12f, Ember), (0.012f, 0.06f, 0.085f, Flame), (0.018f, 0, 0, White)).Mirrored();
        Face.At(0, -0.16f, 0.33f)
            .Tube(Sole, (-0.06f, 0.025f, 0, 0.008f), (-0.025f, 0, 0, 0.014f), (0.025f, 0, 0, 0.014f), (0.06f, 0.025f, 0, 0.008f));
        // Sits on the side wall, whose clamp is also 0.35. The profile goes out to 0.02 and back
        // to 0.005, making a sunken panel.
        Face.At(0.35f, 0, 0).Sides(4)
            .TurnAlong(Vector3.UnitX, (0, 0.14f, PaleStone), (0.02f, 0.12f, Stone), (0.005f, 0.09f, DarkStone), (0.005f, 0, DarkStone))
            .Faceted().Mirrored();
        Glow(Face, 1.7f, warm: true);
    }

    void Roof()
    {
        var roof = Hat(0.24f, 0);
        roof.Sides(6).Turn((0, 0, DarkStone), (0.02f, 0.66f, DarkStone), (0.09f, 0.7f, PaleStone), (0.15f, 0.4f, Stone),
            (0.3f, 0.12f, PaleStone), (0.3f, 0, Stone)).Faceted();
        // The roots at 0.62 are buried in the eaves, about 0.68 wide at that height, and the horns
        // rise outwards at 45 degrees.
        foreach (var way in Pen.Round(6))
            roof.At(way * 0.62f + Vector3.UnitY * 0.055f).Sides(4).TurnAlong(way + Vector3.UnitY, (0, 0.07f, Stone), (0.18f, 0, PaleStone));
        // The knob begins at 0.27, below the roof's top at 0.3, so its open underside is hidden.
        roof.At(0, 0.04f, 0).Sides(10)
            .Turn((0.23f, 0.09f, Stone), (0.27f, 0.06f, DarkStone), (0.31f, 0.1f, Stone), (0.36f, 0.075f, PaleStone),
                (0.42f, 0, PaleStone));
        Tuft(roof, new(-0.22f, 0.18f, -0.14f), 0.27f);
        Tuft(roof, new(-0.3f, 0.12f, 0.22f), 0.18f);
        Tuft(roof, new(0.2f, 0.15f, -0.25f), 0.2f);
        Tuft(roof, new(-0.5f, 0.08f, -0.2f), 0.14f);
        Toadstool(roof.At(-0.12f, 0.2f, -0.36f), new(0, 1, -0.3f), 0.9f);
    }

    static void Tuft(Pen pen, Vector3 at, float size)
    {
        pen.Sides(10).Egg(at, new Vector3(1, 0.42f, 1) * size, Moss, PaleMoss);
        foreach (var way in Pen.Round(5, at.X))
        {
            // The drop depends on the side: a leaf towards +x hangs by the full size, one towards
            // -x by 0.4 of it. For a size of 0.27 that is 0.27 against 0.11.
            var tip = way * 1.15f - Vector3.UnitY * (0.7f + 0.3f * way.X);
            pen.At(at).Leaf(way * size * 0.7f, tip * size, size * 0.35f, way, Moss, Moss);
        }
    }
}
