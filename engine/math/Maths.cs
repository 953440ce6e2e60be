using System;

namespace Engine;

/// <summary>Functions on single floats: blending, clamping, angles in degrees, smooth motion.</summary>
public static class Maths
{
    /// <summary>Degrees in a radian.</summary>
    public const float Degrees = 180 / MathF.PI;

    /// <summary>Radians in a degree.</summary>
    public const float Radians = MathF.PI / 180;

    /// <summary>Vectors that lie closer together than this count as equal.</summary>
    internal const float NearlyEqual = 1e-5f;

    public static float Clamp01(float value) => value > 0 ? value < 1 ? value : 1 : 0;

    // Unlike Math.Clamp, these don't throw when the limits are the wrong way round.
    public static float Clamp(float value, float min, float max) => value < min ? min : value > max ? max : value;
    public static int Clamp(int value, int min, int max) => value < min ? min : value > max ? max : value;

    public static float Lerp(float from, float to, float share) => LerpUnclamped(from, to, Clamp01(share));
    public static float LerpUnclamped(float from, float to, float share) => from + (to - from) * share;

    /// <summary>Where <paramref name="value"/> lies between the two, 0 to 1; 0 if they are equal.</summary>
    public static float InverseLerp(float from, float to, float value) =>
        from == to ? 0 : Clamp01((value - from) / (to - from));

    public static float SmoothStep(float from, float to, float share)
    {
        share = Clamp01(share);
        return LerpUnclamped(from, to, share * share * (3 - 2 * share));
    }

    public static bool Approximately(float a, float b) =>
        MathF.Abs(b - a) < MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), 8 * float.Epsilon);

    public static float MoveTowards(float from, float to, float step) =>
        MathF.Abs(to - from) <= step ? to : from + (to > from ? step : -step);

    /// <summary>The value within 0 and <paramref name="length"/>, starting again at 0 each time.</summary>
    public static float Repeat(float value, float length) =>
        Clamp(value - MathF.Floor(value / length) * length, 0, length);

    /// <summary>The value within 0 and <paramref name="length"/>, going up and down in turn.</summary>
    public static float PingPong(float value, float length) =>
        length - MathF.Abs(Repeat(value, length * 2) - length);

    /// <summary>The shorter way from one angle to another, above -180 and up to 180 degrees.</summary>
    public static float DeltaAngle(float from, float to)
    {
        var turn = Repeat(to - from, 360);
        return turn > 180 ? turn - 360 : turn;
    }

    /// <summary>
    /// Follows a target like a critically damped spring and never swings past it. The result depends
    /// little on the length of the steps.
    /// </summary>
    public static float SmoothDamp(
        float from, float to, ref float speed, float smoothTime, float seconds,
        float greatestSpeed = float.PositiveInfinity)
    {
        if (seconds <= 0) return from;
        var way = from - to;
        var reach = greatestSpeed * Usable(smoothTime);
        var near = Clamp(way, -reach, reach);
        var (decay, frequency) = Spring(smoothTime, seconds);
        var pull = (speed + near * frequency) * seconds;
        var next = from - near + (near + pull) * decay;
        if ((next - to) * way <= 0)
        {
            speed = 0;
            return to;
        }
        speed = (speed - pull * frequency) * decay;
        return next;
    }

    internal static float Usable(float smoothTime) => MathF.Max(smoothTime, 1e-4f);

    internal static (float Decay, float Frequency) Spring(float smoothTime, float seconds)
    {
        var frequency = 2 / Usable(smoothTime);
        return (MathF.Exp(-frequency * seconds), frequency);
    }
}
