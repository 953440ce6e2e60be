using System;
using System.Collections.Generic;
using System.Globalization;
using System.IO;
using Google.FlatBuffers;
using OrbFS;
using OrbFSProtocol;

namespace Packer;

/// <summary>Files laid back to back into numbered data files, with the index that finds them again.</summary>
sealed class PackedStore
{
    record struct Row(string Name, uint Hash, int Offset, int Size, int Node);

    const int DefaultSize = 64 << 20;

    // The game reads offsets as signed numbers, and the last file may reach beyond the size.
    const int MostSize = 1 << 30;

    // The index has one byte for the number of a data file.
    const int MostNodes = 256;

    readonly List<Row> _rows = [];
    readonly List<MemoryStream> _nodes = [];
    readonly string _nodeFormat, _sizeKey;
    readonly PackSettings _settings;
    readonly OrbFSEncoder? _encoder;
    readonly int _nodeSize;

    /// <param name="sizeKey">The setting that gives the size at which a new data file is begun.</param>
    /// <param name="password">Scrambles the files; null leaves them plain.</param>
    public PackedStore(string nodeFormat, PackSettings settings, string sizeKey, string? password = null)
    {
        _nodeFormat = nodeFormat;
        _settings = settings;
        _sizeKey = sizeKey;
        _nodeSize = settings.Number(sizeKey, DefaultSize, MostSize);
        if (password != null)
        {
            _encoder = new OrbFSEncoder();
            _encoder.Init(password);
        }
    }

    public void Add(string name, byte[] bytes, int hashFrom)
    {
        if (_nodes.Count == 0 || _nodes[^1].Length >= _nodeSize) _nodes.Add(new MemoryStream());
        if (_nodes.Count > MostNodes) _settings.Refuse(_sizeKey, $"more than {MostNodes} data files would be needed");
        var node = _nodes[^1];
        int offset = (int)node.Length;
        _rows.Add(new Row(name, OrbFSHash.GenerateEntryHash(bytes, hashFrom), offset, bytes.Length, _nodes.Count - 1));
        node.Write(bytes);
        _encoder?.Encrypt(node.GetBuffer().AsSpan(offset, bytes.Length), offset);
    }

    public IEnumerable<(string Name, byte[] Bytes)> DataFiles()
    {
        for (int i = 0; i < _nodes.Count; i++)
            yield return (string.Format(CultureInfo.InvariantCulture, _nodeFormat, i), _nodes[i].ToArray());
    }

    public byte[] Index()
    {
        var builder = new FlatBufferBuilder(64 + _rows.Count * 64);
        var entries = _rows.ConvertAll(row => FbOrbFSDBIndex.CreateFbOrbFSDBIndex(builder, row.Hash,
            builder.CreateString(row.Name), (uint)row.Offset, (uint)row.Size, (byte)row.Node));
        var list = FbOrbFSDB.CreateFsIndexesVector(builder, entries.ToArray());
        // The count's field is too narrow for a large store; readers use the list's own length.
        short count = (short)Math.Min(_rows.Count, short.MaxValue);
        builder.Finish(FbOrbFSDB.CreateFbOrbFSDB(builder, Verion: 1, IndexCount: count, FsIndexesOffset: list).Value);
        return builder.SizedByteArray();
    }
}
