using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using OrbFSProtocol;

namespace OrbFS;

/// <summary>The numbered data files of one store. Each is opened on first use, and reopened after it was closed.</summary>
sealed class OrbFSDataFiles(string folder, string nodeFormat, OrbFSEncoder? encoder)
{
    readonly Dictionary<byte, OrbFSStream> _fsTableStreams = [];

    public string NameOf(FbOrbFSDBIndex entry) => string.Format(nodeFormat, entry.FsTableNumber);

    public OrbFSStream StreamOf(FbOrbFSDBIndex entry)
    {
        if (_fsTableStreams.TryGetValue(entry.FsTableNumber, out var stream) && stream.IsValid) return stream;
        string path = Path.Join(folder, NameOf(entry));
        OrbFSDebug.Log("=---=Create OrbFSStream  {0}", path);
        return _fsTableStreams[entry.FsTableNumber] = new OrbFSStream(path);
    }

    /// <summary>False, with an error in the log, when a file is missing or too short for its entries.</summary>
    public bool Hold(IEnumerable<FbOrbFSDBIndex> entries)
    {
        foreach (var group in entries.GroupBy(NameOf))
        {
            var file = new FileInfo(Path.Join(folder, group.Key));
            long length = file.Exists ? file.Length : 0, expected = group.Max(static entry => (long)entry.FsOffset + entry.FsSize);
            if (length >= expected) continue;
            OrbFSDebug.LogError($"{file}: expected {expected} bytes, found {length}");
            return false;
        }
        return true;
    }

    /// <summary>The entry's unscrambled bytes; null, with an error in the log, when its data file is missing or too short.</summary>
    public byte[]? Read(FbOrbFSDBIndex entry)
    {
        var stream = StreamOf(entry);
        try
        {
            uint offset = entry.FsOffset;
            byte[]? bytes = stream.File?.ReadBytes(offset, entry.FsSize);
            encoder?.Encrypt(bytes, (int)(offset % OrbFSConst.ORBFS_KEY_BYTE_LEN));
            return bytes;
        }
        catch (Exception e) when (e is IOException or InvalidDataException)
        {
            OrbFSDebug.LogError($"{entry.FsName} in {stream.FilePath}: {e.Message}");
            return null;
        }
    }

    public void Close()
    {
        foreach (var stream in _fsTableStreams.Values) stream.Close();
    }
}
