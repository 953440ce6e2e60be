using System.Numerics;

namespace Modelling;

/// <summary>The giant who puts the lanterns out, and hangs them on his belt.</summary>
sealed class Snuffer : Biped
{
    const int Violet = 0x6A6488, PaleViolet = 0xA199C6, Shadow = 0x15122A, Pale = 0xDDE3E0, Wax = 0xFFF3DC, DarkPaper = 0x3C3558;

    readonly bool _lit;

    /// <param name="lit">With his hood down, and full of the light that he has stolen.</param>
    public Snuffer(bool lit) : base(
        new(Hip: new(0.16f, 0.95f), Shoulder: new(0.36f, 1.78f), Arm: 0.88f, Girth: new(0.42f, 0.4f),
            Skull: new(new(0, 2.15f, 0.12f), new(0.28f, 0.29f, 0.26f))),
        new(PropKind.Pole, Tip: new(0, 1, 0.36f)) { Butt = 1.25f })
    {
        _lit = lit;
        Dress();
        Lanterns();
        Pole();
        if (lit) WaxHead();
        else HoodedHead();
    }

    public override string Name => _lit ? "SnufferLit" : "Snuffer";

    protected override float Weight => 2;
    protected override float Slump => 0.24f;

    protected override Stance Ready => base.Ready with { Lean = 7, Right = new(0.3f, -0.35f, 0.8f), Left = new(0.3f, -0.8f, 0.35f) };

    void Dress()
    {
        Robe.Turn((0.3f, 0, Shadow), (0, 0.72f, Shadow), (0, 0.72f, Violet), (0.26f, 0.63f, Violet), (0.55f, 0.54f, Violet),
                (0.85f, 0.455f, Violet), (1.15f, 0.39f, Violet), (1.5f, 0.37f, Violet), (1.9f, 0.22f, Violet))
            .Paint(PaleViolet, at => 0.7f - float.Abs(at.Y - 1))
            .Ragged(below: 0.1f, depth: 0.17f);
        On(Chest).Turn((1.6f, 0.3f, Shadow), (1.42f, 0.53f, Violet), (1.42f, 0.53f, PaleViolet), (1.68f, 0.49f, PaleViolet),
            (1.87f, 0.39f, Paled(PaleViolet, 0.15f)), (1.99f, 0.15f, PaleViolet)).Ragged(below: 1.5f, depth: 0.15f);
        Arms((-0.1f, 0, PaleViolet), (0, 0.12f, PaleViolet), (0.3f, 0.115f, Violet), (0.5f, 0.125f, Violet), (0.82f, 0.19f, Violet),
            (0.82f, 0.19f, Shadow), (0.82f, 0.04f, Shadow), (0.82f, 0.04f, Pale), (0.97f, 0.04f, Pale));
        Hand.Sides(8).Egg(default, new(0.085f, 0.1f, 0.06f), Pale, axis: AlongArm).Mirrored();
        foreach (var z in (float[])[-0.09f, 0, 0.09f])
        {
            var knuckle = AlongArm * 0.13f + new Vector3(0, 0, z * 0.7f);
            Hand.Sides(5).Tube((default, 0.035f, Pale), (knuckle, 0.024f, Pale), (knuckle - new Vector3(0.1f, 0.2f, 0), 0, White)).Mirrored();
        }
        if (!_lit) return;
        foreach (var way in Pen.Round(7, 0.3f)) Crack(way);
    }

    /// <summary>A shining zigzag up the robe.</summary>
    void Crack(Vector3 way)
    {
        var across = Vector3.Cross(way, Vector3.UnitY) * float.Sign(way.Z);
        Robe.Bright.Sides(4).Tube(At(0.16f, 0), At(0.3f, 0.05f), At(0.42f, -0.04f), At(0.58f, 0.04f), At(0.78f + 0.1f * way.X, -0.02f));

        (Vector3, float, int) At(float y, float aside) =>
            (way * (0.712f - 0.305f * y) + across * aside + Vector3.UnitY * y, 0.044f - 0.05f * y, Mix(PaleFlame, Ember, y * 1.3f));
    }

