using System;

namespace Engine;

/// <summary>
/// Random numbers for looks only: sparks, shakes, idle poses. The same seed gives the same run, and nothing
/// that the game decides may depend on it.
/// </summary>
public sealed class Chance(int seed)
{
    ulong _state = (ulong)seed;

    static Chance() => Game.Ended += () => Shared = new(1);

    /// <summary>For callers that need no sequence of their own. Each run of the game starts it with the same seed.</summary>
    public static Chance Shared { get; private set; } = new(1);

    /// <summary>From 0 up to, but not including, 1.</summary>
    public float Value() => (Next() >> 40) * (1f / (1 << 24));

    public float Range(float from, float to) => from + (to - from) * Value();

    /// <summary>From <paramref name="from"/> up to, but not including, <paramref name="to"/>.</summary>
    public int Range(int from, int to) => to > from ? from + (int)((Next() >> 32) * (uint)(to - from) >> 32) : from;

    public Color Range(Color from, Color to) => Color.LerpUnclamped(from, to, Value());

    /// <summary>A point in the circle of radius 1.</summary>
    public Vector2 InCircle() => OnCircle() * MathF.Sqrt(Value());

    /// <summary>A point in the sphere of radius 1.</summary>
    public Vector3 InSphere() => OnSphere() * MathF.Cbrt(Value());

    /// <summary>A point on the sphere of radius 1.</summary>
    public Vector3 OnSphere()
    {
        // Slices of equal height have equal surfaces.
        var height = Range(-1f, 1f);
        var ring = OnCircle() * MathF.Sqrt(1 - height * height);
        return new(ring.x, ring.y, height);
    }

    Vector2 OnCircle()
    {
        var (sine, cosine) = MathF.SinCos(Value() * MathF.Tau);
        return new(cosine, sine);
    }

    // SplitMix64: every seed is as good as the next, and the state is one number.
    ulong Next()
    {
        var mixed = _state += 0x9E3779B97F4A7C15;
        mixed = (mixed ^ mixed >> 30) * 0xBF58476D1CE4E5B9;
        mixed = (mixed ^ mixed >> 27) * 0x94D049BB133111EB;
        return mixed ^ mixed >> 31;
    }
}
