using System;
using System.Linq;

namespace Filming;

/// <summary>The sound of a film, put together note by note. Times are seconds, pitches swings a second.</summary>
sealed class Track(float seconds)
{
    public const int Rate = 32_000;

    readonly float[] _samples = new float[(int)(seconds * Rate)];
    readonly Random _random = new(1);

    /// <summary>A string: its overtones fade the sooner the higher they are.</summary>
    public void Pluck(float start, float pitch, float loudness) => Add(start, loudness, age =>
    {
        var sum = 0f;
        for (var i = 1; i <= 14; i++) sum += MathF.Sin(MathF.Tau * pitch * i * age) * MathF.Sin(i * 0.6f) / i * MathF.Exp(-age * (1.2f + 0.9f * i));
        return sum;
    });

    public void Bell(float start, float pitch, float loudness) => Add(start, loudness, age =>
    {
        var sum = 0f;
        foreach (var (part, fading) in (ReadOnlySpan<(float, float)>)[(1, 0.9f), (2.01f, 1.5f), (2.76f, 2.2f), (5.4f, 4), (8.9f, 7)])
            sum += MathF.Sin(MathF.Tau * pitch * part * age) / (1 + part) * MathF.Exp(-age * fading);
        return sum;
    });

    /// <summary>A skin that gives way: the pitch falls while it sounds.</summary>
    public void Drum(float start, float pitch, float loudness) => Add(start, loudness, age =>
        MathF.Sin(MathF.Tau * pitch * (age + 0.04f * (1 - MathF.Exp(-age * 25)))) * MathF.Exp(-age * 7) + Noise * 0.3f * MathF.Exp(-age * 90));

    /// <summary>A drop, or a lantern that touches the water.</summary>
    public void Drop(float start, float pitch, float loudness) => Add(start, loudness, age =>
        MathF.Sin(MathF.Tau * pitch * age * (1 + 5 * age)) * MathF.Exp(-age * 24));

    /// <summary>A firework far away.</summary>
    public void Burst(float start, float loudness)
    {
        var low = 0f;
        Add(start, loudness, age => (low += (Noise - low) * 0.09f) * 3 * MathF.Exp(-age * 5) + (Noise > 0.985f ? 0.5f * MathF.Exp(-age * 2.5f) * MathF.Min(1, age * 5) : 0));
    }

    /// <summary>Small waves against the shore, from beginning to end.</summary>
    public void Water(float loudness)
    {
        var (low, lower) = (0f, 0f);
        Add(0, loudness, age =>
        {
            low += (Noise - low) * 0.16f;
            lower += (low - lower) * 0.02f;
            return (low - lower) * (0.55f + 0.3f * MathF.Sin(age * 2.6f) + 0.15f * MathF.Sin(age * 7.1f));
        });
    }

    /// <summary>Scaled to a peak, of at most 32,767, and silent at both ends.</summary>
    public short[] Finish(float peak = 26_000)
    {
        var loudest = _samples.Max(MathF.Abs);
        return [.. _samples.Select((sample, i) => (short)(sample / loudest * peak * Fade(i)))];

        float Fade(int i) => MathF.Min(1, MathF.Min(i / (0.02f * Rate), (_samples.Length - 1 - i) / (0.35f * Rate)));
    }

    float Noise => 2 * _random.NextSingle() - 1;

    void Add(float start, float loudness, Func<float, float> wave)
    {
        for (var i = Math.Max(0, (int)(start * Rate)); i < _samples.Length; i++) _samples[i] += loudness * wave((float)i / Rate - start);
    }
}
