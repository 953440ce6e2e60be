/*
 * Builds the giant in either of two forms, chosen once by the lit flag. Robe, lanterns and pole
 * are drawn for both, and then the constructor adds either the hood or the open wax head. The flag
 * also decides the name and whether the lanterns on the belt shine. The stances start from those
 * of Biped and replace only the values that differ.
 */
using System.Numerics;

namespace Modelling;

/// <summary>The giant who puts the lanterns out, and hangs them on his belt.</summary>
sealed partial class Snuffer : Biped
{
    const int Violet = 0x6A6488, PaleViolet = 0xA69AD8, Shadow = 0x15122A, Pale = 0xDDE3E0, Wax = 0xFFF3DC, DarkPaper = 0x3C3558;
    const int Sleeve = 0x8378B4, Sodden = 0x4F9A94;

    readonly bool _lit;

    /// <param name="lit">With his hood down, and full of the light that he has stolen.</param>
    public Snuffer(bool lit) : base(
        new(Hip: new(0.16f, 0.95f), Shoulder: new(0.36f, 1.78f), Arm: 0.88f, Girth: new(0.42f, 0.4f),
            Skull: new(new(0, 2.15f, 0.12f), new(0.28f, 0.29f, 0.26f))),
        new(PropKind.Pole, Tip: new(0, 1, 0.36f)) { Butt = 1.25f })
    {
        // Has to be set before Lanterns, which reads it. While the base constructor runs it is
        // still false.
        _lit = lit;
        Dress();
        Lanterns();
        Pole();
        if (lit) Unhood();
        else HoodedHead();
    }

    public override string Name => _lit ? "SnufferLit" : "Snuffer";
    public override bool IsBoss => true;

    protected override float Weight => 2;
    protected override float Slump => 0.24f;

    protected override Stance Ready => base.Ready with { Lean = 7, Right = new(0.3f, -0.48f, 0.78f), Left = new(0.25f, -0.1f, 0.72f) };

    protected override Stance Limp => base.Limp with { Lean = -20, Nod = -22 };

    void Dress()
    {
        // Two rings at the same height and width change the colour without a blend, as at the hem.
        // The first ring, at 0.3 with no width, closes the robe from inside.
        Robe.Turn((0.3f, 0, Shadow), (0, 0.72f, Shadow), (0, 0.72f, Violet), (0.26f, 0.63f, Violet), (0.55f, 0.54f, Violet),
                (0.85f, 0.455f, Violet), (1.15f, 0.39f, Violet), (1.5f, 0.37f, Violet), (1.9f, 0.22f, Violet))
            .Paint(PaleViolet, at => 0.7f - float.Abs(at.Y - 1))
            .Paint(Sodden, at => 0.9f - at.Y * 2.2f)
            .Ragged(below: 0.1f, depth: 0.17f);
        // The cape goes down inside and comes back up outside. Only its rim at 1.42 lies below the
        // limit of 1.5, so the rest stays smooth when the edge is torn.
        On(Chest).Turn((1.6f, 0.3f, Shadow), (1.42f, 0.53f, Violet), (1.42f, 0.53f, PaleViolet), (1.68f, 0.49f, PaleViolet),
            (1.87f, 0.39f, Paled(PaleViolet, 0.15f)), (1.99f, 0.15f, PaleViolet)).Ragged(below: 1.5f, depth: 0.15f);
        // At 0.82 the width drops from 0.19 to 0.04 in one step, which leaves a wide dark cuff
        // with a thin wrist coming out of it.
        Arms((-0.1f, 0, PaleViolet), (0, 0.12f, PaleViolet), (0.3f, 0.115f, Sleeve), (0.5f, 0.125f, Sleeve), (0.82f, 0.19f, Sleeve),
            (0.82f, 0.19f, Shadow), (0.82f, 0.04f, Shadow), (0.82f, 0.04f, Pale), (0.97f, 0.04f, Pale));
        Hand.Sides(8).Egg(default, new(0.085f, 0.1f, 0.06f), Pale, axis: AlongArm).Mirrored();
        foreach (var z in (float[])[-0.09f, 0, 0.09f])
        {
            var knuckle = AlongArm * 0.13f + new Vector3(0, 0, z * 0.7f);
            Hand.Sides(5).Tube((default, 0.035f, Pale), (knuckle, 0.024f, Pale), (knuckle - new Vector3(0.1f, 0.2f, 0), 0, White))
                .Mirrored();
        }
    }

