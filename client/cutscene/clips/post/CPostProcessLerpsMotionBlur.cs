/*
 * Moves the shutter angle and sample count of the motion blur over the clip's time, from numbers
 * that the base class interpolates.
 */
using System;
using Engine;

namespace Reel.ActionClips;

public sealed class CPostProcessLerpsMotionBlur : PostProcessClip<MotionBlur, CPostProcessLerpsMotionBlur.PostParameters>
{
    /// <summary>The frame blending has no effect.</summary>
    public enum PostParameters { ShutterAngle, SampleCount, FrameBlending, MAX }

    protected override void Set(MotionBlur setting, PostParameters parameter, float value, Vector3 vector)
    {
        if (parameter == PostParameters.ShutterAngle) setting.shutterAngle.value = value;
        // The count moves in whole steps: 7.9 still gives 7.
        if (parameter == PostParameters.SampleCount) setting.sampleCount.value = (int)MathF.Floor(value);
    }
}
