using System;
using System.Collections.Generic;
using System.IO;
using Packer;

namespace Tests;

/// <summary>A temporary content folder with files that the test writes, to be packed.</summary>
sealed class TemporaryContent : IDisposable
{
    readonly TemporaryFolder _folder = new();

    public string Source => _folder["source"];
    public string Package => _folder["test.pkg"];

    public string this[string name]
    {
        set => File.WriteAllText(CreateFolderOf(name), value);
    }

    public void Write(string name, byte[] bytes) => File.WriteAllBytes(CreateFolderOf(name), bytes);

    public IReadOnlyList<PackedFile> Pack() => global::Packer.Pack.Run(new PackOptions(Source, Package));

    /// <summary>Packs the content with its update and returns the folder that the update service serves.</summary>
    public string PackWithUpdate()
    {
        var options = new PackOptions(Source, Package) { WithUpdate = true };
        global::Packer.Pack.Run(options);
        return options.UpdateFolder;
    }

    public void Dispose() => _folder.Dispose();

    /// <summary>Creates the folders above a file and returns its full path.</summary>
    string CreateFolderOf(string name)
    {
        var file = _folder["source/" + name];
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        return file;
    }
}
