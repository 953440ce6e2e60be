/*
 * Draws what the lit form has in place of the hood. The constructor calls Unhood last, when the
 * robe is already there, and Unhood lays the collar and the folded hood, runs a ring of cracks up
 * the robe and ends with WaxHead. WaxHead builds the candle, its drips, the face and the flames,
 * which share the shape in Tongue.
 */
using System.Numerics;

namespace Modelling;

// His second form: the hood down, a head of wax with a crown of flames, and light breaking through the robe.
sealed partial class Snuffer
{
    void Unhood()
    {
        On(Chest).At(0, 1.9f, 0.03f).TurnAlong(new(0, 1, 0.35f),
            (-0.05f, 0.3f, Violet), (0.03f, 0.4f, PaleViolet), (0.11f, 0.35f, Paled(PaleViolet)), (0.05f, 0.15f, Shadow));
        On(Chest).Curved.Sides(10).Tube(PaleViolet, (0, 2.02f, -0.18f, 0.16f), (0, 1.83f, -0.36f, 0.16f), (0, 1.5f, -0.52f, 0));
        foreach (var way in Pen.Round(7, 0.3f)) Crack(way);
        WaxHead();
    }

    /// <summary>A shining zigzag up the robe.</summary>
    void Crack(Vector3 way)
    {
        // The sign makes the sideways direction point towards negative X in front and behind
        // alike. A way with Z exactly 0 would give a straight crack.
        var across = Vector3.Cross(way, Vector3.UnitY) * float.Sign(way.Z);
        // The points keep to the robe's slope: at height 0.55 the distance is 0.544, and the
        // robe's ring there is 0.54. Thickness would reach zero at height 0.9, and the highest
        // possible end is 0.88.
        Robe.Bright.Sides(4).Tube(At(0.16f, 0), At(0.3f, 0.05f), At(0.42f, -0.04f), At(0.58f, 0.04f), At(0.78f + 0.1f * way.X, -0.02f));

        (Vector3, float, int) At(float y, float aside) =>
            (way * (0.712f - 0.305f * y) + across * aside + Vector3.UnitY * y, 0.054f - 0.06f * y, Mix(PaleFlame, Ember, y * 1.3f));
    }

    void WaxHead()
    {
        Face.Sides(16).Egg(default, Skull.Radius, Mix(Wax, Flame, 0.6f), Wax);
        Face.Sides(16).Turn((0.08f, 0.25f, Wax), (0.2f, 0.255f, Wax), (0.25f, 0.275f, White), (0.29f, 0.24f, White), (0.26f, 0, PaleCold));
        var fire = Loose("Flame", Face, 1.5f, new(0, 0.27f, 0), new(0, 0.42f, 0), new(0, 0.56f, 0)).At(0, 0.27f, 0).Bright.Sides(6);
        foreach (var way in Pen.Round(10))
        {
            // Drips are shortest over the face: straight ahead the length is 0.08, straight behind
            // 0.08 + 0.3 * 1.1 = 0.41.
            var length = 0.08f + 0.15f * (1 - way.Z) * (1.1f + 0.5f * float.Sin(way.X * 11));
            Face.At(way * 0.262f + Vector3.UnitY * 0.25f).Sides(6)
                .TurnAlong(-Vector3.UnitY, (0, 0.04f, White), (length * 0.6f, 0.028f, Wax), (length, 0.042f, White),
                    (length + 0.04f, 0, Wax));
        }
        foreach (var way in Pen.Round(6, 0.2f)) Tongue(fire.At(way * 0.18f), Vector3.UnitY + way * 0.45f, 0.23f);
        Tongue(fire, Vector3.UnitY, 0.29f);
        Spot(Face.Bright.Sides(10), 27, 0, 0.3f, 0.24f, Shadow).Warp(at => at + Vector3.UnitY * (at.X - 0.13f) * 0.4f).Mirrored();
        Slits(27, 0, 0.22f, 0.13f, lift: 0.04f);
        Line(Face.Bright, Shadow, 0.07f,
            (-40, -20), (-30, -33), (-20, -26), (-10, -37), (0, -28), (10, -37), (20, -26), (30, -33), (40, -20));
        Mouth(-33, 0.42f, 0.22f, Shadow);
        Glow(Face.At(0, 0.4f, 0), 1.4f, warm: false, sparks: true);
    }

    /// <summary>
    /// The flame is shaped at unit size and scaled last, so tall and short tongues sway in the same
    /// proportion.
    /// </summary>
    static void Tongue(Pen pen, Vector3 up, float height) =>
        pen.TurnAlong(up, (0, 0.12f, PaleCold), (0.2f, 0.27f, PaleCold), (0.45f, 0.22f, Cold), (0.72f, 0.1f, Cold), (1.1f, 0, Cold))
            .Warp(at => (at + Vector3.UnitZ * 0.1f * float.Sin(at.Y * 6)) * height);
}
