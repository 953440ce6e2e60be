using System;
using System.IO;
using Packer;

namespace Tests;

/// <summary>
/// An app package with the bundles "changed" and "same" and one script, and an update with new versions of the first and the script.
/// The manifest "Android" changes with them, since it names each bundle's hash.
/// </summary>
public sealed class UpdatePackage : IDisposable
{
    readonly TemporaryContent _content = new()
    {
        ["templates/Changed/bundle.txt"] = "changed",
        ["templates/Changed/Words.txt"] = "packaged",
        ["templates/Same/bundle.txt"] = "same",
        ["templates/Same/Words.txt"] = "packaged",
        ["scripts/Main.lua"] = "-- packaged",
        ["update/templates/Changed/Words.txt"] = "updated",
        ["update/scripts/Main.lua"] = "-- updated, and longer",
    };

    readonly PackOptions _options;

    public UpdatePackage() => Pack.Run(_options = new(_content.Source, _content.Package) { WithUpdate = true });

    public string Package => _content.Package;

    /// <summary>A file of the update service's folder.</summary>
    public string this[string name] => Path.Join(_options.UpdateFolder, name);

    public void Dispose() => _content.Dispose();
}
