using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Nimbo;

/// <summary>Returns the entries of a list round-robin. Lists with the same content share one counter.</summary>
public static class PollingHelper
{
    /// <summary>With more lists than this, all counters are reset.</summary>
    public const int ResetThreshold = 500;

    static readonly Dictionary<string, int> s_texts = [];
    static readonly Dictionary<string[], int> s_arrays = new(EqualityComparer<string[]>.Create(ArraysEqual, static array => array.Length));

    static PollingHelper() => Game.Ended += static () =>
    {
        s_texts.Clear();
        s_arrays.Clear();
    };

    public static string PollingGet(string text, char delimiter) =>
        text.Contains(delimiter) ? SplitStr(text, delimiter, GetIndex(text)) : text;

    public static string PollingGet(string[] array) => array.Length == 1 ? array[0] : array[GetIndex(array) % array.Length];

    /// <summary>The number of earlier calls with this text.</summary>
    public static int GetIndex(string text) => Count(s_texts, text);

    /// <summary>The key is a copy, because the caller may change its array.</summary>
    public static int GetIndex(string[] array) => Count(s_arrays, [.. array]);

    public static string SplitStr(string text, char delimiter, int index)
    {
        var entries = text.Split(delimiter);
        return entries[index % entries.Length];
    }

    public static bool ArraysEqual(string[]? first, string[]? second) =>
        first == second || (first is not null && second is not null && first.SequenceEqual(second));

    static int Count<T>(Dictionary<T, int> counters, T key) where T : notnull
    {
        if (counters.Count > ResetThreshold) counters.Clear();
        var count = counters.GetValueOrDefault(key);
        counters[key] = count + 1;
        return count;
    }
}
