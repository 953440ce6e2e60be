using System;
using System.IO;

namespace Engine;

/// <summary>Joins a folder and a name that came from outside, so that the result can't leave the folder.</summary>
public static class SafePath
{
    /// <summary>
    /// The full path of <paramref name="relative"/> below <paramref name="root"/>. Null when it would leave it, or when one of its parts
    /// ends in <see cref="WholeFile.HalfWritten"/>. Joined as text: "/a" is "root/a".
    /// </summary>
    public static string? Inside(string root, string relative)
    {
        // A backslash separates folders on some systems only; a name must mean the same on all of them.
        if (relative.AsSpan().ContainsAny('\\', '\0'))
            return null;
        string folder = Path.TrimEndingDirectorySeparator(Path.GetFullPath(root));
        string below = Path.EndsInDirectorySeparator(folder) ? folder : folder + Path.DirectorySeparatorChar;
        string full = Path.GetFullPath(below + relative);
        if (full == folder)
            return full;
        if (!full.StartsWith(below, StringComparison.Ordinal))
            return null;
        string[] parts = full[below.Length..].Split(Path.DirectorySeparatorChar);
        return Array.Exists(parts, static part => part.EndsWith(WholeFile.HalfWritten, StringComparison.Ordinal)) ? null : full;
    }
}
