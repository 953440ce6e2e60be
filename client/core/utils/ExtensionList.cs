using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;

namespace KZ;

/// <summary>A null list counts as an empty one.</summary>
public static class ExtensionList
{
    public static int Count<T>(this List<T>? list) => list?.Count ?? 0;

    public static bool IsNullOrEmpty<T>([NotNullWhen(false)] this List<T>? list) => list is not { Count: > 0 };

    public static IEnumerable<T> CheckNull<T>(this IEnumerable<T>? sequence) => sequence ?? [];
}
