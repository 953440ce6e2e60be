/*
 * Finds where an entry's bytes lie in a zip, so that PackageFile can read them in place. Of
 * returns the cached directory for a path or builds a new one: FindDirectory locates the list of
 * entries from the record at the file's end, and ReadEntries turns it into a map by name. Find
 * then checks the entry's own header, which decides where the data begins. The cache is shared
 * between threads under a lock, while an instance doesn't change once built.
 */
using System;
using System.Buffers.Binary;
using System.Collections.Generic;
using System.IO;
using System.Text;

namespace Engine;

/// <summary>
/// The positions of the entries in a zip file, cached until the file changes. The runtime's zip reader is of no use here,
/// because its streams can't seek.
/// </summary>
sealed class ZipDirectory
{
    const uint EndMark = 0x06054b50, LongEndMark = 0x06064b50, LongEndPointerMark = 0x07064b50;
    const uint EntryMark = 0x02014b50, HeaderMark = 0x04034b50;
    const int EndSize = 22, LongEndSize = 56, LongEndPointerSize = 20, EntrySize = 46, HeaderSize = 30;
    const int LongestComment = ushort.MaxValue;

    static readonly Dictionary<string, ZipDirectory> s_known = [];

    readonly Dictionary<string, Entry> _entries;
    readonly long _fileLength;
    readonly DateTime _fileTime;

    /// <summary>
    /// Keeps names and numbers but not the PackageFile, because a cached instance outlives the
    /// handle it was read through.
    /// </summary>
    ZipDirectory(PackageFile zip, DateTime fileTime)
    {
        _fileLength = zip.Length;
        _fileTime = fileTime;
        (long start, long size, long count) = FindDirectory(zip);
        _entries = ReadEntries(zip.ReadBytes(start, size), count);
    }

    public static ZipDirectory Of(string path, PackageFile zip)
    {
        // Asked of the open handle, not the path, so it belongs to the file being read even if
        // another has replaced it.
        var time = zip.LastWriteTime;
        lock (s_known)
        {
            // Building inside the lock keeps two threads from reading the same directory twice. If
            // the constructor throws, nothing is stored and the next call tries again.
            if (!s_known.TryGetValue(path, out var known) || known._fileLength != zip.Length || known._fileTime != time)
                s_known[path] = known = new ZipDirectory(zip, time);
            return known;
        }
    }

    public IEnumerable<string> Names => _entries.Keys;

    public static void ForgetAll()
    {
        lock (s_known)
            s_known.Clear();
    }

    /// <summary>Where the bytes of a stored entry begin and how many they are.</summary>
    public (long Start, long Length) Find(PackageFile zip, string name)
    {
        if (!_entries.TryGetValue(name, out var entry))
            throw new FileNotFoundException($"expected an entry \"{name}\", found none among the package's {_entries.Count}");
        // Bytes are handed out as they lie in the package, so only uncompressed, unencrypted
        // entries (method 0) will do.
        if (entry.Method != 0 || entry.Encrypted || entry.StoredLength != entry.Length)
            throw new InvalidDataException("expected a stored entry, found " + (entry.Encrypted
                ? "an encrypted one"
                : $"method {entry.Method}, {entry.Length} bytes in {entry.StoredLength}"));
        byte[] expected = Encoding.UTF8.GetBytes(name);
        ReadOnlySpan<byte> header = zip.ReadBytes(entry.Header, HeaderSize + expected.Length);
        if (U32(header, 0) != HeaderMark || U16(header, 26) != expected.Length || !header[HeaderSize..].SequenceEqual(expected))
            throw new InvalidDataException($"expected the entry's header at {entry.Header}, found something else");
        // The extra field's length comes from this header, as it may differ from the one in the
        // directory. A header at 1000 with an 8-byte name and 4 extra bytes puts the data at 1000
        // + 30 + 8 + 4 = 1042.
        long start = entry.Header + HeaderSize + expected.Length + U16(header, 28);
        // Subtracts instead of adding start and length, since a huge Zip64 length could overflow
        // the sum.
        if (entry.Length < 0 || entry.Length > zip.Length - start)
            throw new InvalidDataException($"expected {entry.Length} bytes at {start}, the package has {zip.Length}");
        return (start, entry.Length);
    }

    static (long Start, long Size, long Count) FindDirectory(PackageFile zip)
    {
        // The comment after the end record has a 16-bit length, so the record starts within the
        // last 22 + 65,535 = 65,557 bytes.
        long tailStart = Math.Max(0, zip.Length - EndSize - LongestComment);
        ReadOnlySpan<byte> tail = zip.ReadBytes(tailStart, zip.Length - tailStart);
        for (int at = tail.Length - EndSize; at >= 0; at--)
        {
            var end = tail[at..];
            // The mark may also occur by chance, so the comment must end exactly at the file's
            // end: with 10 bytes of comment, 32 bytes must remain.
            if (U32(end, 0) != EndMark || EndSize + U16(end, 20) != end.Length)
                continue;
            ushort count = U16(end, 10);
            uint size = U32(end, 12);
            uint start = U32(end, 16);
            // A field at its maximum says that the real value is in the Zip64 record.
            return start == uint.MaxValue || size == uint.MaxValue || count == ushort.MaxValue
                ? FindLongDirectory(zip, tailStart + at) ?? (start, size, count)
                : (start, size, count);
        }
        throw new InvalidDataException($"expected a zip file, found {zip.Length} bytes without a directory at their end");
    }

