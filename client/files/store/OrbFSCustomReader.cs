using System;
using System.Collections.Generic;
using System.IO;
using Engine;
using OrbFSProtocol;

namespace OrbFS;

/// <summary>
/// Reads a store in any folder or inside the app package, such as the bundle blocks. Files are found by their whole name, ignoring case.
/// </summary>
public sealed class OrbFSCustomReader(string blockPath, string dbName)
{
    Dictionary<string, OrbFSFastIndex> _baseNameFileIndex = [];
    OrbFSDataFiles? _dataFiles;

    public bool IsValid => true;

    OrbFSDataFiles DataFiles => _dataFiles ?? throw new InvalidOperationException("InitReader has not been called");

    /// <summary>Reads the index, and throws when it is missing or damaged. In the format, {0} stands for a data file's number.</summary>
    public void InitReader(string nodeFormat, bool isEncrypt = false, string password = "")
    {
        byte[] index = blockPath.StartsWith(PackageFile.PackageAddress, StringComparison.Ordinal)
            ? OrbFSUtils.GetBytesFromZip(dbName) ?? throw new FileNotFoundException($"expected {dbName} in {blockPath}, found none")
            : File.ReadAllBytes(Path.Join(blockPath, dbName));
        _baseNameFileIndex = OrbFSFastIndex.Load(index, static name => name);
        var encoder = isEncrypt ? new OrbFSEncoder() : null;
        encoder?.Init(password);
        ClearReader();
        _dataFiles = new OrbFSDataFiles(blockPath, nodeFormat, encoder);
    }

    /// <summary>The first entry of that name. When there is none, the result is a default value that must not be read.</summary>
    public FbOrbFSDBIndex GetFileIndex(string path, out bool isFound)
    {
        isFound = _baseNameFileIndex.TryGetValue(path.ToLowerInvariant(), out var head);
        return head?.fsIndex ?? default;
    }

    public byte[]? GetFileContent(string path, out bool isFound)
    {
        var entry = GetFileIndex(path, out isFound);
        byte[]? bytes = isFound ? DataFiles.Read(entry) : null;
        isFound = bytes != null;
        return bytes;
    }

    public uint GetFileHash(string path, out bool isFound)
    {
        var entry = GetFileIndex(path, out isFound);
        return isFound ? entry.FsId : 0;
    }

    public long GetFileOffset(string path, out bool isFound)
    {
        var entry = GetFileIndex(path, out isFound);
        return isFound ? entry.FsOffset : -1;
    }

    /// <summary>The name of the data file that holds the entry.</summary>
    public string GetIndexNodeName(FbOrbFSDBIndex entry) => DataFiles.NameOf(entry);

    public OrbFSStream GetOrCreateStream(FbOrbFSDBIndex entry) => DataFiles.StreamOf(entry);

    /// <summary>Closes the data files; the next read reopens the one it needs.</summary>
    public void ClearReader() => _dataFiles?.Close();
}
