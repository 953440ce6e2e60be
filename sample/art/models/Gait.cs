using System;

namespace Modelling;

/// <summary>
/// How feet walk: the metres that somebody gets in a second without sliding, the seconds for two steps, for which share of
/// them a foot stays where it was set down (who runs: less than half), and how high it is lifted.
/// </summary>
readonly record struct Gait(float Speed, float Length, float Down, float Lift)
{
    /// <summary>How far ahead of the body a foot is, how high, and its angle. A shorter stride is a slower walk.</summary>
    public (float Ahead, float Lift, float Angle) Foot(float share, float stride)
    {
        share -= MathF.Floor(share);
        var reach = Speed * Length * Down / 2 * stride;
        if (share < Down) return (reach * (1 - 2 * share / Down), 0, Ease.Path(share, (0, -16), (0.1f, 0), (0.4f, 0), (Down, 30)) * stride);
        var swing = (share - Down) / (1 - Down);
        return (-reach * MathF.Cos(swing * MathF.PI), Lift * MathF.Sin(swing * MathF.PI), Ease.Path(swing, (0, 30), (0.5f, 20), (1, -16)) * stride);
    }
}