    /// <summary>Reads the Zip64 end record. Null when there is none, which is legal for exactly 65,535 entries.</summary>
    static (long Start, long Size, long Count)? FindLongDirectory(PackageFile zip, long endStart)
    {
        if (endStart < LongEndPointerSize)
            return null;
        // The pointer to the Zip64 record lies directly before the ordinary end record.
        ReadOnlySpan<byte> pointer = zip.ReadBytes(endStart - LongEndPointerSize, LongEndPointerSize);
        if (U32(pointer, 0) != LongEndPointerMark)
            return null;
        long at = I64(pointer, 8);
        ReadOnlySpan<byte> end = zip.ReadBytes(at, LongEndSize);
        return U32(end, 0) == LongEndMark
            ? (I64(end, 48), I64(end, 40), I64(end, 32))
            : throw new InvalidDataException($"expected the zip's long directory end at {at}, found something else");
    }

    static Dictionary<string, Entry> ReadEntries(ReadOnlySpan<byte> directory, long count)
    {
        // An entry takes at least 46 bytes, so 460 bytes hold at most 10. Checked first, because
        // the count sets the dictionary's capacity.
        if (count < 0 || count > directory.Length / EntrySize)
            throw new InvalidDataException($"expected {count} zip entries, found a directory of {directory.Length} bytes");
        var entries = new Dictionary<string, Entry>((int)count);
        for (int at = 0; count > 0; count--)
        {
            var entry = directory[at..];
            if (entry.Length < EntrySize || U32(entry, 0) != EntryMark)
                throw new InvalidDataException($"expected a zip entry at {at} of the directory, found something else");
            int nameEnd = EntrySize + U16(entry, 28);
            int extraEnd = nameEnd + U16(entry, 30);
            int size = extraEnd + U16(entry, 32);
            if (size > entry.Length)
                throw new InvalidDataException($"expected a zip entry of {size} bytes, found {entry.Length} left");
            // Of two entries with the same name the first is used, as in other readers.
            entries.TryAdd(Encoding.UTF8.GetString(entry[EntrySize..nameEnd]), ReadEntry(entry, entry[nameEnd..extraEnd]));
            at += size;
        }
        return entries;
    }

    static Entry ReadEntry(ReadOnlySpan<byte> entry, ReadOnlySpan<byte> extra)
    {
        var longs = LongFields(extra);
        // The Zip64 fields come in this order; each is present only if its 32-bit field is 0xFFFFFFFF.
        long length = Take(U32(entry, 24), ref longs);
        long stored = Take(U32(entry, 20), ref longs);
        long header = Take(U32(entry, 42), ref longs);
        return new Entry(header, length, stored, U16(entry, 10), (U16(entry, 8) & 1) != 0);
    }

    /// <summary>
    /// Walks the extra fields, each a 2-byte id, a 2-byte size and its data, to the Zip64 one (id
    /// 1). Empty when there is none; a size that runs past the end is cut.
    /// </summary>
    static ReadOnlySpan<byte> LongFields(ReadOnlySpan<byte> extra)
    {
        while (extra.Length >= 4)
        {
            int size = Math.Min(U16(extra, 2), extra.Length - 4);
            if (U16(extra, 0) == 1)
                return extra.Slice(4, size);
            extra = extra[(4 + size)..];
        }
        return default;
    }

    /// <summary>
    /// Consumes 8 bytes only when the 32-bit value is at its maximum, so the order of calls
    /// matters. If length and stored length are at theirs and the header isn't, the first two take
    /// 8 bytes each and the header keeps its value.
    /// </summary>
    static long Take(uint value, ref ReadOnlySpan<byte> longs)
    {
        if (value != uint.MaxValue || longs.Length < 8)
            return value;
        long full = I64(longs, 0);
        longs = longs[8..];
        return full;
    }

    static ushort U16(ReadOnlySpan<byte> bytes, int at) => BinaryPrimitives.ReadUInt16LittleEndian(bytes[at..]);

    static uint U32(ReadOnlySpan<byte> bytes, int at) => BinaryPrimitives.ReadUInt32LittleEndian(bytes[at..]);

    /// <summary>
    /// Signed, so a value too big for a long turns negative and fails the range checks.
    /// </summary>
    static long I64(ReadOnlySpan<byte> bytes, int at) => BinaryPrimitives.ReadInt64LittleEndian(bytes[at..]);

    readonly record struct Entry(long Header, long Length, long StoredLength, ushort Method, bool Encrypted);
}
