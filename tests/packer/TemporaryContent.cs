using System;
using System.Collections.Generic;
using System.IO;
using Packer;

namespace Tests;

/// <summary>A folder of content written by the test itself.</summary>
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

    /// <summary>Gives the folder for the update service.</summary>
    public string PackWithUpdate()
    {
        var options = new PackOptions(Source, Package) { WithUpdate = true };
        global::Packer.Pack.Run(options);
        return options.UpdateFolder;
    }

    public void Dispose() => _folder.Dispose();

    /// <summary>Returns the file's full path.</summary>
    string CreateFolderOf(string name)
    {
        var file = _folder["source/" + name];
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        return file;
    }
}
