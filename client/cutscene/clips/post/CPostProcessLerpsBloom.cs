/*
 * Moves six numbers of the bloom effect over the clip's time: the base class interpolates a value
 * for each listed parameter, and Set picks the field that receives it.
 */
using Engine;

namespace Reel.ActionClips;

public sealed class CPostProcessLerpsBloom : PostProcessClip<Bloom, CPostProcessLerpsBloom.PostParameters>
{
    public enum PostParameters { Intensity, Threshold, SoftKnee, Clamp, Diffusion, AnamorphicRatio, MAX }

    protected override void Set(Bloom setting, PostParameters parameter, float value, Vector3 vector)
    {
        var target = parameter switch
        {
            PostParameters.Intensity => setting.intensity,
            PostParameters.Threshold => setting.threshold,
            PostParameters.SoftKnee => setting.softKnee,
            PostParameters.Clamp => setting.clamp,
            PostParameters.Diffusion => setting.diffusion,
            PostParameters.AnamorphicRatio => setting.anamorphicRatio,
            _ => null,
        };
        // MAX has no field, so the target is null and nothing is written.
        target?.value = value;
    }
}
