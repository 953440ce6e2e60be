using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Security.Cryptography;
using System.Text.Json;
using Engine;

namespace Packer;

/// <summary>The files that the update service serves. The service itself only adds its addresses.</summary>
sealed class ServiceFolder
{
    static readonly JsonSerializerOptions s_readable = new() { WriteIndented = true };

    readonly Dictionary<string, byte[]> _files = [];

    /// <param name="packaged">The app package's own files, which an updated client downloads to undo the update.</param>
    public ServiceFolder(IReadOnlyList<UpdateFile> updated, IReadOnlyList<UpdateFile> packaged)
    {
        _files.Add("files.json", List(updated));
        _files.Add("packaged.json", List(packaged));
        foreach (var file in updated) _files.Add("Files/" + file.Name, file.Bytes);
        foreach (var file in packaged.Where(file => !file.Bytes.AsSpan().SequenceEqual(_files.GetValueOrDefault("Files/" + file.Name))))
            _files.Add("Packaged/" + file.Name, file.Bytes);
    }

    /// <summary>False when the name is taken.</summary>
    public bool TryAdd(string name, byte[] bytes) => _files.TryAdd(name, bytes);

    /// <summary>
    /// Replaces the folder. A crash leaves the whole old folder, the whole new one or none; the next run removes the leftovers.
    /// </summary>
    public void Write(string folder)
    {
        var disk = Disk.Current;
        string beside = folder + "~", old = folder + "~old";
        foreach (string rest in ((string[])[beside, old]).Where(Directory.Exists)) disk.DeleteFolder(rest);
        foreach (var (name, bytes) in _files) WholeFile.Write(Path.Join(beside, name), bytes);
        if (Directory.Exists(folder)) disk.MoveFolder(folder, old);
        disk.MoveFolder(beside, folder);
        if (Directory.Exists(old)) disk.DeleteFolder(old);
    }

    /// <summary>The packages of an index document.</summary>
    static byte[] List(IEnumerable<UpdateFile> files) => JsonSerializer.SerializeToUtf8Bytes(
        files.GroupBy(file => (file.Alias, file.Folder)).Select(package => new
        {
            filePackageAlias = package.Key.Alias,
            filePackageDestDir = package.Key.Folder,
            nimboFileList = package.Select(file => new
            {
                NimBoFilePath = file.Name,
                FileSize = file.Bytes.Length,
                NimboHash = file.Hash,
                NimboTag = file.Tag,
                NimboSha256 = Convert.ToHexStringLower(SHA256.HashData(file.Bytes)),
            }),
        }), s_readable);
}