    void Lanterns()
    {
        Belt(Trunk, 1.14f, new(0.415f), 0.07f, Brass);
        var (edge, middle) = _lit ? (Ember, PaleFlame) : (Shadow, DarkPaper);
        foreach (var way in Pen.Round(7, 0.1f))
        {
            var lantern = On(Hips).At(way * 0.52f + Vector3.UnitY * (0.94f + 0.04f * float.Sin(way.X * 9))).Sides(8);
            var paper = _lit ? lantern.Bright : lantern;
            lantern.Sides(4).Tube((new(0, 0.09f, 0), 0.01f, Brass), (Vector3.UnitY * 0.2f - way * 0.11f, 0.01f, Brass));
            lantern.Sides(6).Turn((-0.125f, 0, Brass), (-0.115f, 0.055f, Brass), (0.115f, 0.055f, Gold), (0.125f, 0, Gold));
            paper.Turn((-0.095f, 0.055f, edge), (-0.04f, 0.1f, middle), (0.04f, 0.1f, middle), (0.095f, 0.055f, edge));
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

    void WaxHead()
    {
        On(Chest).At(0, 1.9f, 0.03f).TurnAlong(new(0, 1, 0.35f),
            (-0.05f, 0.3f, Violet), (0.03f, 0.4f, PaleViolet), (0.11f, 0.35f, Paled(PaleViolet)), (0.05f, 0.15f, Shadow));
        On(Chest).Curved.Sides(10).Tube(PaleViolet, (0, 2.02f, -0.18f, 0.16f), (0, 1.83f, -0.36f, 0.16f), (0, 1.5f, -0.52f, 0));
        Face.Sides(16).Egg(default, Skull.Radius, Mix(Wax, Flame, 0.6f), Wax);
        Face.Sides(16).Turn((0.08f, 0.25f, Wax), (0.2f, 0.255f, Wax), (0.25f, 0.275f, White), (0.29f, 0.24f, White), (0.26f, 0, PaleCold));
        var fire = Loose("Flame", Face, 1.5f, new(0, 0.27f, 0), new(0, 0.42f, 0), new(0, 0.56f, 0)).At(0, 0.27f, 0).Bright.Sides(6);
        foreach (var way in Pen.Round(10))
        {
            var length = 0.08f + 0.15f * (1 - way.Z) * (1.1f + 0.5f * float.Sin(way.X * 11));
            Face.At(way * 0.262f + Vector3.UnitY * 0.25f).Sides(6)
                .TurnAlong(-Vector3.UnitY, (0, 0.04f, White), (length * 0.6f, 0.028f, Wax), (length, 0.042f, White), (length + 0.04f, 0, Wax));
        }
        foreach (var way in Pen.Round(6, 0.2f)) Tongue(fire.At(way * 0.18f), Vector3.UnitY + way * 0.3f, 0.22f);
        Tongue(fire, Vector3.UnitY, 0.34f);
        Spot(Face.Bright.Sides(10), 27, 0, 0.3f, 0.24f, Shadow).Warp(at => at + Vector3.UnitY * (at.X - 0.13f) * 0.4f).Mirrored();
        Slits(27, 0, 0.2f, 0.1f, lift: 0.04f);
        Line(Face, Shadow, 0.045f, (-24, -36), (-14, -27), (0, -31), (14, -27), (24, -36));
        Mouth(-33, 0.3f, 0.24f, Shadow);
        Glow(Face.At(0, 0.4f, 0), 1.4f, warm: false, sparks: true);
    }

    static void Tongue(Pen pen, Vector3 up, float height) =>
        pen.TurnAlong(up, (0, 0.12f, PaleCold), (0.2f, 0.27f, PaleCold), (0.45f, 0.22f, Cold), (0.72f, 0.1f, Cold), (1.1f, 0, Cold))
            .Warp(at => (at + Vector3.UnitZ * 0.1f * float.Sin(at.Y * 6)) * height);

    void Pole()
    {
        InHand.Sides(6).Tube(Leather, (0, -1.25f, 0, 0), (0, -1.24f, 0, 0.028f), (0, 1.05f, 0, 0.028f));
        InHand.Curved.Sides(6).Tube(Gold, (0, 1, 0, 0.038f), (0, 1.22f, 0.03f, 0.026f), (0, 1.34f, 0.19f, 0.022f), (0, 1.26f, 0.36f, 0.018f));
        Hanging("Cone", InHand.At(0, 1.27f, 0.36f)).Sides(14).Turn((0.03f, 0, Gold), (0, 0.04f, Gold), (-0.05f, 0.025f, Brass),
            (-0.4f, 0.17f, Paled(Gold)), (-0.41f, 0.19f, Brass), (-0.45f, 0.195f, Gold), (-0.2f, 0, Shadow));
    }
}
