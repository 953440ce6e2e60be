/*
 * Builds a round bell keeper in a robe, with a bell in his hand. The constructor gives Biped the
 * proportions and a one-handed prop, then draws clothes and limbs, the face and the bell. Features
 * of the face are placed by angles on the skull, so they follow its size, while robe, belt and
 * beads are fitted to each other by plain numbers.
 */
using System.Numerics;

namespace Modelling;

/// <summary>The bell keeper: nearly a ball, in a plum robe, with a bell as large as his head.</summary>
sealed class Tolle : Biped
{
    const int Plum = 0x8A4F9E, PalePlum = 0xBE7AD0;

    public Tolle() : base(
        new(Hip: new(0.13f, 0.34f), Shoulder: new(0.28f, 0.76f), Arm: 0.46f, Girth: new(0.36f, 0.35f),
            Skull: new(new(0, 1.09f, 0.04f), new(0.225f, 0.21f, 0.215f))),
        new(PropKind.OneHand, Tip: new(0, 0.3f, 0)))
    {
        Dress();
        Crown();
        Bell();
    }

    protected override float Weight => 1.25f;

    protected override Stance Ready => base.Ready with { Right = new(0.22f, -0.08f, 0.97f), Left = new(0.4f, -0.6f, 0.1f), Pitch = 148 };

    void Dress()
    {
        Robe.Turn((0.06f, 0, Shaded(Plum)), (0.035f, 0.3f, Brass), (0.035f, 0.3f, Gold), (0.085f, 0.325f, Gold), (0.085f, 0.325f, Plum),
            (0.2f, 0.385f, Plum), (0.34f, 0.42f, Plum), (0.48f, 0.42f, Mix(Plum, PalePlum, 0.5f)), (0.62f, 0.385f, PalePlum),
            (0.76f, 0.315f, PalePlum), (0.87f, 0.21f, PalePlum), (0.93f, 0.1f, Plum));
        // Both edges of the belt lie inside the robe, 0.41 against 0.42 below and 0.40 against
        // 0.41 above, so no open rim shows. A wider robe needs a wider belt.
        Robe.Turn((0.38f, 0.41f, Brass), (0.39f, 0.438f, Gold), (0.5f, 0.434f, Paled(Gold)), (0.52f, 0.4f, Brass));
        Knot(Trunk.At(-0.4f, 0.45f, -0.2f), 0.06f, Gold);
        Arms((-0.2f, 0, PalePlum), (-0.05f, 0.085f, PalePlum), (0.3f, 0.1f, Plum), (0.5f, 0.115f, Plum), (0.78f, 0.15f, Plum),
            (0.78f, 0.15f, Ivory), (0.87f, 0.158f, Ivory), (0.875f, 0, Shaded(Plum)));
        Mittens(0.058f, Skin);
        Foot.Sides(8).Egg(new(0, 0.035f, 0.13f), new(0.075f, 0.035f, 0.14f), DarkRed, Red).Mirrored();
        foreach (var way in Pen.Round(16))
        {
            // The string of beads sags in front: there sag is 1.3, which gives radius 0.32 and
            // height 0.82. Behind Z -0.3 it is zero, and the beads stay at 0.225 and 0.915.
            var sag = float.Max(way.Z + 0.3f, 0);
            On(Chest).Sides(6).Ball(way * (0.225f + 0.075f * sag) + new Vector3(0, 0.915f - 0.07f * sag, 0), 0.045f, DarkRed, Ember);
        }
    }

    void Crown()
    {
        Face.Sides(20).Egg(default, Skull.Radius, Skin, Paled(Skin));
        Face.Sides(8).Egg(Skull.On(88, -12), new(0.025f, 0.065f, 0.04f), Cheek, Skin).Mirrored();
        Face.Sides(8).Ball(Skull.On(0, -10), 0.032f, Cheek, Skin);
        Eyes(26, 0, 0.8f);
        Cheeks(40, -18);
        Smile(-27, 12);
        // The lift grows from 0.012 to 0.05 along the strand, so its thin end stands off the skin.
        Face.Curved.Sides(6).Tube(
            (Skull.On(10, 20), 0.012f, White), (Skull.On(26, 23, 0.012f), 0.032f, White), (Skull.On(46, 16, 0.03f), 0.028f, White),
            (Skull.On(58, -4, 0.05f), 0, White)).Mirrored();
    }

    void Bell()
    {
        InHand.Sides(6).Turn((-0.13f, 0, Red), (-0.1f, 0.034f, Red), (-0.06f, 0.02f, Wood), (0.08f, 0.024f, Wood));
        // The narrow end is at the handle and the mouth at 0.385. The last two rings turn inwards
        // and back to 0.2, which hollows the bell.
        InHand.Turn((0.06f, 0, Brass), (0.075f, 0.075f, Gold), (0.13f, 0.118f, Paled(Gold, 0.45f)), (0.25f, 0.135f, Gold),
            (0.25f, 0.143f, Brass), (0.28f, 0.15f, Brass), (0.28f, 0.145f, Gold), (0.35f, 0.195f, Paled(Gold)), (0.385f, 0.205f, Brass),
            (0.385f, 0.175f, Brass), (0.2f, 0, Sole));
        // The clapper reaches from 0.355 to 0.445 and so shows beyond the mouth.
        InHand.Ball(new(0, 0.4f, 0), 0.045f, Brass);
    }
}
