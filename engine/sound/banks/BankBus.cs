using System.Collections.Generic;

namespace Engine;

/// <summary>The volume rules for the sounds of a bus. Their factors are multiplied.</summary>
public sealed class BankBus
{
    /// <summary>For each parameter, a curve of points [value, volume] with linear interpolation.</summary>
    public Dictionary<BankName, float[][]> By { get; set; } = [];

    /// <summary>For a state, written as "Group/State", the volume while it holds.</summary>
    public Dictionary<BankName, float> In { get; set; } = [];

    /// <summary>Milliseconds that a change of state takes.</summary>
    public float Fade { get; set; }

    /// <summary>The volume for a value of a parameter.</summary>
    public static float Volume(float[][] points, float value)
    {
        var next = 0;
        while (next < points.Length && points[next][0] <= value) next++;
        if (next == 0) return points[0][1];
        if (next == points.Length) return points[^1][1];
        var (from, to) = (points[next - 1], points[next]);
        return from[1] + (to[1] - from[1]) * (value - from[0]) / (to[0] - from[0]);
    }
}
