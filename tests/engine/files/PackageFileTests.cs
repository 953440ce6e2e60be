/*
 * Checks that PackageFile reads plain files and the uncompressed entries of zip packages, named by
 * paths such as "app.pkg!assets/a.txt". The tests write real files into a temporary folder, with
 * packages built in memory by Zip and, for the 64-bit form, rewritten by LongForm. Logged messages
 * are gathered in _errors, so a refused path shows as a null result together with an error.
 * Dispose resets the log and forgets the zip directories, because both are static and outlive a
 * test.
 */
using System;
using System.Buffers.Binary;
using System.Collections.Generic;
using System.IO;
using System.IO.Compression;
using System.Linq;
using System.Text;
using Engine;
using Xunit;

namespace Tests;

public sealed class PackageFileTests : IDisposable
{
    readonly TemporaryFolder _folder = new();
    readonly List<string> _errors = [];

    public PackageFileTests() => Log.Received += (text, _, _) => _errors.Add(text);

    public void Dispose()
    {
        Log.Reset();
        ZipDirectory.ForgetAll();
        _folder.Dispose();
    }

    /// <summary>
    /// {0} becomes the temporary folder. A null expectation means that the path is refused, for
    /// example because the name differs in case, the entry is compressed or the package is missing.
    /// An exclamation mark in a folder's name must not be taken for the end of a package's path.
    /// </summary>
    [Theory]
    [InlineData("{0}/plain.txt", "plain")]
    [InlineData("{0}\\odd!folder\\plain.txt", "odd")]
    [InlineData("{0}/app.pkg!assets/a.txt", "first")]
    [InlineData("{0}/app.pkg!/assets/a.txt", "first")]
    [InlineData("jar:file://{0}/app.pkg!/assets/deep/b.txt", "second")]
    [InlineData("jar:file://{0}/app.pkg!/assets\\deep\\b.txt", "second")]
    [InlineData("{0}/odd!folder/app.pkg!/assets/a.txt", "first")]
    [InlineData("{0}/app.pkg!assets/empty", "")]
    [InlineData("{0}/missing.txt", null)]
    [InlineData("{0}", null)]
    [InlineData("", null)]
    [InlineData("{0}/app.pkg!assets/A.txt", null)]
    [InlineData("{0}/app.pkg!assets/packed.txt", null)]
    [InlineData("{0}/plain.txt!assets/a.txt", null)]
    [InlineData("{0}/missing.pkg!assets/a.txt", null)]
    [InlineData("jar:file://{0}/missing.pkg!/assets/a.txt", null)]
    [InlineData("jar:file://{0}/plain.txt", null)]
    public void PathsLeadToFilesAndStoredEntries(string pattern, string? expected)
    {
        Directory.CreateDirectory(_folder["odd!folder"]);
        File.WriteAllText(_folder["plain.txt"], "plain");
        File.WriteAllText(_folder["odd!folder/plain.txt"], "odd");
        File.WriteAllBytes(_folder["app.pkg"], Zip());
        File.WriteAllBytes(_folder["odd!folder/app.pkg"], Zip());
        string path = string.Format(pattern, _folder.Path);

        string? text = Text(path);
        using PackageFile? file = PackageFile.Open(path);

        Assert.Equal(expected, text);
        Assert.Equal(expected?.Length, file?.Length);
        // The path is opened twice, by Text and by Open, and each refusal logs one error, hence
        // two.
        Assert.Equal(expected == null ? 2 : 0, _errors.Count);
        Assert.All(_errors, error => Assert.StartsWith(path + ": ", error));
    }

    [Fact]
    public void ReadsStayInsideTheEntry()
    {
        File.WriteAllBytes(_folder["app.pkg"], Zip());
        using var file = PackageFile.Open(_folder["app.pkg!assets/a.txt"])!;
        byte[] into = new byte[8];

        // The entry holds the five bytes of "first", so only three are left from offset 2, and the
        // rest of the buffer stays zero.
        Assert.Equal(3, file.Read(2, into));
        Assert.Equal("rst\0\0\0\0\0", Encoding.UTF8.GetString(into));
        Assert.Equal(0, file.Read(5, into));
        // An offset this large would overflow if it were added to the entry's place in the
        // package.
        Assert.Equal(0, file.Read(long.MaxValue, into));
        Assert.Throws<EndOfStreamException>(() => file.ReadExactly(2, into));

        using var stream = file.AsStream();
        stream.Seek(-2, SeekOrigin.End);
        Assert.Equal("st", new StreamReader(stream).ReadToEnd());
    }

    [Fact]
    public void AReplacedPackageIsReadAnew()
    {
        string path = _folder["app.pkg"];
        File.WriteAllBytes(path, Zip());
        Assert.Equal("first", Text(path + "!assets/a.txt"));

        // ForgetAll isn't called in between, so the replacement has to be noticed without it. The
        // new text is seven bytes longer.
        File.WriteAllBytes(path, Zip("longer first"));
        Assert.Equal("longer first", Text(path + "!assets/a.txt"));
    }

