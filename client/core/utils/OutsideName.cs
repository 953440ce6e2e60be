using System.IO;
using Engine;

namespace KZ;

/// <summary>Checks file names that come from scripts, archives and lists, so that none can leave its folder.</summary>
static class OutsideName
{
    /// <summary>The full path; null and an error line when the name leads out of the folder.</summary>
    public static string? PathIn(string folder, string name) => SafePath.Inside(folder, name) ?? Refuse(folder, name);

    /// <summary>
    /// Like <see cref="PathIn"/>, but also refuses the folder itself: its temporary file for an atomic write would lie outside.
    /// </summary>
    public static string? FileIn(string folder, string name)
    {
        if (PathIn(folder, name) is not { } path) return null;
        return Path.GetRelativePath(folder, path) == "." ? Refuse(folder, name) : path;
    }

    /// <summary>
    /// Makes a name or a full path relative to the folder, for <see cref="PathIn"/> and <see cref="FileIn"/>. They refuse the result
    /// when the path lies elsewhere.
    /// </summary>
    public static string From(string folder, string nameOrPath)
    {
        if (nameOrPath.Contains('\0')) return nameOrPath;
        return Path.GetRelativePath(folder, Path.Combine(folder, nameOrPath)).Replace(Path.DirectorySeparatorChar, '/');
    }

    static string? Refuse(string folder, string name)
    {
        Log.Error($"'{name}' names nothing inside {folder}");
        return null;
    }
}
