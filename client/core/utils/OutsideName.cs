using System.IO;
using Engine;

namespace KZ;

/// <summary>Names of files that come from scripts, archives and lists.</summary>
static class OutsideName
{
    /// <summary>The full path; null and an error line when the name leads out of the folder.</summary>
    public static string? PathIn(string folder, string name) => SafePath.Inside(folder, name) ?? Refuse(folder, name);

    /// <summary>Refuses the folder itself too: what is written whole first goes beside its place, and beside the folder is outside it.</summary>
    public static string? FileIn(string folder, string name) =>
        PathIn(folder, name) is not { } path ? null : Path.GetRelativePath(folder, path) == "." ? Refuse(folder, name) : path;

    /// <summary>For the two above, a name that may also be a full path: one that lies elsewhere then leads out, and is refused.</summary>
    public static string From(string folder, string nameOrPath) =>
        nameOrPath.Contains('\0') ? nameOrPath : Path.GetRelativePath(folder, Path.Combine(folder, nameOrPath)).Replace(Path.DirectorySeparatorChar, '/');

    static string? Refuse(string folder, string name)
    {
        Log.Error($"'{name}' names nothing inside {folder}");
        return null;
    }
}