    [Fact]
    public void ACutPackageGivesNothing()
    {
        byte[] zip = Zip();
        // Tries each length from an empty file to one that lacks only the last byte. Each adds one
        // error, so length 0 leaves one.
        for (int length = 0; length < zip.Length; length++)
        {
            File.WriteAllBytes(_folder["app.pkg"], zip[..length]);
            Assert.Null(PackageFile.Open(_folder["app.pkg!assets/a.txt"]));
            Assert.Equal(length + 1, _errors.Count);
        }
    }

    /// <summary>With any byte of the zip's headers wrong, the entry is read correctly or not at all, without an exception.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ASpoiledPackageGivesTheEntryOrNothing(bool longForm)
    {
        byte[] zip = longForm ? LongForm(Zip()) : Zip();
        File.WriteAllBytes(_folder["app.pkg"], zip);
        Assert.Equal("first", Text(_folder["app.pkg!assets/a.txt"]));

        int refused = 0;
        for (int at = 0; at < zip.Length; at++)
        {
            // Flips the lowest bit, the highest bit, then all eight.
            foreach (byte change in (byte[])[0x01, 0x80, 0xff])
            {
                byte[] spoiled = (byte[])zip.Clone();
                spoiled[at] ^= change;
                File.WriteAllBytes(_folder["app.pkg"], spoiled);
                // The spoiled file is as long as the one before, so a directory remembered from
                // that one could hide the change.
                ZipDirectory.ForgetAll();
                _errors.Clear();
                byte[]? bytes = PackageFile.ReadAll(_folder["app.pkg!assets/a.txt"]);
                refused += _errors.Count;
                Assert.Equal(bytes == null ? 1 : 0, _errors.Count);
                // Only the length is compared, because the changed byte may lie in the entry's own
                // text.
                Assert.True(bytes == null || bytes.Length == 5, $"{bytes?.Length} bytes with {change:x} at {at}");
            }
        }
        // At least 100 refusals show that the changes do reach the reader.
        Assert.InRange(refused, 100, zip.Length * 3);
    }

    static string? Text(string path) =>
        PackageFile.ReadAll(path) is { } bytes ? Encoding.UTF8.GetString(bytes) : null;

    static byte[] Zip(string first = "first")
    {
        using var bytes = new MemoryStream();
        // The archive writes its directory when it is disposed, so this block must end before the
        // bytes are taken.
        using (var zip = new ZipArchive(bytes, ZipArchiveMode.Create, leaveOpen: true))
        {
            // LongForm needs this entry to be the first, at offset 0, and five bytes long.
            Add(zip, "assets/a.txt", first, CompressionLevel.NoCompression);
            Add(zip, "assets/deep/b.txt", "second", CompressionLevel.NoCompression);
            Add(zip, "assets/empty", "", CompressionLevel.NoCompression);
            Add(zip, "assets/packed.txt", new string('x', 100), CompressionLevel.Optimal);
        }
        return bytes.ToArray();
    }

    static void Add(ZipArchive zip, string name, string text, CompressionLevel level)
    {
        using var stream = zip.CreateEntry(name, level).Open();
        stream.Write(Encoding.UTF8.GetBytes(text));
    }

    /// <summary>Rewrites the zip with 64-bit fields, as large ones have them.</summary>
    static byte[] LongForm(byte[] zip)
    {
        // Without a comment in the zip, the end record is its last 22 bytes, with the directory's
        // offset at 16.
        var end = zip.AsSpan(zip.Length - 22);
        int start = BinaryPrimitives.ReadInt32LittleEndian(end[16..]);
        int nameEnd = start + 46 + "assets/a.txt".Length;
        byte[] directory = [.. zip[start..nameEnd], .. Fields((ushort)1, (ushort)24, 5L, 5L, 0L), .. zip[nameEnd..^22]];
        // Sizes and offset of the first entry are filled with ones, which sends a reader to the
        // added 64-bit field.
        directory.AsSpan(20, 8).Fill(0xff);
        directory.AsSpan(42, 4).Fill(0xff);
        // Length of the added field: two numbers of 2 bytes and three of 8.
        directory[30] = 28;
        int longEnd = start + directory.Length;
        // The low byte of the number of entries, which is enough for four.
        long count = zip[^12];
        // The 64-bit end record comes first, then the locator with its offset, then the usual end
        // record, whose counts, size and offset are all ones. The 44 is what follows the record's
        // first twelve bytes: three numbers of 4 bytes and four of 8.
        return
        [
            .. zip[..start], .. directory,
            .. Fields(0x06064b50, 44L, 0, 0, 0, count, count, (long)directory.Length, (long)start),
            .. Fields(0x07064b50, 0, (long)longEnd, 1),
            .. Fields(0x06054b50, 0, (ushort)0xffff, (ushort)0xffff, -1, -1, (ushort)0),
        ];
    }

    /// <summary>
    /// The type of an argument sets its width: 2 bytes for ushort, 4 for int, 8 for long. Callers
    /// must cast or add an L, and any other type fails in the cast to long.
    /// </summary>
    static byte[] Fields(params object[] values) => values.SelectMany(value => value switch
    {
        ushort number => BitConverter.GetBytes(number),
        int number => BitConverter.GetBytes(number),
        _ => BitConverter.GetBytes((long)value),
    }).ToArray();
}
