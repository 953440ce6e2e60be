using System;

namespace Engine;

/// <summary>The clocks of the run. Summed in double precision, so that they stay exact over hours; read as float.</summary>
public static class Time
{
    /// <summary>A longer frame is shortened to this, so that a stall is not caught up with hundreds of fixed steps.</summary>
    public const float LongestFrame = 1f / 3;

    /// <summary>Tolerance of comparisons: five frames of 0.02 seconds must end a wait of 0.1, though their sum is a little less.</summary>
    internal const double Rounding = 1e-5;

    /// <summary>Beyond these limits a frame would have too many fixed steps to finish.</summary>
    const float ShortestFixedStep = 0.001f, HighestScale = 100;

    static double s_now, s_realNow, s_sceneLoaded, s_fixedNow;
    static float s_delta, s_realDelta, s_fixedDelta = 1f / 30, s_scale = 1;
    static bool s_inFixedStep;

    /// <summary>Game seconds since the start of the run. After a week, a float advances in steps of 0.06 seconds.</summary>
    public static float Now => (float)s_now;

    /// <summary><see cref="Now"/> in double precision, for smooth movements.</summary>
    public static double ExactNow => s_now;

    /// <summary>Game seconds of this frame; inside a fixed step the length of that step.</summary>
    public static float Delta => s_inFixedStep ? s_fixedDelta : s_delta;

    public static float RealNow => (float)s_realNow;
    public static float RealDelta => s_realDelta;
    public static float SinceSceneLoad => (float)(s_now - s_sceneLoaded);
    public static int Frame { get; private set; }

    public static float FixedDelta
    {
        get => s_fixedDelta;
        set
        {
            if (value < ShortestFixedStep || !float.IsFinite(value))
                throw new ArgumentOutOfRangeException(nameof(value), value, $"A fixed step takes at least {ShortestFixedStep} seconds");
            s_fixedDelta = value;
        }
    }

    /// <summary>How fast game time passes; 0 stops it.</summary>
    public static float Scale
    {
        get => s_scale;
        set
        {
            if (value is not (>= 0 and <= HighestScale))
                throw new ArgumentOutOfRangeException(nameof(value), value, $"The scale of time goes from 0 to {HighestScale}");
            s_scale = value;
        }
    }

    /// <summary>The <see cref="ExactNow"/> at which the present scene was loaded.</summary>
    internal static double SceneStart => s_sceneLoaded;

    /// <summary>Whether the game has reached that time.</summary>
    internal static bool HasCome(double time) => time <= s_now + Rounding;

    internal static void Advance(float seconds)
    {
        Frame++;
        s_realDelta = seconds;
        s_realNow += seconds;
        s_delta = Math.Min(seconds, LongestFrame) * s_scale;
        s_now += s_delta;
    }

    /// <summary>Whether another fixed step fits into the time that has passed; takes it if so.</summary>
    internal static bool TakeFixedStep()
    {
        s_inFixedStep = HasCome(s_fixedNow + s_fixedDelta);
        if (s_inFixedStep) s_fixedNow += s_fixedDelta;
        return s_inFixedStep;
    }

    internal static void SceneLoaded() => s_sceneLoaded = s_now;

    internal static void Reset()
    {
        s_now = s_realNow = s_sceneLoaded = s_fixedNow = 0;
        s_delta = s_realDelta = 0;
        s_fixedDelta = 1f / 30;
        s_scale = 1;
        Frame = 0;
    }
}
