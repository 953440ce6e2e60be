using System;
using System.IO;

namespace Engine;

/// <summary>Joins a folder and a name that came from outside, so that the result can't leave the folder.</summary>
public static class SafePath
{
    /// <summary>
    /// The full path of <paramref name="relative"/> below <paramref name="root"/>, or null when it would leave it.
    /// Joined as text: "/a" is "root/a".
    /// </summary>
    public static string? Inside(string root, string relative)
    {
        // A backslash separates folders on some systems only; a name must mean the same on all of them.
        if (relative.AsSpan().ContainsAny('\\', '\0'))
            return null;
        string folder = Path.TrimEndingDirectorySeparator(Path.GetFullPath(root));
        string below = Path.EndsInDirectorySeparator(folder) ? folder : folder + Path.DirectorySeparatorChar;
        string full = Path.GetFullPath(below + relative);
        return full == folder || full.StartsWith(below, StringComparison.Ordinal) ? full : null;
    }
}
