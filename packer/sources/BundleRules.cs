using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using KZ;
using OrbFS;

namespace Packer;

/// <summary>Which bundles a file goes into: the nearest <c>bundle.txt</c> in its folder or above names them.</summary>
sealed class BundleRules(SourceFolder source, PackErrors errors)
{
    public const string FileName = "bundle.txt";
    const string Wildcard = "*";

    readonly Dictionary<string, IReadOnlyList<string>> _byList = [];
    readonly HashSet<string> _spellings = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>The bundles' names in the order of the list; empty when no list covers the file.</summary>
    public IReadOnlyList<string> For(string file) =>
        source.Nearest(FileName, file) is { } list ? [.. NamesIn(list).Select(name => Expand(name, file))] : [];

    /// <summary>A "*" in a name stands for the file's own name, in lower case and without its ending.</summary>
    string Expand(string name, string file)
    {
        if (!name.Contains(Wildcard)) return name;
        name = name.Replace(Wildcard, Path.GetFileNameWithoutExtension(file).ToLowerInvariant());
        if (Fault(name) is { } fault) errors.Add(file, 1, $"its bundle \"{name}\": {fault}");
        return name;
    }

    IReadOnlyList<string> NamesIn(string list)
    {
        if (!_byList.TryGetValue(list, out var names)) _byList[list] = names = Read(list);
        return names;
    }

    IReadOnlyList<string> Read(string list)
    {
        var lines = TextLines.Read(list).ToArray();
        if (lines.Length == 0) errors.Add(list, 1, "names no bundle");
        foreach (var (number, name) in lines)
            if (!name.Contains(Wildcard) && Fault(name) is { } fault) errors.Add(list, number, $"\"{name}\": {fault}");
        return lines.Select(line => line.Text).Distinct().ToArray();
    }

    string? Fault(string name)
    {
        // No dots: a bundle is a file beside the package's other files, which all have a dot in their names.
        if (!name.All(c => char.IsAsciiLetterOrDigit(c) || c is '_' or '-'))
            return "a bundle's name has only letters, digits, \"_\" and \"-\"";
        if (name.Contains(OrbFSConst.ORBFS_PACKAGE_TAG)) return $"\"{OrbFSConst.ORBFS_PACKAGE_TAG}\" marks the files of the script store";
        if (name.Equals(KZAssetBundleUtils.MANIFEST_BUNDLE, StringComparison.OrdinalIgnoreCase))
            return "this bundle is the list of all others";
        _spellings.Add(name);
        if (_spellings.TryGetValue(name, out string? other) && other != name)
            return $"another bundle is \"{other}\", and names match without regard to case";
        return null;
    }
}
