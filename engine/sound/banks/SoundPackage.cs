using System;
using System.IO;
using System.Linq;

namespace Engine;

/// <summary>A zip with banks and their sounds: a file of its own or an entry of the app package.</summary>
sealed record SoundPackage(int Id, string Name, string Path)
{
    public const StringComparison AnyCase = StringComparison.OrdinalIgnoreCase;

    /// <summary>Throws when the file is missing or isn't a zip.</summary>
    public void Check() => Has("");

    public bool Has(string entry)
    {
        using var file = PackageFile.OpenOrThrow(Path);
        return Find(ZipDirectory.Of(Path, file), entry) is not null;
    }

    public byte[] Read(string entry)
    {
        using var file = PackageFile.OpenOrThrow(Path);
        var directory = ZipDirectory.Of(Path, file);
        var (start, length) = directory.Find(file, Find(directory, entry) ?? entry);
        return file.ReadBytes(start, length);
    }

    /// <summary>The entry's name as it is stored, whatever its case; null when there is none.</summary>
    static string? Find(ZipDirectory directory, string entry) => directory.Names.FirstOrDefault(name => name.Equals(entry, AnyCase));

    /// <summary>The path of a package: an update's copy comes before the app package's. Null when there is neither.</summary>
    public static string? Locate(string name, string updates)
    {
        // "\" separates folders on some systems only.
        if (name is "" or "." or ".." || name.AsSpan().ContainsAny('/', '\\')) return null;
        var updated = FindUpdate(name, updates);
        if (updated is not null || Application.PackagePath == "") return updated;
        using var app = PackageFile.OpenOrThrow(Application.PackagePath);
        var entry = ZipDirectory.Of(Application.PackagePath, app).Names.FirstOrDefault(entry => HasFileName(entry, name));
        return entry is null ? null : $"jar:file://{Application.PackagePath}!/{entry}";
    }

    /// <summary>The file of that name in the folder or below it, or null.</summary>
    public static string? FindUpdate(string name, string folder)
    {
        if (!Directory.Exists(folder)) return null;
        var all = new EnumerationOptions { RecurseSubdirectories = true, AttributesToSkip = FileAttributes.None };
        return Directory.EnumerateFiles(folder, "*", all).Where(path => HasFileName(path, name)).Min(StringComparer.Ordinal);
    }

    static bool HasFileName(string path, string name) => System.IO.Path.GetFileName(path).Equals(name, AnyCase);
}
