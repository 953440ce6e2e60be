using System;
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;

namespace KZ;

/// <summary>A null list is treated as an empty one.</summary>
public static class ExtensionList
{
    public static int Count<T>(this List<T>? list) => list?.Count ?? 0;

    public static bool IsNullOrEmpty<T>([NotNullWhen(false)] this List<T>? list) => list is not { Count: > 0 };

    public static IEnumerable<T> CheckNull<T>(this IEnumerable<T>? sequence) => sequence ?? [];

    /// <summary>An insertion sort for short lists: equal items keep their order, and nothing is allocated.</summary>
    public static void SortStable<T>(this List<T> list, Comparison<T> compare)
    {
        for (int i = 1; i < list.Count; i++)
        {
            var item = list[i];
            int place = i;
            for (; place > 0 && compare(list[place - 1], item) > 0; place--) list[place] = list[place - 1];
            list[place] = item;
        }
    }
}
