using System.Diagnostics.CodeAnalysis;

namespace KZ;

/// <summary>A null array is treated as an empty one.</summary>
public static class ExtensionArray
{
    public static int Length<T>(this T[]? array) => array?.Length ?? 0;

    public static bool IsNullOrEmpty<T>([NotNullWhen(false)] this T[]? array) => array is not { Length: > 0 };
}
