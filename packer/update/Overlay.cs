using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text.RegularExpressions;

namespace Packer;

/// <summary>
/// The content with one of its folders laid over it. It is a temporary folder of symbolic links, so importers need no special
/// case: a picture finds its notes and a bank its sounds, whichever of them is in the upper folder.
/// </summary>
sealed class Overlay : IDisposable
{
    /// <summary>Maps each link to the file that it points to.</summary>
    readonly Dictionary<string, string> _files = [];
    readonly string _lower;

    /// <param name="kept">The one folder of the content over which nothing is laid.</param>
    public Overlay(SourceFolder source, string upper, string kept)
    {
        _lower = source.Root;
        foreach (string folder in (string[])["", upper + "/"])
            foreach (string file in source.Files(folder).Except(source.Files($"{upper}/{kept}")))
                _files[$"{Root}/{file[$"{_lower}/{folder}".Length..]}"] = file;
        foreach (var (link, file) in _files)
        {
            Directory.CreateDirectory(Path.GetDirectoryName(link)!);
            File.CreateSymbolicLink(link, Path.GetFullPath(file));
        }
    }

    public string Root { get; } = Directory.CreateTempSubdirectory("overlay").FullName;

    /// <summary>Replaces a link by a file with this text.</summary>
    public void Replace(string name, string text)
    {
        // Deletes the link first, or the text would overwrite the original file.
        File.Delete($"{Root}/{name}");
        File.WriteAllText($"{Root}/{name}", text);
    }

    /// <summary>Maps an overlay path, or all such paths in a text, back to the files that the author knows.</summary>
    public string Original(string text) =>
        _files.GetValueOrDefault(text) ?? Regex.Replace(
            text, $@"{Regex.Escape(Root)}\S*", path => _files.GetValueOrDefault(path.Value) ?? _lower + path.Value[Root.Length..]);

    public void Dispose() => Directory.Delete(Root, recursive: true);
}
