using Engine;

namespace Reel.ActionClips;

/// <summary>
/// Needs four parameters and goes by their order, whatever they are named: the focus distance, the aperture, an unused one and the focal
/// length.
/// </summary>
public sealed class CPostProcessLerpsDepthOfField : PostProcessClip<DepthOfField, CPostProcessLerpsDepthOfField.PostParameters>
{
    public enum PostParameters { FocusDistance, Aperture, UseCameraFov, FocalLenght, KernelSize, MAX }

    protected override void Apply(DepthOfField setting, float time)
    {
        if (settings.Length <= (int)PostParameters.FocalLenght) return;
        setting.focusDistance.value = ValueAt((int)PostParameters.FocusDistance, time);
        setting.aperture.value = ValueAt((int)PostParameters.Aperture, time);
        setting.focalLength.value = ValueAt((int)PostParameters.FocalLenght, time);
    }
}
