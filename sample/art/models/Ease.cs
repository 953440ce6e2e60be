using System;

namespace Modelling;

static class Ease
{
    /// <summary>From 0 to 1 with a soft start and end.</summary>
    public static float Smooth(float share) => Math.Clamp(share, 0, 1) is var s ? s * s * (3 - 2 * s) : 0;

    /// <summary>Goes softly from one value to the next.</summary>
    public static float Path(float time, params ReadOnlySpan<(float Time, float Value)> keys)
    {
        for (var i = 1; i < keys.Length; i++)
            if (time < keys[i].Time) return float.Lerp(keys[i - 1].Value, keys[i].Value, Smooth((time - keys[i - 1].Time) / (keys[i].Time - keys[i - 1].Time)));
        return keys[^1].Value;
    }

    /// <summary>Swings so many times in a clip, and is where it was at its end.</summary>
    public static float Wave(float share, float times = 1, float late = 0) => MathF.Sin((share * times - late) * MathF.Tau);
}
