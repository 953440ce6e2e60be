/*
 * Combines colour drift, glow, grading and vignette in a single blit from source to destination.
 * PostLayer.Draw calls Finish after the blurs have been written back into the source, and only if
 * there is a glow or Finishes is true. The caller keeps ownership of all three textures.
 */
namespace Engine;

public sealed partial class PostLayer
{
    static readonly PropertyId s_drift = "_Drift", s_glow = "_Glow", s_glowStrength = "_GlowStrength", s_grading = "_Grading",
        s_curve = "_Curve", s_corners = "_Corners";

    Material? _finish;

    /// <summary>Whether there is anything for the last pass besides the glow.</summary>
    bool Finishes => _look.Aberration.Shows || _look.Vignette.Shows || _look.Grading.Shows;

    void Finish(RenderTexture source, RenderTexture? glow, RenderTexture? destination)
    {
        var material = MaterialOf(ref _finish, "Engine/PostFinish");
        var aberration = _look.Aberration;
        var grading = _look.Grading;
        var vignette = _look.Vignette;
        // The material is kept between calls along with its keywords, so each one is switched off
        // as well as on.
        Switch(material, "DRIFT", aberration.Shows);
        Switch(material, "GLOW", glow);
        Switch(material, "CURVE", grading.Bends);
        material.SetFloat(s_drift, aberration.intensity.value * 0.03f);
        material.SetTexture(s_glow, glow);
        // A wide glow is spread thinly, so its strength is raised to make up for that.
        material.SetFloat(s_glowStrength, _look.Bloom.intensity.value / (1 - 0.6f * FarShare));
        material.SetMatrix(s_grading, grading.enabled.value ? grading.Matrix : Matrix4x4.Identity);
        var curve = grading.Curve;
        // The last component is 0 without a tonemapper, otherwise 1 / 2.4, about 0.417.
        material.SetVector(s_curve, new(curve.x, curve.y, curve.z, grading.tonemapper.value == Tonemapper.None ? 0 : 1 / 2.4f));
        var color = vignette.color.value;
        material.SetVector(s_corners, new(color.r, color.g, color.b, vignette.Shows ? vignette.intensity.value : 0));
        Graphics.Blit(source, destination, material, 0);
    }
}
