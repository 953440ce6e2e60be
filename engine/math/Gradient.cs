using System.Linq;

namespace Engine;

/// <summary>A colour over time: blended between its keys, held before and after them, and white without any.</summary>
public sealed class Gradient
{
    readonly GradientKey[] keys;

    /// <summary>The keys may come in any order.</summary>
    public Gradient(params GradientKey[] keys) => this.keys = [.. keys.OrderBy(key => key.time)];

    /// <summary>A copy, in order of time.</summary>
    public GradientKey[] Keys => [.. keys];

    public Color Evaluate(float time)
    {
        var next = 0;
        while (next < keys.Length && keys[next].time <= time) next++;
        if (keys.Length == 0) return Color.White;
        if (next == 0) return keys[0].color;
        if (next == keys.Length) return keys[^1].color;
        ref readonly GradientKey left = ref keys[next - 1], right = ref keys[next];
        return Color.LerpUnclamped(left.color, right.color, (time - left.time) / (right.time - left.time));
    }
}
