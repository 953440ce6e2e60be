using System;

namespace Modelling;

static class Ease
{
    /// <summary>From 0 to 1 with a soft start and end.</summary>
    public static float Smooth(float share)
    {
        share = Math.Clamp(share, 0, 1);
        return share * share * (3 - 2 * share);
    }

    /// <summary>Ends at full speed, as a stroke or a fall does.</summary>
    public static float In(float share) => share * share;

    /// <summary>Starts at full speed.</summary>
    public static float Out(float share) => 1 - In(1 - share);

    /// <summary>Goes softly from one value to the next.</summary>
    public static float Path(float time, params ReadOnlySpan<(float Time, float Value)> keys)
    {
        for (var i = 1; i < keys.Length; i++)
        {
            var (from, to) = (keys[i - 1], keys[i]);
            if (time < to.Time) return float.Lerp(from.Value, to.Value, Smooth((time - from.Time) / (to.Time - from.Time)));
        }
        return keys[^1].Value;
    }

    /// <summary>Swings that many times in a clip, and is where it was at its end.</summary>
    public static float Wave(float share, float times = 1, float late = 0) => MathF.Sin((share * times - late) * MathF.Tau);
}
