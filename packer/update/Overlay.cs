using System;
using System.Collections.Generic;
using System.IO;
using System.Text.RegularExpressions;

namespace Packer;

/// <summary>
/// The content with one of its folders laid over it. It is a real folder, made of links, so that no importer has to know:
/// a picture finds its notes and a bank its sounds, whichever of them the upper folder brings.
/// </summary>
sealed class Overlay : IDisposable
{
    /// <summary>By the link, the file that it stands for.</summary>
    readonly Dictionary<string, string> _files = [];
    readonly string _lower;

    public Overlay(SourceFolder source, string upper)
    {
        _lower = source.Root;
        foreach (string folder in (string[])["", upper + "/"])
            foreach (string file in source.Files(folder))
                _files[$"{Root}/{file[$"{_lower}/{folder}".Length..]}"] = file;
        foreach (var (link, file) in _files)
        {
            Directory.CreateDirectory(Path.GetDirectoryName(link)!);
            File.CreateSymbolicLink(link, Path.GetFullPath(file));
        }
    }

    public string Root { get; } = Directory.CreateTempSubdirectory("overlay").FullName;

    /// <summary>Puts a text in the place of a link.</summary>
    public void Replace(string name, string text)
    {
        // Or it would be written through the link.
        File.Delete($"{Root}/{name}");
        File.WriteAllText($"{Root}/{name}", text);
    }

    /// <summary>A path, or a text with paths in it, as the author knows the files.</summary>
    public string Original(string text) => _files.GetValueOrDefault(text)
        ?? Regex.Replace(text, $@"{Regex.Escape(Root)}\S*", path => _files.GetValueOrDefault(path.Value) ?? _lower + path.Value[Root.Length..]);

    public void Dispose() => Directory.Delete(Root, recursive: true);
}
