/*
 * Checks the layout of the packed sample byte by byte: the zip's entries, the block files with
 * their indexes, the asset map, the scrambled scripts and the table of hashes. The tests take the
 * entries from one SamplePackage that xUnit shares among them as a class fixture, so they must not
 * change the arrays. Expected values are worked out here from the entries and the sample's source
 * files. Two tests first make sure that the sample fills more than one data file, as offsets would
 * otherwise be tried in the first one alone.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.IO.Compression;
using System.IO.Hashing;
using System.Linq;
using System.Text;
using System.Text.Json;
using OrbFS;
using Packer;
using Xunit;

namespace Tests;

/// <summary>Reads the sample's package by its formats alone: nothing here shares code with what wrote it.</summary>
public sealed class PackageTests(SamplePackage package) : IClassFixture<SamplePackage>
{
    const string Bundles = "assets/Bundles/Android/", Scripts = "assets/ORBFS/";

    readonly Dictionary<string, byte[]> _entries = package.Entries;

    [Fact]
    public void Entries_are_stored_and_those_found_by_part_of_a_name_come_first()
    {
        using var zip = ZipFile.OpenRead(package.File);
        string[] names = [.. zip.Entries.Select(entry => entry.FullName)];
        Assert.Equal([Bundles + "abindex.db", Bundles + "normal_block_index.json"], names.Take(2));
        Assert.Contains("engine/player", names);
        // Equal lengths mean that the entry is stored without compression.
        Assert.All(zip.Entries, entry => Assert.Equal(entry.Length, entry.CompressedLength));
        // Case matters here: the block files beside the bundles end in .orbfs with small letters
        // and don't count as a match.
        Assert.All(names, name => Assert.Equal(name.StartsWith(Scripts, StringComparison.Ordinal), name.Contains("ORBFS")));
        Assert.DoesNotContain(names, name => name.EndsWith('/'));
        Assert.Equal(names.Length, names.Distinct(StringComparer.OrdinalIgnoreCase).Count());
        Assert.Equal(package.Files.Select(file => (file.Name, (long)file.Size)),
            zip.Entries.Select(entry => (entry.FullName, entry.Length)));
    }

    [Fact]
    public void Every_bundle_lies_in_a_block_and_beside_it()
    {
        var rows = RawStoreIndex.Read(_entries[Bundles + "abindex.db"]);
        string[] names = [.. rows.Select(row => row.Name)];
        // Bundles have no dot in their names, which tells them from the indexes and block files in
        // the same folder. A new file without an ending there would be taken for a bundle.
        Assert.Equal(
            _entries.Keys.Where(name => name.StartsWith(Bundles) && !name.Contains('.')).Select(name => name[Bundles.Length..]),
            names);
        Assert.Subset(names.ToHashSet(), new HashSet<string> { "Android", "demo_harbour", "demo_pier", "demo_rope", "demo_hill" });
        Assert.True(rows.Max(row => row.Node) > 0, "the sample is there to show more than one data file");
        foreach (var row in rows)
        {
            var plain = _entries[Bundles + row.Name];
            // The row gives the data file's number and the place in it; the bytes there equal the
            // bundle that also lies in the package under its own name.
            Assert.Equal(plain, _entries[$"{Bundles}ABM_{row.Node}.orbfs"].AsSpan((int)row.Offset, (int)row.Size));
            // The hash leaves out the bundle's first ten bytes, though the block holds them.
            Assert.Equal(XxHash32.HashToUInt32(plain.AsSpan(10)), row.Hash);
            Assert.Equal(row.Hash, package.Files.Single(file => file.Name == Bundles + row.Name).Hash);
        }
    }

    [Fact]
    public void The_asset_map_tells_path_ending_and_bundle()
    {
        // The map is a record of records: the outer fields are the entries, and the fields of an
        // entry are path, ending and bundle.
        string[] entries = [.. Fields(_entries[Bundles + "assetMapName.pbin"]).Select(entry => Describe(entry.Value))];
        Assert.Contains("1:Assets/ProjectRes/Demo/Harbour/Harbour 2:.asset 3:demo_harbour", entries);
        Assert.Contains("1:Assets/ProjectRes/json/SDDynamicText 2:.txt 3:tables", entries);
        // An asset that lies in two bundles has an entry for each of them.
        Assert.Equal(
            ["1:Assets/ProjectRes/Demo/Shared/Letter 2:.txt 3:demo_harbour", "1:Assets/ProjectRes/Demo/Shared/Letter 2:.txt 3:demo_hill"],
            entries.Where(entry => entry.Contains("Shared/Letter")));

        static string Describe(byte[] entry) =>
            string.Join(' ', Fields(entry).Select(field => $"{field.Number}:{Encoding.UTF8.GetString(field.Value)}"));
    }

    [Fact]
    public void Scripts_are_scrambled_by_their_position()
    {
        // The product may overflow 32 bits and wrap, which leaves the 31 bits kept by the mask
        // correct. For the text "ab" the key would be 97 * 131 + 98 = 12805.
        uint key = OrbFSConst.ORBFS_PASSWORD.Aggregate(0u, (hash, c) => (hash * 131 + c) & 0x7FFFFFFF);
        var rows = RawStoreIndex.Read(_entries[Scripts + "ORBFS_DB"]);
        Assert.Subset(rows.Select(row => row.Name).ToHashSet(), new HashSet<string> { "harbour/greeting.lua", "hills/greeting.lua" });
        Assert.True(rows.Max(row => row.Node) > 0, "the sample is there to show more than one data file");
        // The packer makes EntryList.lua from the names of the entries, so the sample has no
        // source file to compare it with.
        foreach (var row in rows.Where(row => row.Name != "menu/EntryList.lua"))
        {
            var bytes = _entries[$"{Scripts}OrbNode_{row.Node}.orbfs"].AsSpan((int)row.Offset, (int)row.Size).ToArray();
            // The key's four bytes repeat, lowest first, counted from the start of the data file
            // and not of the script. A script at offset 6 starts with the key's third byte, as 6 %
            // 4 * 8 is a shift by 16.
            for (int i = 0; i < bytes.Length; i++) bytes[i] ^= (byte)(key >> (int)((row.Offset + i) % 4 * 8));
            // Base scripts are looked up by file name alone and go before the sample's files.
            var expected = Scripting.BaseScripts.All.GetValueOrDefault(Path.GetFileName(row.Name))
                ?? File.ReadAllBytes($"{SamplePackage.Source}/scripts/{row.Name}");
            Assert.Equal(expected, bytes);
        }
    }

    [Fact]
    public void What_lies_in_no_block_has_its_hash_in_the_table()
    {
        var hashes = JsonSerializer.Deserialize<Dictionary<string, uint>>(_entries[Bundles + "normal_block_index.json"])!;
        // The table's keys are file names without folders, and the hash covers the whole file,
        // with no bytes left out.
        foreach (string name in _entries.Keys.Where(name => name.StartsWith(Scripts)).Append(Bundles + "assetMapName.pbin"))
            Assert.Equal(XxHash32.HashToUInt32(_entries[name]), hashes[Path.GetFileName(name)]);
    }

    [Fact]
    public void The_same_content_gives_the_same_bytes()
    {
        using var folder = new TemporaryFolder();
        // The sample was packed with its update and this run is without, so the comparison also
        // shows that an update leaves the package's bytes alone.
        Pack.Run(new PackOptions(SamplePackage.Source, folder["again.pkg"]));
        Assert.Equal(File.ReadAllBytes(package.File), File.ReadAllBytes(folder["again.pkg"]));
    }

    /// <summary>The fields of a record in the wire format; here all of them are texts or records.</summary>
    static List<(int Number, byte[] Value)> Fields(byte[] record)
    {
        var fields = new List<(int, byte[])>();
        var reader = new BinaryReader(new MemoryStream(record));
        while (reader.BaseStream.Position < record.Length)
        {
            // The low three bits are the wire type and the rest is the field's number: a head of
            // 26 is field 3 of type 2.
            int head = reader.Read7BitEncodedInt();
            // Type 2 means that a length and that many bytes follow. With another type the next
            // read would take something else for a length.
            Assert.Equal(2, head & 7);
            fields.Add((head >> 3, reader.ReadBytes(reader.Read7BitEncodedInt())));
        }
        return fields;
    }
}
