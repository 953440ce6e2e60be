using System;

namespace Modelling;

/// <summary>A movement: the stance at each second.</summary>
sealed record Clip(string Name, float Length, bool Loops, Func<float, Stance> At)
{
    public const int FramesPerSecond = 30;

    /// <summary>How high a figure hops for each metre that it moves between two keys, so that its feet don't slide.</summary>
    const float Hop = 0.2f;

    /// <summary>The number of steps between the first frame and the last.</summary>
    public int Steps => (int)MathF.Round(Length * FramesPerSecond);

    /// <param name="at">Takes the share of the clip that has passed.</param>
    public static Clip Loop(string name, float length, Func<float, Stance> at) => new(name, length, true, time => at(time / length));

    /// <summary>Goes once through the keys, and ends with the last.</summary>
    public static Clip Once(string name, Stance first, params Key[] keys) => new(name, keys[^1].Time, false, time =>
    {
        var next = Array.FindIndex(keys, key => time < key.Time);
        if (next < 0) return keys[^1].Stance;
        var (from, to) = (next == 0 ? new Key(0, first) : keys[next - 1], keys[next]);
        var share = (to.Easing ?? Ease.Smooth)((time - from.Time) / (to.Time - from.Time));
        var hop = Hop * MathF.Abs(to.Stance.Ahead - from.Stance.Ahead) * float.SinPi(share);
        return Stance.Mix(from.Stance, to.Stance, share) + new Stance { Rise = hop };
    });
}
