using System;

namespace Sounding;

/// <summary>What makes the sounds. Pitches are swings a second, lengths seconds; 1 is full loudness.</summary>
static class Instruments
{
    const int Rate = Take.Rate;

    static readonly Random s_random = new(20);

    static float Noise => 2 * s_random.NextSingle() - 1;

    /// <summary>A string of silk or wire: noise runs round in it and loses its edge at every turn.</summary>
    public static float[] Pluck(double pitch, double seconds, float softness = 0.5f)
    {
        var sound = new float[(int)(seconds * Rate)];
        // The softening takes half a frame. What is left over besides whole frames is made up for by an all-pass.
        var period = Rate / pitch - 0.5;
        var whole = (int)(period - 0.2);
        var (fine, loss) = ((float)((1 - (period - whole)) / (1 + (period - whole))), (float)Math.Pow(10, -3 / (pitch * seconds * 0.9)));
        var line = Strike(whole, softness);
        float last = line[^1], passedIn = last, passedOut = last;
        for (var i = 0; i < sound.Length; i++)
        {
            ref var place = ref line[i % whole];
            var soft = loss * (place + last) / 2;
            last = place;
            passedOut = fine * (soft - passedOut) + passedIn;
            passedIn = soft;
            // No finger lets go at once.
            sound[i] = place * Math.Min(1, i / (0.002f * Rate));
            place = passedOut;
        }
        return Fade(sound, 0.05);
    }

    /// <summary>Where a string is plucked some overtones are missing; a soft finger takes the highest.</summary>
    static float[] Strike(int length, float softness)
    {
        var (noise, line) = (new float[length], new float[length]);
        float low = 0, lower = 0, mean = 0;
        var soft = new float[length];
        foreach (ref var sample in noise.AsSpan()) sample = Noise;
        // Twice round, so that the end fits the beginning.
        for (var i = 0; i < 2 * length; i++)
        {
            low += (noise[i % length] - low) * (1 - softness);
            soft[i % length] = lower += (low - lower) * (1 - softness);
        }
        for (var i = 0; i < length; i++) mean += (line[i] = soft[i] - soft[(i + length * 6 / 7) % length]) / length;
        var power = 0f;
        for (var i = 0; i < length; i++) power += (line[i] -= mean) * line[i] / length;
        for (var i = 0; i < length; i++) line[i] *= 0.35f / MathF.Sqrt(power);
        return line;
    }

    /// <summary>Bronze. Each part is double and a little out of tune, which makes it beat.</summary>
    public static float[] Bell(double pitch, double seconds, double attack = 0.003)
    {
        (double Part, double Loudness, double Fading)[] parts = [(0.5, 0.35, 0.8), (1, 1, 1), (1.19, 0.35, 1.6), (2, 0.5, 2), (2.52, 0.22, 3), (3.01, 0.18, 3.6), (4.17, 0.1, 6)];
        return Shape(seconds, time =>
        {
            var sum = 0.0;
            foreach (var (part, loudness, fading) in parts)
                sum += loudness * Math.Exp(-fading * 4 * time / seconds) * (Math.Sin(Math.Tau * pitch * part * time) + 0.6 * Math.Sin(Math.Tau * (pitch * part + 0.7) * time));
            return sum * (1 - Math.Exp(-time / attack)) / 3;
        });
    }

    /// <summary>A small tuned bell. It lacks the minor third of <see cref="Bell"/>, so it can play melodies and chords.</summary>
    public static float[] Chime(double pitch, double seconds, double attack = 0.002) => Shape(seconds, time =>
    {
        var sum = Partial(1, 1, 5) + Partial(1.002, 0.4, 5) + Partial(2, 0.3, 8) + Partial(3.01, 0.16, 13) + Partial(5.43, 0.12, 36);
        return sum * (1 - Math.Exp(-time / attack)) / 2;

        double Partial(double ratio, double loudness, double decay) =>
            loudness * Math.Exp(-decay * time / seconds) * Math.Sin(Math.Tau * pitch * ratio * time);
    });

    /// <summary>A hollow tone whose pitch and loudness are functions of its progress, from 0 to 1.</summary>
    public static float[] Glide(double seconds, Func<double, double> pitch, Func<double, double> loudness)
    {
        var phase = 0.0;
        return Shape(seconds, time =>
        {
            phase += Math.Tau * pitch(time / seconds) / Rate;
            return loudness(time / seconds) * (Math.Sin(phase) + 0.2 * Math.Sin(2 * phase) + 0.3 * Math.Sin(3 * phase)) / 1.5;
        });
    }

