/*
 * Builds a floating flame with a face and two small arms. The body hangs on the loose tip, while
 * eyes and mouth belong to the face, so the tip can sway without them. Body, face and arms use
 * bright pens.
 */
using System.Numerics;

namespace Modelling;

/// <summary>A small cold flame with a face: what is left of a wish that was put out.</summary>
sealed class Wisp : Flier
{
    const int Hollow = 0x143C48, Deep = 0x35B79A;

    public Wisp() : base(middle: new(0, 0.83f, 0), skull: new(default, new(0.235f)),
        shoulder: new(0.19f, -0.04f, -0.05f), wrist: new(0.32f, 0.02f, -0.08f), beatsPerSecond: 1.7f)
    {
        // Up to the middle the rings follow a ball of radius 0.235, the skull's own, so the face
        // lies on the surface. The warp pushes the tip sideways by its depth, starting from zero
        // at height 0.2 to avoid a step and reaching full strength at 0.4.
        Loose("Tip", Face, 0.9f, new(0, 0.2f, -0.02f), new(0, 0.35f, -0.08f), new(0, 0.44f, -0.22f)).Bright.Curved.Sides(28)
            .Tube(PaleCold, (0, -0.235f, 0, 0), (0, -0.215f, 0, 0.095f), (0, -0.165f, 0, 0.168f), (0, -0.09f, 0, 0.217f), (0, 0, 0, 0.235f),
                (0, 0.09f, 0, 0.217f), (0, 0.18f, -0.01f, 0.17f), (0, 0.27f, -0.03f, 0.118f), (0, 0.36f, -0.07f, 0.078f),
                (0, 0.42f, -0.14f, 0.052f), (0, 0.425f, -0.22f, 0.036f), (0, 0.37f, -0.27f, 0.023f), (0, 0.31f, -0.24f, 0))
            .Paint(Cold, at => Vector3.Distance(at, new(0, -0.05f, 0.2f)) * 2.6f - 0.3f)
            .Paint(Deep, at => (at.Y - 0.25f) * 3)
            .Warp(at => at.Y > 0.2f ? at with { X = at.X + at.Z * Ease.Smooth(at.Y * 5 - 1) * 0.7f } : at);
        Eyes(26, 2, 1.35f, Hollow);
        Spot(Face.Bright.Sides(8), 0, -24, 0.09f, 0.11f, Hollow);
        Mouth(-27, 0.2f, 0.24f, Hollow);
        Wing.Bright.Curved.Sides(10).Tube(
            (new(0.2f, -0.07f, -0.05f), 0.02f, PaleCold), (new(0.3f, -0.04f, -0.08f), 0.068f, PaleCold),
            (new(0.38f, 0.06f, -0.11f), 0.042f, Cold), (new(0.39f, 0.2f, -0.16f), 0, Deep)).Mirrored();
        // Behind it as the camera sees it, or the glow would bleach its face.
        Glow(Face.At(0.13f, 0, -0.2f), 1.5f, warm: false, sparks: true);
    }

    /// <summary>
    /// Starts from an empty stance and not from base.Ready, so values not named here keep their
    /// defaults.
    /// </summary>
    protected override Stance Ready => new() { Turn = 56, Look = 56, Left = new(0, -0.7f, 0) };
}
