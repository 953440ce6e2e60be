using System.Collections.Generic;

namespace Nimbo;

/// <summary>A package of the version-index service, with its files by their paths.</summary>
public sealed class NimboClientFilePackage
{
    public string? packageName;
    public Dictionary<string, NimboFile> fileMaps = [];

    public string? Test { get; set; }
}
