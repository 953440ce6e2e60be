using System;
using System.Linq;
using Engine;

namespace KZ;

/// <summary>
/// Random numbers in ranges whose upper bound is exclusive. Whatever has to be replayed draws from the caller's generator.
/// </summary>
public static class RandomHelper
{
    const int FixedSeed = 29;

    static Random s_seeded = new(FixedSeed);
    static Random? s_clocked;

    static RandomHelper() => Game.Ended += static () =>
    {
        s_seeded = new(FixedSeed);
        s_clocked = null;
    };

    /// <summary>Differs from run to run, because the clock is the seed.</summary>
    public static int RandomInt(int from, int to)
    {
        s_clocked ??= new((int)WallClock.Source.GetLocalNow().DateTime.ToBinary());
        return s_clocked.Next(from, to);
    }

    /// <summary>The same in every run.</summary>
    public static int PeRandomInt(int min, int max) => s_seeded.Next(min, max);

    public static int MTRandomInt(int min, int max, MersenneTwister generator) => min + generator.Next(max - min);

    /// <summary>Returns <paramref name="min"/> plus a whole number.</summary>
    public static float MTRandomFloat(float min, float max, MersenneTwister generator) => min + generator.Next((int)(max - min));

    public static int MTRandom10000(MersenneTwister generator) => generator.Next(10000);

    public static float MTRandom1(MersenneTwister generator) => MTRandom10000(generator) * 0.0001f;

    /// <summary>
    /// Draws <paramref name="num"/> different numbers below <paramref name="max"/>, one draw each; null when there are too few.
    /// </summary>
    public static int[]? GetRandom(int num, int max, MersenneTwister generator)
    {
        if (num < 0 || num > max) return null;
        int[] left = [.. Enumerable.Range(0, max)];
        int[] drawn = new int[num];
        for (int i = 0; i < num; i++)
        {
            int place = generator.Next(max - i);
            drawn[i] = left[place];
            left[place] = left[max - 1 - i];
        }
        return drawn;
    }
}
