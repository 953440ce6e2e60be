using System;
using System.Buffers.Binary;
using System.Collections.Generic;
using System.IO;
using System.IO.Hashing;
using System.Linq;
using System.Threading;
using System.Threading.Tasks;

namespace Engine;

/// <summary>An open bundle file. Reads the directory when it is opened, and the bytes of an entry on demand.</summary>
sealed class BundleFile : IDisposable
{
    /// <summary>An asset or scene. Its references are indices into <see cref="BundleFile.References"/>.</summary>
    public readonly record struct Entry(string Path, string Class, long Position, int Length, uint Checksum, int[] References);

    public readonly record struct Reference(string Bundle, string Path, string Class);

    readonly record struct Head(long Start, long Length, int DirectoryLength, uint DirectoryChecksum);

    readonly PackageFile _file;
    int _users = 1;

    public string Path { get; }
    public string Name { get; }
    public Dictionary<string, string> Settings { get; } = [];
    public string[] Classes { get; }
    public Reference[] References { get; }
    public Entry[] Assets { get; }
    public Entry[] Scenes { get; }

    /// <summary>Throws <see cref="IOException"/> or <see cref="InvalidDataException"/> when the file is missing or damaged.</summary>
    public BundleFile(string path, long offset)
    {
        Path = path;
        _file = PackageFile.OpenOrThrow(path);
        try
        {
            var head = ReadHead(offset);
            var directoryStart = head.Start + BundleFormat.HeadLength;
            var directory = ReadChecked(directoryStart, head.DirectoryLength, head.DirectoryChecksum, "the directory");
            var reader = new Directory(directory, directoryStart + directory.Length);
            Name = reader.Text();
            foreach (var (key, value) in reader.All(static r => (r.Text(), r.Text()))) Settings[key] = value;
            Classes = reader.All(static r => r.Text());
            References = reader.All(static r => new Reference(r.Text(), r.Text(), r.Text()));
            Assets = reader.All(r => r.Entry(r.Text(), References.Length));
            Scenes = reader.All(r => r.Entry("", References.Length));
            var length = reader.DataEnd - head.Start;
            if (length != head.Length)
                throw new InvalidDataException($"expected {length} bytes by the directory, found {head.Length} by the head");
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    /// <summary>Throws <see cref="InvalidDataException"/> when the bytes don't match their checksum.</summary>
    public byte[] Read(in Entry entry) => ReadChecked(entry.Position, entry.Length, entry.Checksum, entry.Path);

    /// <summary>Reads every asset and scene, and throws at the first one that is damaged.</summary>
    public void Verify()
    {
        foreach (var entry in Assets.Concat(Scenes)) Read(entry);
    }

    /// <summary>Runs a read on a pool thread. The file stays open until it ends, even if the bundle is unloaded meanwhile.</summary>
    public Task<byte[]> Later(Func<byte[]> read)
    {
        Interlocked.Increment(ref _users);
        return Task.Run(() =>
        {
            try { return read(); }
            finally { Dispose(); }
        });
    }

    public void Dispose()
    {
        if (Interlocked.Decrement(ref _users) == 0) _file.Dispose();
    }

    byte[] ReadChecked(long position, int length, uint checksum, string what)
    {
        var bytes = _file.ReadBytes(position, length);
        var found = Crc32.HashToUInt32(bytes);
        if (found != checksum) throw new InvalidDataException($"expected the checksum {checksum:X8} for {what}, found {found:X8}");
        return bytes;
    }

    /// <param name="offset">Of the leading bytes or of the mark behind them: callers pass either.</param>
    Head ReadHead(long offset)
    {
        if (offset < 0 || offset > _file.Length) throw new InvalidDataException($"expected a bundle, the file has {_file.Length} bytes");
        Span<byte> bytes = stackalloc byte[BundleFormat.Lead + BundleFormat.HeadLength];
        var count = _file.Read(offset, bytes);
        foreach (var lead in (ReadOnlySpan<int>)[0, BundleFormat.Lead])
        {
            if (count < lead + BundleFormat.HeadLength) break;
            var head = bytes[lead..];
            if (BinaryPrimitives.ReadUInt32LittleEndian(head) != BundleFormat.Mark) continue;
            var version = BinaryPrimitives.ReadInt32LittleEndian(head[4..]);
            if (version != BundleFormat.Version)
                throw new InvalidDataException($"expected a bundle of format {BundleFormat.Version}, found format {version}");
            var length = BinaryPrimitives.ReadInt64LittleEndian(head[8..]);
            var rest = _file.Length - offset - lead;
            if (length > rest) throw new InvalidDataException($"expected a bundle of {length} bytes, found {rest}");
            var directory = BinaryPrimitives.ReadInt32LittleEndian(head[16..]);
            if (directory < 0 || directory > length - BundleFormat.HeadLength)
                throw new InvalidDataException($"expected a directory within {length} bytes, found one of {directory}");
            return new(offset + lead, length, directory, BinaryPrimitives.ReadUInt32LittleEndian(head[20..]));
        }
        throw new InvalidDataException($"expected a bundle, found {Convert.ToHexString(bytes[..count])}");
    }

    /// <summary>Reads the directory and adds up where the data of each entry lies.</summary>
    sealed class Directory(byte[] bytes, long dataStart)
    {
        readonly BinaryReader _reader = new(new MemoryStream(bytes, false));

        public long DataEnd { get; private set; } = dataStart;

        public string Text() => _reader.ReadString();

        public T[] All<T>(Func<Directory, T> read)
        {
            var items = new T[Count()];
            for (var i = 0; i < items.Length; i++) items[i] = read(this);
            return items;
        }

        public Entry Entry(string type, int references)
        {
            var path = Text();
            var position = DataEnd;
            var length = _reader.ReadInt32();
            if (length < 0) throw new InvalidDataException($"expected a length for {path}, found {length}");
            DataEnd += length;
            var checksum = _reader.ReadUInt32();
            return new(path, type, position, length, checksum, All(r => r.Index(references)));
        }

        int Index(int count)
        {
            var index = _reader.ReadInt32();
            if (index < 0 || index >= count) throw new InvalidDataException($"expected one of {count} references, found {index}");
            return index;
        }

        /// <summary>Every item takes at least one byte, so a count beyond the remaining bytes is refused before allocating.</summary>
        int Count()
        {
            var count = _reader.ReadInt32();
            var left = bytes.Length - _reader.BaseStream.Position;
            return count >= 0 && count <= left ? count : throw new InvalidDataException($"expected at most {left} entries, found {count}");
        }
    }
}
