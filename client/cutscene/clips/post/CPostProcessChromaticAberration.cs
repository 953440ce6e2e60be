/*
 * Moves the strength of the chromatic aberration over the clip's time; the base class interpolates
 * the number and Set writes it.
 */
using Engine;

namespace Reel.ActionClips;

public sealed class CPostProcessChromaticAberration
    : PostProcessClip<ChromaticAberration, CPostProcessChromaticAberration.PostParameters>
{
    public enum PostParameters { Intensity, MAX }

    protected override void Set(ChromaticAberration setting, PostParameters parameter, float value, Vector3 vector)
    {
        if (parameter == PostParameters.Intensity) setting.intensity.value = value;
    }
}
