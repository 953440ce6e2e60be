/*
 * Builds the model of a four-legged turtle that wears an upturned boat. The constructor gives
 * Beast the joints of one side, then draws shell, limbs, tail, head, hull and mast onto the bones,
 * with Mirrored supplying the other side of paired parts. Boat and Mast both start from Deck, so
 * moving that point carries the whole wreck along. Sheer bends the hull, and the weeds take their
 * rim points from it too.
 */
using System.Numerics;

namespace Modelling;

/// <summary>The old snapper: a turtle that once came up under a boat, and has worn it since.</summary>
sealed class Snapper : Beast
{
    const int Shell = 0x4F7A68, PaleShell = 0x7DB497, Hide = 0x9DB56E, DarkHide = 0x6C8A58, Horn = 0xF0DC9C;
    const int Hull = 0x8A6A4A, PaleHull = 0xC39B68;

    public Snapper() : base(new(OnAllFours: true, Hips: new(0, 0.4f, -0.08f),
        Leg: [new(0.33f, 0.36f, -0.4f), new(0.44f, 0.24f, -0.36f), new(0.42f, 0.06f, -0.42f)],
        Arm: [new(0.33f, 0.36f, 0.2f), new(0.46f, 0.24f, 0.26f), new(0.43f, 0.06f, 0.24f)],
        Skull: new(new(0, 0.64f, 0.6f), new(0.23f, 0.19f, 0.25f)), Hinge: new(0, 0.54f, 0.44f), Eye: new(0.14f, 0.71f, 0.67f)))
    {
        Dome();
        Crown();
        Boat();
        Mast();
    }

    protected override float Weight => 2.2f;

    /// <summary>
    /// Stands 0.06 below the top of the dome, 0.76 against 0.38 + 0.44 = 0.82, so the middle of the
    /// hull's floor is sunk into the shell.
    /// </summary>
    Pen Deck => On(Hips).At(0, 0.76f, -0.2f);

    void Dome()
    {
        // The upper rings below follow this oval: at height 0.24 it is 0.436 wide and 0.486 long,
        // and the ring has 0.435 and 0.485. Change both together, or the plates will float or
        // sink.
        var dome = new Oval(new(0, 0.38f, -0.1f), new(0.52f, 0.44f, 0.58f));
        var shell = On(Hips).At(dome.Middle);
        shell.Sides(18).Turn(
            (-0.2f, 0, 0, Horn), (-0.16f, 0.38f, 0.44f, Horn), (-0.04f, 0.48f, 0.54f, Shaded(Horn)), (-0.04f, 0.57f, 0.63f, Shell),
            (0.02f, 0.58f, 0.64f, PaleShell), (0.06f, 0.515f, 0.575f, Shaded(Shell)), (0.24f, 0.435f, 0.485f, Shaded(Shell)),
            (0.38f, 0.26f, 0.29f, Shell), (0.44f, 0, 0, Shell));
        // Gives 18, 54, 90, 126 and 162 degrees. Mirrored makes ten plates 36 degrees apart, with
        // none on the midline, where a plate and its mirror image would coincide.
        for (var left = 18; left < 180; left += 36)
        {
            shell.At(dome.On(left, 25, -0.025f)).Sides(6)
                .TurnAlong(dome.Normal(left, 25), (0, 0.18f, Shell), (0.06f, 0.125f, PaleShell), (0.1f, 0, Paled(PaleShell)))
                .Faceted().Mirrored();
        }
        foreach (var limb in (Limb[])[Leg, Arm])
        {
            On(limb.Hold).Sides(8)
                .Tube(limb.Rings((-0.1f, 0.11f, DarkHide), (0.45f, 0.125f, Hide), (0.95f, 0.115f, Hide), (1.1f, 0.06f, Hide))).Mirrored();
            Paws(limb, limb.End.At + new Vector3(0, -0.012f, 0.03f), new(0.15f, 0, 1), 0.115f, Hide);
        }
        var tail = Loose("Tail", On(Hips), 1, new(0, 0.3f, -0.62f), new(0, 0.24f, -0.78f), new(0, 0.32f, -0.95f));
        tail.Curved.Sides(8).Tube(Hide, (0, 0.32f, -0.52f, 0.11f), (0, 0.23f, -0.74f, 0.075f), (0, 0.3f, -0.91f, 0));
        foreach (var (z, size) in ((float, float)[])[(-0.74f, 1), (-0.81f, 0.85f), (-0.86f, 0.6f)])
            tail.At(0, 0.28f, z).Sides(4).TurnAlong(new(0, 1, -0.3f), (0, 0.045f * size, Horn), (0.14f * size, 0, Ivory));
    }

