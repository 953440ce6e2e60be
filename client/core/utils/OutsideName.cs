using System.IO;
using Engine;

namespace KZ;

/// <summary>Names of files that come from scripts, archives and lists.</summary>
static class OutsideName
{
    /// <summary>The file's full path; null and an error line when the name leads out of the folder or to the folder itself.</summary>
    public static string? FileIn(string folder, string name)
    {
        // What is written whole first goes beside its place, and beside the folder is outside it.
        if (SafePath.Inside(folder, name) is { } path && Path.GetRelativePath(folder, path) != ".") return path;
        Log.Error($"'{name}' names no file inside {folder}");
        return null;
    }
}
