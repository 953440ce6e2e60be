using System;

namespace Modelling;

/// <summary>How feet walk.</summary>
/// <param name="Speed">The metres a second at which they don't slide.</param>
/// <param name="Frames">The time for two steps.</param>
/// <param name="Down">The share of that time in which a foot is on the ground; less than half in a run.</param>
/// <param name="Lift">How high a foot is lifted, in leg lengths.</param>
readonly record struct Gait(float Speed, int Frames, float Down, float Lift)
{
    public float Seconds => (float)Frames / Clip.FramesPerSecond;

    /// <summary>0 for a walk, 1 for a full run.</summary>
    public float Haste => Math.Clamp((0.5f - Down) / 0.3f, 0, 1);

    /// <summary>A foot that is set down at the share 0. A stride below 1 makes shorter steps.</summary>
    public Step Foot(float share, float stride, float legLength)
    {
        share -= MathF.Floor(share);
        var reach = Speed * Seconds * Down / 2 * stride / legLength;
        if (share < Down) return new(reach * (1 - 2 * share / Down), 0, Ease.Path(share / Down, (0, -16), (0.25f, 0), (0.6f, 0), (1, 30)));
        var swing = (share - Down) / (1 - Down);
        // A runner's foot flies on backwards after it has left the ground, and reaches out before it lands.
        var ahead = -reach * (float.CosPi(swing) + 0.55f * Haste * float.SinPi(2 * swing));
        var angle = Ease.Path(swing, (0, 30), (0.25f, 30 + 40 * Haste), (0.85f, -20), (1, -16));
        return new(ahead, Lift * MathF.Sqrt(float.SinPi(swing)), angle);
    }
}