    void Crown()
    {
        // The neck bends between two bones: the blend runs from 0 at Z 0.2 to 1 at Z 0.45, so the
        // ring at Z 0.33 gets about half before smoothing.
        On(Holds.Blend(Holds.Only(Hips), Holds.Only(Head.Parent!), at => Ease.Smooth((at.Z - 0.2f) / 0.25f))).Sides(10)
            .Tube(DarkHide, (0, 0.38f, 0.15f, 0.17f), (0, 0.45f, 0.33f, 0.15f), (0, 0.55f, 0.48f, 0.15f), (0, 0.58f, 0.55f, 0));
        // Paint has to come before Warp. It picks the underside by heights below -0.13, and once
        // Warp has flattened the skull at -0.1 no point lies that low.
        Face.Egg(default, Skull.Radius, DarkHide, Hide)
            .Paint(Gullet, at => (-0.13f - at.Y) * 70)
            .Warp(at => at with { Y = float.Max(at.Y, -0.1f) });
        Face.Curved.Sides(12)
            .Tube(Horn, (0, -0.005f, 0.17f, 0.1f), (0, -0.025f, 0.255f, 0.088f), (0, -0.1f, 0.32f, 0.045f), (0, -0.2f, 0.3f, 0));
        // The lower jaw is cut flat the other way, at height 0, and again painted first, while its
        // top still reaches 0.09.
        From(Jaw).Egg(new(0, -0.02f, 0.17f), new(0.19f, 0.11f, 0.23f), Horn)
            .Paint(Gullet, at => (at.Y - 0.02f) * 70)
            .Warp(at => at with { Y = float.Min(at.Y, 0) });
        LiddedEyes(0.095f, Flame, DarkHide, droop: -0.35f);
    }

    void Boat()
    {
        (float Y, float Size)[] planks = [(0, 1), (0.1f, 0.93f), (0.19f, 0.8f), (0.27f, 0.6f), (0.32f, 0.1f)];
        for (var i = 0; i + 1 < planks.Length; i++)
        {
            var (low, high) = (planks[i], planks[i + 1]);
            var color = i == 0 ? DarkRed : Mix(Hull, PaleHull, i * 0.3f);
            // Each band ends narrower than the next begins, so the planks overlap in steps: the
            // first closes at 0.35 * 0.93 = 0.326 and the second opens at 0.37 * 0.93 = 0.344.
            Deck.Sides(12)
                .Turn((low.Y, 0, 0, Sole), (low.Y, 0.37f * low.Size, 0.4f + 0.3f * low.Size, Paled(color, 0.15f)),
                    (high.Y, 0.35f * high.Size, 0.38f + 0.3f * high.Size, color))
                .Warp(Sheer).Faceted();
        }
        foreach (var end in (float[])[1, -1])
        {
            Deck.Sides(4).Tube(Hull, (0, -0.03f, 0.73f * end, 0.03f), (0, 0.18f, 0.66f * end, 0.035f), (0, 0.33f, 0.45f * end, 0.035f),
                (0, 0.34f, 0, 0.035f)).Warp(Sheer);
        }
        foreach (var (z, length) in ((float, float)[])[(-0.42f, 0.36f), (-0.33f, 0.26f), (0.05f, 0.22f), (0.27f, 0.32f), (0.36f, 0.23f)])
        {
            // The root lies on the outline of the lowest plank, 0.37 wide and 0.7 long (0.49 is
            // 0.7 squared); Z -0.42 gives 0.37 * 0.8 = 0.296. Beyond 0.7 the root would be NaN.
            // Sheer is applied by hand, because the leaf itself is not warped.
            var rim = Sheer(new(0.37f * float.Sqrt(1 - z * z / 0.49f), 0.1f, z));
            Deck.Leaf(rim, rim + new Vector3(0.12f, -length, 0), 0.045f, Vector3.UnitX, Moss, PaleMoss).Mirrored();
        }
    }

    void Mast()
    {
        // Splinters the broken top: the rings at 0.42 lie above the limit of 0.38 and rise by 0 to
        // 0.1 depending on their place, while the ring at 0.36 stays put.
        Deck.At(0, 0.25f, -0.1f).Sides(6)
            .TurnAlong(new(0, 1, -0.22f), (0, 0.05f, Hull), (0.36f, 0.042f, PaleHull), (0.42f, 0.04f, Horn), (0.42f, 0, Horn))
            .Warp(at => at + Vector3.UnitY * (at.Y > 0.38f ? 0.05f + 0.05f * float.Sin(at.X * 70 + at.Z * 90) : 0));
        // The beam passes Z 0.14 at a height of about 0.66, which is where the lantern hangs. Move
        // the two together.
        Deck.Sides(4).Tube(Hull, (0, 0.54f, -0.3f, 0.022f), (0, 0.67f, 0.17f, 0.02f));
        Hanging("Lantern", Deck.At(0, 0.66f, 0.14f)).Sides(6)
            .Turn((-0.24f, 0, Sole), (-0.23f, 0.06f, Sole), (-0.21f, 0.05f, Sole), (-0.21f, 0.05f, Shell), (-0.1f, 0.068f, Shaded(Cold)),
                (-0.1f, 0.085f, Sole), (-0.05f, 0.008f, Sole), (0, 0.008f, Sole))
            .Faceted();
    }

    /// <summary>Narrows the hull towards its ends, and tips it towards the tail.</summary>
    static Vector3 Sheer(Vector3 at) => new(at.X * (1 - 0.7f * at.Z * at.Z), at.Y + 0.2f * at.Z - 0.1f * at.Z * at.Z, at.Z * 0.92f);
}
