using System;
using System.Linq;

namespace Engine;

/// <summary>
/// A value over time: cubic between its keys, and continued before and after them as the two modes say.
/// Keys may share a time; the value then jumps there, and the last of them is used.
/// </summary>
public sealed class Curve
{
    CurveKey[] _keys = [];

    // The index of the last segment found. Reads mostly go forward in small steps, so the search starts here.
    int _hint;

    public Curve() { }

    public Curve(params CurveKey[] keys) => Keys = keys;

    [Saved] public WrapMode Before { get; set; }
    [Saved] public WrapMode After { get; set; }

    /// <summary>A copy of the keys in order of time. They may be set in any order.</summary>
    [Saved]
    public CurveKey[] Keys
    {
        get => [.. _keys];
        set => _keys = [.. value.Where(HasTime).OrderBy(key => key.time)];
    }

    public int Count => _keys.Length;
    public CurveKey this[int index] => _keys[index];

    public static Curve Constant(float value) => new(new CurveKey(0, value));

    public static Curve Linear(float startTime, float startValue, float endTime, float endValue)
    {
        var slope = (endValue - startValue) / (endTime - startTime);
        return new(new CurveKey(startTime, startValue, slope, slope), new CurveKey(endTime, endValue, slope, slope));
    }

    public static Curve EaseInOut(float startTime, float startValue, float endTime, float endValue) =>
        new(new CurveKey(startTime, startValue), new CurveKey(endTime, endValue));

    public Curve Clone() => new() { _keys = [.. _keys], Before = Before, After = After };

    /// <summary>Adds a key and returns its index, or -1 for a key without a usable time.</summary>
    public int Add(CurveKey key)
    {
        if (!HasTime(key)) return -1;
        var index = _keys.Length;
        while (index > 0 && _keys[index - 1].time > key.time) index--;
        _keys = [.. _keys.AsSpan(0, index), key, .. _keys.AsSpan(index)];
        return index;
    }

    /// <summary>
    /// Replaces a key by another and returns the new one's index. For a key without a usable time nothing
    /// changes, and it returns -1.
    /// </summary>
    public int Move(int index, CurveKey key)
    {
        if (!HasTime(key)) return -1;
        Remove(index);
        return Add(key);
    }

    public void Remove(int index) => _keys = [.. _keys.AsSpan(0, index), .. _keys.AsSpan(index + 1)];

    /// <summary>The value at a time; 0 without keys.</summary>
    public float Evaluate(float time)
    {
        var keys = _keys;
        if (keys.Length == 0) return 0;
        float start = keys[0].time, end = keys[^1].time;
        if (time < start)
        {
            if (Before == WrapMode.Hold || start == end) return keys[0].value;
            time = Inside(time, start, end, Before);
        }
        else if (time > end)
        {
            if (After == WrapMode.Hold || start == end) return keys[^1].value;
            time = Inside(time, start, end, After);
        }
        var index = LastUpTo(time, keys);
        return index == keys.Length - 1 ? keys[index].value : Between(in keys[index], in keys[index + 1], time);
    }

    static float Inside(float time, float start, float end, WrapMode mode) => start + (mode == WrapMode.Loop
        ? Maths.Repeat(time - start, end - start)
        : Maths.PingPong(time - start, end - start));

    static float Between(in CurveKey left, in CurveKey right, float time)
    {
        // An infinite slope makes a step, and so does NaN.
        if (!float.IsFinite(left.outTangent + right.inTangent)) return left.value;
        var length = right.time - left.time;
        var share = (time - left.time) / length;
        var rest = 1 - share;
        return rest * rest * ((1 + 2 * share) * left.value + share * length * left.outTangent)
            + share * share * ((1 + 2 * rest) * right.value - rest * length * right.inTangent);
    }

    int LastUpTo(float time, CurveKey[] keys)
    {
        var low = _hint;
        for (var tries = 0; tries < 2 && low < keys.Length - 1; tries++, low++)
            if (time >= keys[low].time && time < keys[low + 1].time) return _hint = low;

        low = 0;
        for (var high = keys.Length; high - low > 1;)
        {
            var middle = (low + high) / 2;
            if (keys[middle].time <= time) low = middle;
            else high = middle;
        }
        return _hint = low;
    }

    static bool HasTime(CurveKey key)
    {
        if (float.IsFinite(key.time)) return true;
        Log.Warning($"Curve: key {key} left out, expected a finite time");
        return false;
    }
}
