using System.Numerics;

namespace Modelling;

/// <summary>What grows on those who have stood long in the marsh. Each grows from its pen's origin.</summary>
static class Plants
{
    public const int CattailBrown = 0x9A5C36;

    public static void Toadstool(Pen pen, Vector3 up, float size) => pen.Sides(8)
        .TurnAlong(up, (-0.05f, 0.03f, Ivory), (0.1f, 0.022f, Ivory), (0.085f, 0.09f, Ivory), (0.095f, 0.095f, DarkRed),
            (0.14f, 0.07f, Red), (0.165f, 0, Red))
        .Warp(at => at * size);

    public static void Cattail(Pen pen, Vector3 top, float thickness)
    {
        var length = top.Length();
        pen.Sides(6).TurnAlong(top,
            (0, 0.013f, Moss), (length - 6 * thickness, 0.01f, PaleMoss), (length - 5.5f * thickness, thickness, CattailBrown),
            (length - thickness / 2, thickness, Paled(CattailBrown)), (length, 0.007f, PaleMoss), (length + 0.07f, 0, PaleMoss));
    }
}