    /// <summary>Air in motion: noise through a band-pass filter. Pitch and loudness are functions of its progress, from 0 to 1.</summary>
    public static float[] Whoosh(double seconds, double resonance, Func<double, double> pitch, Func<double, double> loudness)
    {
        double low = 0, band = 0;
        return Shape(seconds, time =>
        {
            var tuning = 2 * Math.Sin(Math.PI * pitch(time / seconds) / Rate);
            low += tuning * band;
            band += tuning * (Noise - low - band / resonance);
            // A wider band lets more noise through; the division keeps the level the same.
            return loudness(time / seconds) * band / Math.Sqrt(tuning * resonance);
        });
    }

    /// <summary>A loudness that rises from 0 to 1 at <paramref name="top"/> and is 0 again when the progress reaches 1.</summary>
    public static Func<double, double> Swell(double top) => progress =>
        Math.Pow(progress < top ? Math.Sin(Math.PI / 2 * progress / top) : (1 - progress) / (1 - top), 2);

    /// <summary>A pitch that slides evenly, to the ear, from one to another.</summary>
    public static Func<double, double> Slide(double from, double to) => progress => from * Math.Pow(to / from, progress);

    /// <summary>A large drum, or a small one with a higher pitch. The skin gives way and springs back.</summary>
    public static float[] Drum(double pitch, double seconds, float slap = 0.3f)
    {
        var low = 0f;
        return Shape(seconds, time =>
        {
            var fall = time + 0.018 * (1 - Math.Exp(-time * 40));
            low += (Noise - low) * 0.12f;
            return (0.8 * Math.Sin(Math.Tau * pitch * fall) * Math.Exp(-5 * time / seconds) + 0.5 * Math.Sin(Math.Tau * pitch * 1.59 * fall) * Math.Exp(-8 * time / seconds)
                + 0.3 * Math.Sin(Math.Tau * pitch * 2.3 * fall) * Math.Exp(-11 * time / seconds) + 3 * slap * low * Math.Exp(-45 * time)) * (1 - Math.Exp(-time * 1500));
        });
    }

    /// <summary>Two pieces of wood, or a stick on a drum's rim.</summary>
    public static float[] Wood(double pitch, double seconds) => Shape(seconds, time =>
        (Math.Sin(Math.Tau * pitch * time) + 0.5 * Math.Sin(Math.Tau * pitch * 2.71 * time) * Math.Exp(-60 * time) + 0.25 * Noise * Math.Exp(-400 * time))
        * Math.Exp(-8 * time / seconds) * (1 - Math.Exp(-time * 3000)) / 1.5);

    /// <summary>A bubble that comes up.</summary>
    public static float[] Drop(double pitch) => Shape(0.16, time => Math.Sin(Math.Tau * pitch * time * (1 + 3.5 * time)) * Math.Exp(-32 * time) * (1 - Math.Exp(-time * 900)));

    /// <summary>Noise between two pitches, as loud as the wave says at each time. It can be looped.</summary>
    public static float[] Rush(double seconds, double lowest, double highest, Func<double, double> loudness)
    {
        var noise = new float[(int)(seconds * Rate)];
        foreach (ref var sample in noise.AsSpan()) sample = Noise;
        var sound = new float[noise.Length];
        var (over, under) = ((float)(1 - Math.Exp(-Math.Tau * highest / Rate)), (float)(1 - Math.Exp(-Math.Tau * lowest / Rate)));
        float first = 0, second = 0, below = 0;
        // The second time round the filter is where the end has left it.
        for (var i = 0; i < 2 * noise.Length; i++)
        {
            first += (noise[i % noise.Length] - first) * over;
            second += (first - second) * over;
            below += (second - below) * under;
            sound[i % noise.Length] = (second - below) * (float)loudness((double)(i % noise.Length) / Rate);
        }
        return sound;
    }

    /// <summary>Lets a long note sway, as a finger does that presses the string behind the bridge.</summary>
    public static float[] Sway(float[] sound, double depth, double start)
    {
        var swaying = new float[sound.Length];
        double at = 0;
        for (var i = 0; i < sound.Length && at < sound.Length - 1; i++)
        {
            swaying[i] = float.Lerp(sound[(int)at], sound[(int)at + 1], (float)(at - (int)at));
            var time = (double)i / Rate;
            at += 1 + depth * Math.Clamp((time - start) * 2, 0, 1) * Math.Sin(Math.Tau * 4.8 * time);
        }
        return swaying;
    }

    static float[] Shape(double seconds, Func<double, double> wave)
    {
        var sound = new float[(int)(seconds * Rate)];
        for (var i = 0; i < sound.Length; i++) sound[i] = (float)wave((double)i / Rate);
        return Fade(sound, Math.Min(0.05, seconds / 4));
    }

    static float[] Fade(float[] sound, double seconds)
    {
        var length = (int)(seconds * Rate);
        for (var i = 0; i < length; i++) sound[^(i + 1)] *= (float)i / length;
        return sound;
    }
}
