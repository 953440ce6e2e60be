/*
 * Builds a thin reed figure on stilts that carries two sickles. The constructor gives Biped the
 * proportions and a paired one-handed prop, then draws body and limbs, head and weapons in turn.
 * Layers of reeds hide the joins between hips, trunk and chest, and leaves on a loose peak do the
 * same for the hood. Parts drawn for one side are mirrored, the sickles included.
 */
using System.Numerics;

namespace Modelling;

/// <summary>The reed stalker: a sheaf of reeds on stilts, with a sickle in each hand.</summary>
sealed class Stalker : Biped
{
    const int Dry = 0xA8A35A, PaleDry = 0xDAD284, Green = 0x56703F, PaleGreen = 0x8FB058, Shadow = 0x141E22, Cane = 0xBE9058;

    public Stalker() : base(
        new(Hip: new(0.09f, 1), Shoulder: new(0.17f, 1.48f), Arm: 0.66f, Girth: new(0.24f, 0.22f),
            Skull: new(new(0, 1.69f, 0.06f), new(0.165f, 0.165f, 0.15f))),
        new(PropKind.OneHand, Tip: new(0, 0.36f, 0.2f)) { Paired = true })
    {
        Reeds();
        Crown();
        Sickles();
    }

    /// <summary>
    /// Keeps what Biped sets and replaces just these values. The feet stand 0.38 apart, from 0.18
    /// to -0.2.
    /// </summary>
    protected override Stance Ready => base.Ready with
    {
        Crouch = 0.05f, Shift = -0.06f, Lean = 22, Nod = -8, LeftFoot = new(0.18f), RightFoot = new(-0.2f),
        Right = new(0.45f, -0.8f, 0.1f), Left = new(0.25f, -0.4f, 0.35f), Pitch = 80, LeftPitch = 25,
    };

    void Reeds()
    {
        Trunk.Sides(10).Turn((0.92f, 0, Shadow), (0.9f, 0.17f, Shaded(Green)), (1.3f, 0.15f, Green), (1.58f, 0.08f, Dry));
        // The three fringes overlap like thatch: the second ends at 0.96, below the top of the
        // first at 1.16, and the third at 1.24, below 1.38. They hang on different bones, so a
        // shorter fringe could open a gap when the body bends.
        Fringe(On(Hips), 14, (1.16f, 0.12f), (0.68f, 0.3f), Green, PaleGreen);
        Fringe(Trunk, 14, (1.38f, 0.12f), (0.96f, 0.31f), Green, Mix(PaleGreen, PaleDry, 0.5f));
        Fringe(On(Chest), 14, (1.58f, 0.09f), (1.24f, 0.33f), Dry, PaleDry);
        // The short swellings at 0.5 and 0.8, between rings of nearly equal width, make the knots
        // of the cane.
        Legs((0, 0.04f, Green), (0.44f, 0.033f, Cane), (0.5f, 0.056f, PaleDry), (0.56f, 0.033f, Cane), (0.78f, 0.03f, Cane),
            (0.8f, 0.042f, PaleDry), (0.82f, 0.03f, Cane), (1.03f, 0.028f, Cane));
        // Two toes point forward and one back. The middle of a toe is at half its reach and 0.04
        // high, so the first passes through X 0.04 and Z 0.095.
        foreach (var toe in (Vector3[])[new(0.08f, 0, 0.19f), new(-0.06f, 0, 0.2f), new(0, 0, -0.12f)])
            Foot.Sides(4).Tube(Dry, (0, 0.07f, 0, 0.03f), (toe.X / 2, 0.04f, toe.Z / 2, 0.024f), (toe.X, 0, toe.Z, 0)).Mirrored();
        Arms((-0.05f, 0, Cane), (0, 0.038f, Cane), (0.44f, 0.028f, Cane), (0.5f, 0.044f, PaleDry),
            (0.56f, 0.028f, Cane), (0.95f, 0.03f, Cane));
        Mittens(0.048f, PaleDry);
        // The three cattails share this pen, so they move as one bundle.
        var back = Pack(new(0, 1.35f, -0.16f));
        Cattail(back, new(-0.12f, 0.52f, -0.36f), 0.036f);
        Cattail(back, new(0.05f, 0.62f, -0.26f), 0.036f);
        Cattail(back, new(0.12f, 0.36f, -0.42f), 0.036f);
    }

    void Crown()
    {
        Hood(Dry, PaleDry, Shadow);
        Slits(27, -2, 0.22f, 0.2f);
        var peak = Loose("Peak", Face, 1, new(0, 0.2f, -0.03f), new(0, 0.33f, -0.07f), new(0, 0.45f, -0.14f));
        peak.Sides(10)
            .Tube((new(0, 0.1f, -0.02f), 0.175f, Dry), (new(0, 0.22f, -0.035f), 0.11f, Dry), (new(0, 0.33f, -0.07f), 0.045f, PaleDry));
        peak.At(0, 0.31f, -0.064f).Sides(8).TurnAlong(new(0, 1, -0.35f), (-0.025f, 0.068f, CattailBrown), (0.02f, 0.052f, CattailBrown));
        foreach (var way in Pen.Round(11))
        {
            // The reeds over the face are cut short.
            var tip = way.Z > 0.6f ? way * 0.24f + new Vector3(0, 0.07f, 0) : way * 0.33f - new Vector3(0, 0.12f, 0.02f);
            // The leaf faces the way it points, so its broad side is turned outwards all round the
            // head.
            peak.Leaf(way * 0.05f + new Vector3(0, 0.31f, -0.06f), tip, 0.07f, way, Dry, PaleDry);
        }
        foreach (var way in Pen.Round(5))
            peak.Leaf(new(0, 0.3f, -0.06f), way * 0.07f + new Vector3(0, 0.43f, -0.12f), 0.03f, way, Dry, PaleDry);
        Glow(Face, 0.9f, warm: false);
    }

    /// <summary>
    /// Mirrored puts grip and blade into the other hand as well, as Paired in the constructor calls
    /// for.
    /// </summary>
    void Sickles()
    {
        InHand.Sides(6).Turn((-0.1f, 0, CattailBrown), (-0.09f, 0.022f, CattailBrown), (0.12f, 0.02f, CattailBrown)).Mirrored();
        // The blade is a tube pressed flat: at its widest, 0.05 becomes 0.015 across X, while the
        // width in the plane of the curve stays.
        InHand.Curved.Sides(4)
            .Tube(Ivory, (0, 0.1f, 0, 0.02f), (0, 0.23f, -0.05f, 0.04f), (0, 0.38f, 0.01f, 0.05f), (0, 0.43f, 0.17f, 0.038f),
                (0, 0.33f, 0.33f, 0))
            .Warp(at => at with { X = at.X * 0.3f })
            .Mirrored();
    }
}