    void Lanterns()
    {
        Belt(Trunk, 1.14f, new(0.415f), 0.07f, Brass);
        var (edge, middle) = _lit ? (Ember, PaleFlame) : (Shadow, DarkPaper);
        // The string ends on the belt: 0.94 + 0.2 = 1.14 is the belt's height, and 0.52 - 0.11 =
        // 0.41 lies just within its radius of 0.415. The sine lifts or lowers a lantern by up to
        // 0.04, string included.
        foreach (var way in Pen.Round(7, 0.1f))
        {
            var lantern = On(Hips).At(way * 0.52f + Vector3.UnitY * (0.94f + 0.04f * float.Sin(way.X * 9))).Sides(8);
            // Just the paper shines in the lit form; string and frame stay on the ordinary pen.
            var paper = _lit ? lantern.Bright : lantern;
            lantern.Sides(4).Tube((new(0, 0.09f, 0), 0.01f, Brass), (Vector3.UnitY * 0.2f - way * 0.11f, 0.01f, Brass));
            lantern.Sides(6).Turn((-0.125f, 0, Brass), (-0.115f, 0.055f, Brass), (0.115f, 0.055f, Gold), (0.125f, 0, Gold));
            paper.Turn((-0.095f, 0.055f, edge), (-0.04f, 0.1f, middle), (0.04f, 0.1f, middle), (0.095f, 0.055f, edge));
            // Lanterns further than 0.1 towards positive X keep their bright paper but get no
            // glow.
            if (_lit && way.X < 0.1f) Glow(lantern, 0.7f, warm: true);
        }
    }

    void HoodedHead()
    {
        Hood(PaleViolet, Paled(PaleViolet), Shadow);
        Slits(27, 0, 0.27f, 0.1f);
        Loose("Peak", Face, 1, new(0, 0.3f, -0.1f), new(0, 0.47f, -0.24f), new(0, 0.42f, -0.55f)).Curved.Sides(12)
            .Tube(PaleViolet, (0, 0.13f, -0.06f, 0.29f), (0, 0.35f, -0.13f, 0.19f), (0, 0.47f, -0.32f, 0.085f), (0, 0.38f, -0.56f, 0))
            .Warp(Backwards);
        Glow(Face, 1.5f, warm: false);
    }

    /// <summary>
    /// The shaft ends at -1.25, which has to agree with Butt in the constructor, and the cone hangs
    /// at the end of the hook, at Z 0.36 like Tip.
    /// </summary>
    void Pole()
    {
        InHand.Sides(6).Tube(Leather, (0, -1.25f, 0, 0), (0, -1.24f, 0, 0.028f), (0, 1.05f, 0, 0.028f));
        InHand.Curved.Sides(6)
            .Tube(Gold, (0, 1, 0, 0.038f), (0, 1.22f, 0.03f, 0.026f), (0, 1.34f, 0.19f, 0.022f), (0, 1.26f, 0.36f, 0.018f));
        // The last ring leads from the rim back up inside to -0.2, so the snuffer looks hollow and
        // dark from below.
        Hanging("Cone", InHand.At(0, 1.27f, 0.36f)).Sides(14).Turn((0.03f, 0, Gold), (0, 0.04f, Gold), (-0.05f, 0.025f, Brass),
            (-0.4f, 0.17f, Paled(Gold)), (-0.41f, 0.19f, Brass), (-0.45f, 0.195f, Gold), (-0.2f, 0, Shadow));
    }
}
