/*
 * Builds a squat toad whose mouth is the seam between body and head. Trunk draws everything up to
 * the lower lip, with belly, legs and arms, and Crown draws the upper half as a lid on the head
 * bone, along with the eyes and the lure. Both bend their rims with Droop, which keeps the lips
 * together. Growth plants toadstools and cattails on a loose chain that hangs from the head.
 */
using System.Numerics;

namespace Modelling;

/// <summary>The mire toad. It has carried the marsh on its back for so long that things grow there, and lures with a light.</summary>
sealed class Toad : Beast
{
    const int Green = 0x7AA24A, DarkGreen = 0x527646, Belly = 0xEDE6A6, Iris = 0xF4C84B;

    public Toad() : base(new(OnAllFours: false, Hips: new(0, 0.3f, 0),
        Leg: [new(0.2f, 0.27f, 0.02f), new(0.29f, 0.19f, 0.12f), new(0.25f, 0.06f, 0.02f)],
        Arm: [new(0.33f, 0.56f, 0.03f), new(0.49f, 0.4f, 0.05f), new(0.56f, 0.2f, 0.13f)],
        Skull: new(new(0, 0.8f, 0), new(0.35f, 0.25f, 0.33f)), Hinge: new(0, 0.67f, -0.28f), Eye: new(0.175f, 0.93f, 0.13f)))
    {
        Trunk();
        Crown();
        Growth();
    }

    void Trunk()
    {
        var trunk = On(Hips);
        // Rings give height, half width, half depth and colour. The last one, at 0.67, is the
        // lower lip and has to match the head's rim at 0.668 in size.
        trunk.Turn(
                (0.1f, 0, 0, Green), (0.11f, 0.2f, 0.18f, Green), (0.17f, 0.33f, 0.3f, Green), (0.28f, 0.405f, 0.37f, Green),
                (0.4f, 0.42f, 0.385f, Green), (0.52f, 0.4f, 0.365f, Green), (0.67f, 0.365f, 0.345f, Green))
            .Paint(DarkGreen, Back)
            .Paint(Belly, at => Ease.Smooth((at.Z - 0.12f - float.Abs(at.X) * 0.25f) * 9))
            .Warp(Droop);
        // Closes the open top of the body with the floor of the mouth, a shade narrower than the
        // lip so that it stays inside.
        trunk.Turn((0.67f, 0.362f, 0.342f, Gullet), (0.66f, 0, 0, Ink)).Warp(Droop);
        // A lip over 150 degrees of the rim. It bulges to 0.384, past the body's 0.365, and bends
        // with the same warp.
        trunk.Arc(150).Sides(12)
            .Turn((0.655f, 0.372f, 0.352f, Gullet), (0.668f, 0.384f, 0.364f, Gullet), (0.68f, 0.366f, 0.346f, Gullet)).Warp(Droop);
        trunk.Sides(8).Egg(new(0, 0.68f, 0.1f), new(0.15f, 0.04f, 0.19f), Cheek);
        trunk.At(0.15f, 0.645f, 0.315f).Sides(6).TurnAlong(new(0.1f, 1, 0.2f), (0, 0.03f, Ivory), (0.1f, 0, White)).Mirrored();
        foreach (var wart in (Vector3[])[new(0.33f, 0.56f, -0.16f), new(0.36f, 0.38f, -0.16f), new(0.2f, 0.46f, -0.31f)])
            trunk.Sides(6).Ball(wart, 0.052f, Moss, PaleMoss).Mirrored();
        On(Leg.Hold).Sides(8)
            .Tube(Leg.Rings((-0.2f, 0.09f, Green), (0.15f, 0.13f, Green), (0.5f, 0.1f, Green), (1, 0.055f, DarkGreen))).Mirrored();
        // The feet lie almost flat, with a direction that has no height. The hands further down
        // point mostly downwards, since the arms end at 0.2, clear of the ground.
        Paws(Leg, new(0.25f, 0.036f, 0.06f), new(0.25f, 0, 1), 0.085f, DarkGreen);
        On(Arm.Hold).Sides(8)
            .Tube(Arm.Rings((-0.25f, 0.04f, Green), (0, 0.1f, Green), (0.5f, 0.072f, Green), (0.75f, 0.085f, Green),
                (1.05f, 0.055f, DarkGreen)))
            .Mirrored();
        Paws(Arm, new(0.565f, 0.18f, 0.15f), new(0.2f, -0.75f, 0.6f), 0.075f, DarkGreen);
    }

