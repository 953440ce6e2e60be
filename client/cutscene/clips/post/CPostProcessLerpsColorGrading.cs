/*
 * Drives colour grading from a cutscene clip: the base class interpolates both a number and a
 * vector for each listed parameter, and Set writes the one that the parameter takes. The channel
 * mixers and linear trackballs take the vector, the others that have an effect take the number.
 * Apply switches the setting's own flag on before the values go in.
 */
using Engine;

namespace Reel.ActionClips;

public sealed class CPostProcessLerpsColorGrading : PostProcessClip<ColorGrading, CPostProcessLerpsColorGrading.PostParameters>
{
    /// <summary>The log trackballs have no effect.</summary>
    public enum PostParameters
    {
        Tonemapper, PostExposure, Temperature, Tint, HueShift, Saturation, Constrast,
        ChannelMixerRed, ChannelMixerGreen, ChannelMixerBlue,
        LinearTrackballsLift, LinearTrackballsGamma, LinearTrackballsGain,
        LogTrackballSlope, LogTrackballPower, LogTrackballOffset,
        MAX,
    }

    protected override void Apply(ColorGrading setting, float time)
    {
        // Runs on entry and on each update. The exit clears only the active flag, so this one
        // stays true after the clip.
        setting.enabled.value = true;
        base.Apply(setting, time);
    }

    protected override void Set(ColorGrading setting, PostParameters parameter, float value, Vector3 vector)
    {
        switch (parameter)
        {
            // The number acts as a switch: 0.99 still gives None and 1 gives Neutral, so a rise
            // from 0 to 1 switches only once it reaches 1.
            case PostParameters.Tonemapper: setting.tonemapper.value = value >= 1 ? Tonemapper.Neutral : Tonemapper.None; break;
            case PostParameters.PostExposure: setting.postExposure.value = value; break;
            case PostParameters.Temperature: setting.temperature.value = value; break;
            case PostParameters.Tint: setting.tint.value = value; break;
            case PostParameters.HueShift: setting.hueShift.value = value; break;
            case PostParameters.Saturation: setting.saturation.value = value; break;
            case PostParameters.Constrast: setting.contrast.value = value; break;
            case PostParameters.ChannelMixerRed: setting.mixerRed.value = vector; break;
            case PostParameters.ChannelMixerGreen: setting.mixerGreen.value = vector; break;
            case PostParameters.ChannelMixerBlue: setting.mixerBlue.value = vector; break;
            case PostParameters.LinearTrackballsLift: setting.lift.value = vector; break;
            case PostParameters.LinearTrackballsGamma: setting.gamma.value = vector; break;
            case PostParameters.LinearTrackballsGain: setting.gain.value = vector; break;
        }
    }
}
