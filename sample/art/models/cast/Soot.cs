/*
 * Builds a small crow with a scarf and gives it a single looping clip. The constructor passes the
 * skull and the wing joints of one side to Flier, then draws the plumage on the trunk and wings
 * and the features on the face. Tail and scarf hang on loose chains of their own, whose points
 * follow the shapes drawn on them.
 */
using System.Collections.Generic;
using System.Numerics;

namespace Modelling;

/// <summary>Wren's crow. It flies above and behind the point where she stands, and does nothing else.</summary>
sealed class Soot : Flier
{
    const int Black = 0x34365E, Sheen = 0x8FA6F5;

    public Soot() : base(middle: new(0, 1.7f, -0.7f), skull: new(new(0, 0.08f, 0.1f), new(0.1f)),
        shoulder: new(0.08f, 0.04f, 0), wrist: new(0.19f, 0.04f, 0), beatsPerSecond: 2.5f)
    {
        Plumage(From(Trunk));
        Crown();
    }

    /// <summary>
    /// Replaces the clips of the base class instead of adding to them. At 2.5 beats per second, 1.2
    /// seconds hold exactly three wing beats; keep the number whole when changing either value.
    /// </summary>
    public override IEnumerable<Clip> Clips => [Clip.Loop("Common_Idle", 1.2f, share => Walk(share, 0.4f) with { Turn = 85, Look = 25 })];

    public override bool IsPet => true;

    protected override float WingSweep => 48;

    void Plumage(Pen body)
    {
        // The sheen grows with height, from nothing at -0.11 to full at about 0.14.
        body.Egg(default, new(0.115f, 0.15f, 0.115f), Black, axis: new(0, 0.35f, 1)).Paint(Sheen, at => 0.45f + at.Y * 4);
        body.Sides(4).Tube(Gold, (0.04f, -0.09f, -0.01f, 0.012f), (0.04f, -0.13f, -0.04f, 0.012f), (0.04f, -0.14f, -0.08f, 0)).Mirrored();
        var tail = Loose("Tail", body, 1, new(0, -0.02f, -0.11f), new(0, -0.02f, -0.19f), new(0, 0, -0.28f));
        for (var i = -1; i <= 1; i++)
            tail.Leaf(new(0, -0.03f, -0.1f), new(0.04f * i, 0.045f * i, -0.29f), 0.035f, new(1, -1, 0), Black, Sheen);
        for (var i = 0; i < 5; i++)
        {
            // Roots move out by 0.012 per feather and tips by 0.055, so the wing fans open: tips
            // run from 0.2 to 0.42.
            var quill = new Vector3(0.07f + 0.012f * i, 0.04f, 0.015f * i - 0.02f);
            Wing.Leaf(quill, new(0.2f + 0.055f * i, 0.04f, 0.045f * i - 0.15f), 0.045f, Vector3.UnitY, Black, Sheen).Mirrored();
        }
        body.At(0, 0.035f, 0.065f)
            .TurnAlong(new(0, 1, 0.9f), (-0.025f, 0.1f, DarkRed), (-0.01f, 0.122f, Red), (0.015f, 0.115f, Red), (0.03f, 0.08f, DarkRed));
        Loose("Scarf", body, 2, new(0, 0.115f, -0.01f), new(0, 0.15f, -0.08f), new(0, 0.15f, -0.17f))
            .Leaf(new(0, 0.11f, 0), new(0, 0.16f, -0.18f), 0.03f, Vector3.UnitX, Red, Red);
    }

    void Crown()
    {
        Face.Sides(14).Egg(default, Skull.Radius, Black, Mix(Black, Sheen, 0.75f));
        Face.At(Skull.On(0, -10, -0.015f)).Sides(6)
            .TurnAlong(new(0, -0.15f, 1), (0, 0.042f, Ember), (0.05f, 0.03f, Gold), (0.115f, 0, Gold));
        Face.Leaf(new(0, 0.08f, 0.01f), new(0, 0.15f, -0.06f), 0.02f, Vector3.UnitX, Sheen, Sheen);
        // Eye, pupil and glint lie on top of each other, and the growing lift keeps the later ones
        // in front.
        Spot(Face.Bright.Sides(10), 42, 12, 0.32f, 0.36f, Ivory).Mirrored();
        Spot(Face.Bright.Sides(8), 38, 12, 0.18f, 0.24f, Ink, lift: 0.035f).Mirrored();
        Spot(Face.Bright.Sides(6), 40, 18, 0.06f, 0.06f, White, lift: 0.055f).Mirrored();
    }
}
