using System;

namespace KZ;

/// <summary>Reads units, vectors and settings out of the cells of the design tables.</summary>
public static class SDHelper
{
    /// <summary>Whether an id or a path is absent. White space alone is not.</summary>
    public static bool GetSDIsZeroString([System.Diagnostics.CodeAnalysis.NotNullWhen(false)] string? str) => string.IsNullOrEmpty(str) || str.AsSpan().Trim() is "0" or "0.0";
}
