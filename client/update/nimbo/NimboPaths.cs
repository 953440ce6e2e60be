using System.IO;
using Engine;

namespace Nimbo;

/// <summary>Where the names in the update service's documents may lead. Each gives a full path, or null for a name that is refused.</summary>
static class NimboPaths
{
    /// <summary>The persistent folder or one below it, named in full or from there.</summary>
    public static string? PersistentFolder(string folder)
    {
        if (folder.Contains('\0')) return null;
        var root = Application.PersistentPath;
        var relative = Path.GetRelativePath(root, Path.Combine(root, folder.Replace('\\', '/')));
        // One on another drive has no relative path.
        return Path.IsPathRooted(relative) ? null : SafePath.Inside(root, relative.Replace('\\', '/'));
    }

    /// <summary>Never the folder itself: a file grows beside its place, and beside the folder is outside it.</summary>
    public static string? FileIn(string folder, string name) =>
        SafePath.Inside(folder, name.Replace('\\', '/')) is { } path && !Path.EndsInDirectorySeparator(path) && Path.GetRelativePath(folder, path) != "."
            ? path.Replace('\\', '/')
            : null;
}
