using System.Linq;

namespace Engine;

/// <summary>A colour over time: blended between its keys, held before and after them, and white without any.</summary>
public sealed class Gradient
{
    readonly GradientKey[] _keys;

    /// <summary>The keys may come in any order.</summary>
    public Gradient(params GradientKey[] keys) => _keys = [.. keys.OrderBy(key => key.time)];

    /// <summary>A copy, in order of time.</summary>
    public GradientKey[] Keys => [.. _keys];

    public Color Evaluate(float time)
    {
        var next = 0;
        while (next < _keys.Length && _keys[next].time <= time) next++;
        if (_keys.Length == 0) return Color.White;
        if (next == 0) return _keys[0].color;
        if (next == _keys.Length) return _keys[^1].color;
        ref readonly GradientKey left = ref _keys[next - 1], right = ref _keys[next];
        return Color.LerpUnclamped(left.color, right.color, (time - left.time) / (right.time - left.time));
    }
}