    void Crown()
    {
        var head = On(Head);
        // Starts at the middle of the palate, runs out to the lip and then over the skull. The rim
        // appears twice, so the dark mouth and the green skin meet in a sharp line.
        head.Turn(
            (0.7f, 0, 0, Ink), (0.668f, 0.365f, 0.345f, Gullet), (0.668f, 0.365f, 0.345f, Green), (0.76f, 0.34f, 0.31f, Green),
            (0.86f, 0.265f, 0.235f, Green), (0.92f, 0.15f, 0.13f, Green), (0.935f, 0, 0, Green)).Paint(DarkGreen, Back).Warp(Droop);
        head.Ball(new(0.04f, 0.79f, 0.275f), 0.013f, Ink).Mirrored();
        head.Sides(10).Egg(new(0.165f, 0.89f, 0.04f), new(0.125f, 0.11f, 0.12f), Green).Mirrored();
        LiddedEyes(0.11f, Iris, Green, droop: -0.6f);
        var stalk = Loose("Stalk", head, 1, new(0, 0.95f, 0.05f), new(0, 1.16f, 0.07f), new(0, 1.28f, 0.25f));
        stalk.Sides(6).Tube(Green, (0, 0.9f, 0.05f, 0.035f), (0, 1.04f, 0.05f, 0.022f), (0, 1.16f, 0.07f, 0.018f),
            (0, 1.245f, 0.13f, 0.016f), (0, 1.285f, 0.22f, 0.014f), (0, 1.285f, 0.31f, 0.012f), (0, 1.25f, 0.38f, 0.012f));
        // Hangs from the end of the stalk. The egg's middle is 0.075 lower and its half height is
        // 0.085, so it overlaps the hanging point by 0.01 and leaves no gap.
        var lure = Hanging("Lure", stalk.At(0, 1.26f, 0.38f)).At(0, -0.075f, 0);
        lure.Bright.Egg(default, new(0.075f, 0.085f, 0.075f), PaleCold, Cold);
        Glow(lure, 0.65f, warm: false);
    }

    void Growth()
    {
        // Fixed to the head and not to the hips, so the plants tilt with it when the mouth opens.
        var back = Loose("Growth", On(Head), 0.5f, new(0, 0.74f, -0.22f), new(0, 0.95f, -0.3f), new(0, 1.2f, -0.36f));
        Toadstool(back.At(-0.17f, 0.8f, -0.18f), new(-0.3f, 1, -0.3f), 1.1f);
        Toadstool(back.At(-0.26f, 0.72f, -0.18f), new(-0.6f, 1, -0.3f), 0.75f);
        Toadstool(back.At(-0.04f, 0.76f, -0.27f), new(0, 1, -0.6f), 0.7f);
        foreach (var top in (Vector3[])[new(0.04f, 0.46f, -0.1f), new(0.1f, 0.34f, -0.06f), new(-0.02f, 0.32f, -0.17f)])
            Cattail(back.At(0.13f, 0.72f, -0.22f), top, 0.025f);
    }

    /// <summary>Lets the corners of the mouth droop.</summary>
    static Vector3 Droop(Vector3 at) => at with { Y = at.Y - 0.6f * at.X * at.X * Ease.Smooth(1 - float.Abs(at.Y - 0.67f) * 4) };

    /// <summary>
    /// Share of dark green by depth: nothing in front of Z 0.09, growing to the back at Z -0.36.
    /// The factor of 0.75 lets some of the lighter green show even there.
    /// </summary>
    static float Back(Vector3 at) => Ease.Smooth(0.2f - at.Z * 2.2f) * 0.75f;
}
