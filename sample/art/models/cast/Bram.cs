/*
 * Gives the biped skeleton a stout body, a bearded head under a hat, and an oar. The measures
 * passed to the base constructor set the joints and the room kept clear around the trunk; the
 * shapes are then drawn over them in matching numbers. Body heights count from the ground, those
 * of the head from the skull's middle, and those of the oar from the grip. A change to a measure
 * therefore has to be carried into the profiles by hand.
 */
using System.Numerics;

namespace Modelling;

/// <summary>The ferryman: a barrel of a man under a straw hat, with the oar that he has never been seen without.</summary>
sealed class Bram : Biped
{
    const int Ochre = 0xD39A3E, PaleOchre = 0xF0BE5C, Apron = 0x8A5634, Rust = 0xC9562B, PaleRust = 0xEA8040;
    const int Blue = 0x4E5580, Straw = 0xF3DB94, Ash = 0xDDB37C;

    /// <summary>
    /// The butt of 0.8 lets the oar slide 0.66 through the hand, the cap in LongestSlide, as 0.8 -
    /// 0.12 would allow 0.68.
    /// </summary>
    public Bram() : base(
        new(Hip: new(0.14f, 0.44f), Shoulder: new(0.32f, 1.1f), Arm: 0.56f, Girth: new(0.33f, 0.3f),
            Skull: new(new(0, 1.4f, 0.07f), new(0.195f, 0.18f, 0.185f))),
        new(PropKind.Pole, Tip: new(0, 0.85f, 0)) { Butt = 0.8f })
    {
        Dress();
        Crown();
        Oar();
    }

    protected override float Weight => 1.5f;

    protected override Stance Ready => base.Ready with { Right = new(0.2f, -0.42f, 0.88f), Left = new(0.3f, -0.8f, 0), Pitch = 17 };

    void Dress()
    {
        // The profile starts at 0.42 and drops to 0.35 before it climbs, which leaves a dark
        // hollow under the coat. Two rows with equal measures but different colours make a sharp
        // edge instead of a blend.
        Coat.Turn(
            (0.42f, 0, 0, Sole), (0.35f, 0.29f, 0.26f, Apron), (0.35f, 0.29f, 0.26f, Ochre), (0.48f, 0.29f, 0.265f, Ochre),
            (0.62f, 0.3f, 0.28f, Ochre), (0.78f, 0.335f, 0.31f, Ochre), (0.94f, 0.35f, 0.31f, PaleOchre), (1.1f, 0.33f, 0.275f, PaleOchre),
            (1.22f, 0.24f, 0.2f, PaleOchre), (1.29f, 0, 0, Ochre));
        Coat.Arc(130).Sides(8).Turn(
            (0.27f, 0.31f, 0.29f, Leather), (0.35f, 0.308f, 0.282f, Apron), (0.48f, 0.305f, 0.282f, Apron), (0.62f, 0.312f, 0.293f, Apron));
        // The bib keeps 0.015 outside the coat at each of its four heights. Widen the coat and
        // this must grow too, or it sinks in.
        Trunk.Arc(70).Sides(4).Turn(
            (0.62f, 0.315f, 0.295f, Apron), (0.78f, 0.35f, 0.325f, Apron), (0.94f, 0.365f, 0.325f, Apron), (1.1f, 0.345f, 0.29f, Apron));
        Belt(Trunk, 0.62f, new(0.322f, 0.303f), 0.06f, Ivory);
        Knot(Trunk.At(-0.27f, 0.62f, -0.19f), 0.045f, Ivory);
        Arms((-0.22f, 0, PaleOchre), (-0.14f, 0.085f, PaleOchre), (0.05f, 0.125f, PaleOchre), (0.33f, 0.11f, Ochre), (0.33f, 0.11f, Straw),
            (0.38f, 0.125f, Straw), (0.46f, 0.11f, Straw), (0.46f, 0.08f, Cheek), (0.65f, 0.1f, Skin), (0.92f, 0.068f, Skin));
        Mittens(0.085f, Skin);
        Legs((0, 0.12f, Blue), (0.5f, 0.105f, Blue), (0.62f, 0.09f, Blue), (0.62f, 0.11f, Wood), (1.05f, 0.085f, Leather));
        Shoes(0.1f, 0.16f, Leather);
    }

    void Crown()
    {
        Face.Sides(18).Egg(default, Skull.Radius, Skin);
        // Set back by 0.06, the hair ends at 0.1 in front, inside the skull's 0.185, but stands
        // out behind it.
        Face.Egg(new(0, 0, -0.06f), new(0.2f, 0.17f, 0.16f), Rust);
        Face.Egg(new(0, -0.19f, 0.1f), new(0.21f, 0.17f, 0.18f), Rust, PaleRust);
        foreach (var left in (float[])[-60, -30, 0, 30, 60])
        {
            // The locks draw together, as tips keep three quarters of their root's angle, and the
            // outer ones hang less: 0.38 at the middle, 0.28 at 60 degrees.
            var tip = Skull.On(left * 0.75f, -20) + new Vector3(0, -0.38f + float.Abs(left) / 600, 0.15f);
            Face.Leaf(Skull.On(left, -45, 0.1f), tip, 0.075f, Skull.Normal(left, 0), PaleRust, Rust);
        }
        Face.Curved.Tube(PaleRust, (0, -0.06f, 0.22f, 0.025f), (0.08f, -0.085f, 0.235f, 0.042f), (0.18f, -0.06f, 0.2f, 0)).Mirrored();
        Face.Sides(10).Ball(Skull.On(0, -2, 0.025f), 0.048f, Cheek, Mix(Cheek, Skin, 0.5f));
        Face.Ball(Skull.On(88, 0), 0.04f, Skin).Mirrored();
        Eyes(27, 11, 0.85f);
        Line(Face, Rust, 0.11f, (12, 29), (22, 31), (34, 30), (46, 23)).Mirrored();
        Mouth(-31, 0.28f, 0.24f, lift: 0.66f);
        Hat(0.14f, -0.03f).TurnAlong(new(0, 1, -0.16f),
            (0.02f, 0, Ochre), (-0.025f, 0.41f, PaleOchre), (-0.008f, 0.42f, Straw), (0.02f, 0.3f, Straw), (0.035f, 0.19f, PaleOchre),
            (0.035f, 0.19f, Red), (0.075f, 0.182f, Red), (0.075f, 0.182f, Straw), (0.13f, 0.165f, Straw), (0.15f, 0, Paled(Straw)));
    }

    void Oar()
    {
        // The lower end at -0.8 has to agree with the butt given to the constructor, which limits
        // the slide.
        InHand.Sides(8).Turn((-0.8f, 0, Ash), (-0.79f, 0.035f, Ash), (-0.7f, 0.026f, Ash), (0.5f, 0.028f, Ash));
        InHand.Sides(8).Turn((0.14f, 0.028f, Leather), (0.15f, 0.037f, Leather), (0.29f, 0.037f, Leather), (0.3f, 0.028f, Leather));
        // The blade starts at 0.45, before the shaft ends at 0.5, so the two overlap. It stays
        // thin in x and widens in z.
        InHand.Sides(10).Turn(
            (0.45f, 0.028f, 0.028f, Ash), (0.6f, 0.028f, 0.085f, Ash), (0.76f, 0.026f, 0.118f, Ash), (0.76f, 0.026f, 0.118f, White),
            (0.8f, 0.026f, 0.122f, White), (0.8f, 0.026f, 0.122f, Red), (1.03f, 0.022f, 0.125f, Red), (1.1f, 0.016f, 0.085f, Red),
            (1.12f, 0, 0, Red));
    }
}
