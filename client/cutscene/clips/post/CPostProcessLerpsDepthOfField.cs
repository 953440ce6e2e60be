using Engine;

namespace Reel.ActionClips;

/// <summary>
/// Reads its parameters by their order, not by their names, and needs all four: focus distance, aperture, an unused one, focal length.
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
