using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text;
using Engine;
using Google.FlatBuffers;
using OrbFS;
using OrbFSProtocol;
using Xunit;

namespace Tests;

public class StoreTests
{
    const string Index = "ORBFS_DB";

    static OrbFSReader Reader => OrbFSReader.GetInstance;

    static string Stored(string name) => $"{Application.PersistentPath}/ORBFS_FS_INDEX/{name}";

    static string? Read(string path)
    {
        byte[]? bytes = Reader.GetFileContent(path, out bool found);
        Assert.Equal(bytes != null, found);
        return found ? Encoding.UTF8.GetString(bytes!) : null;
    }

    /// <summary>A store whose files hold a mark and their own name, in two data files by turns.</summary>
    static (string Name, byte[] Bytes)[] Store(string mark, params string[] names)
    {
        var encoder = new OrbFSEncoder();
        encoder.Init(OrbFSConst.ORBFS_PASSWORD);
        var builder = new FlatBufferBuilder(64);
        List<byte>[] nodes = [[], []];
        var entries = names.Select((name, i) =>
        {
            byte[] bytes = Encoding.UTF8.GetBytes(mark + name);
            int offset = nodes[i % 2].Count;
            encoder.Encrypt(bytes, offset);
            nodes[i % 2].AddRange(bytes);
            return FbOrbFSDBIndex.CreateFbOrbFSDBIndex(
                builder, 100 + (uint)i, builder.CreateString(name), (uint)offset, (uint)bytes.Length, (byte)(i % 2));
        }).ToArray();
        builder.Finish(FbOrbFSDB.CreateFbOrbFSDB(builder, FsIndexesOffset: FbOrbFSDB.CreateFsIndexesVector(builder, entries)).Value);
        return [(Index, builder.SizedByteArray()), .. nodes.Select((node, i) => ($"OrbNode_{i}.orbfs", node.ToArray()))];
    }

    static ZippedGame Packaged(params string[] names) => new(Store("", names).Select(file => ("ORBFS/" + file.Name, file.Bytes)));

    static void Install((string Name, byte[] Bytes)[] store)
    {
        foreach (var (name, bytes) in store) WholeFile.Write(Stored(name), bytes);
    }

    [Theory]
    [InlineData("UI/Login/UILogin.lua", "ui/LOGIN/uilogin", 0)]
    [InlineData("ui/ab.lua", "ui/a", -1)]
    [InlineData("ui/a.lua", "net/a", -1)]
    [InlineData("ui/a.lua", "ui/a.txt", -1)]
    [InlineData("ui/a.lua net/a.lua", "net/a", 1)]
    [InlineData("ui/a.lua net/a.lua", "a", 0)]
    [InlineData("ui/a.lua net/a.lua map/a.lua", "net/a", 1)]
    [InlineData("ui/a.lua net/a.lua a.lua", "a", 2)]
    [InlineData("gui/a.lua old/ui/a.lua ui/a.lua", "ui/a", 2)]
    [InlineData("gui/a.lua old/ui/a.lua ui/a.lua", "ui/a.lua", 2)]
    [InlineData("gui/a.lua old/ui/a.lua new/ui/a.lua", "ui/a", 1)]
    [InlineData("net/a.lua gui/a.lua tui/a.lua", "ui/a", 1)]
    [InlineData("a.min.lua a.lua", "a", 1)]
    [InlineData("a.txt a.lua", "a.lua", 1)]
    [InlineData("v1.2/a.lua v1/a", "v1/a", 1)]
    public void A_request_takes_the_file_that_fits_best(string stored, string request, int expected)
    {
        string[] names = stored.Split(' ');
        using var game = Packaged(names);
        Reader.InitReader();
        Assert.Equal(names.ElementAtOrDefault(expected), Read(request));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Scripts_and_bundles_come_out_as_the_packer_put_them_in()
    {
        using var content = new TemporaryContent
        {
            ["settings/game.txt"] = "",
            ["scripts/a/Odd.lua"] = "x=1",
            ["scripts/b/Odd.lua"] = "return 'zwölf'",
            ["scripts/empty.lua"] = "",
        };
        uint hash = content.Pack().Single(file => file.Name == "assets/Bundles/Android/Android").Hash;
        using var game = new TestGame(options => options with { Package = content.Package });
        Reader.InitReader();
        Assert.Equal(["x=1", "return 'zwölf'", ""], new[] { "a/Odd", "b/odd", "empty" }.Select(Read));

        var blocks = new OrbFSCustomReader(OrbFSUtils.GetApplicationStreamPath() + "Bundles/Android", "abindex.db");
        blocks.InitReader("ABM_{0}.orbfs");
        Assert.Equal(hash, blocks.GetFileHash("ANDROID", out _));
        Assert.Equal(PackageFile.ReadAll($"{content.Package}!assets/Bundles/Android/Android"), blocks.GetFileContent("android", out _));
        blocks.ClearReader();
    }

    [Fact]
    public void The_general_reader_goes_by_whole_names_and_its_own_password()
    {
        using var game = new ZippedGame();
        Install(Store("", "x/A.lua", "y/a.lua", "z/a.lua"));
        var reader = new OrbFSCustomReader(Stored(""), Index);
        reader.InitReader("OrbNode_{0}.orbfs", true, OrbFSConst.ORBFS_PASSWORD);
        Assert.Equal("z/a.lua"u8.ToArray(), reader.GetFileContent("Z/a.lua", out _));
        reader.ClearReader();
        Assert.Equal("x/A.lua"u8.ToArray(), reader.GetFileContent("x/a.lua", out _));
        Assert.Equal((7L, 102u), (reader.GetFileOffset("z/a.lua", out _), reader.GetFileHash("z/a.lua", out _)));
        Assert.Equal("OrbNode_1.orbfs", reader.GetIndexNodeName(reader.GetFileIndex("y/a.lua", out _)));
        Assert.Equal((null, -1L, 0u, false),
            (reader.GetFileContent("x/a", out _), reader.GetFileOffset("x/a", out _), reader.GetFileHash("x/a", out bool found), found));
        reader.ClearReader();
        Assert.Throws<FileNotFoundException>(() => new OrbFSCustomReader(OrbFSUtils.GetApplicationStreamPath(), Index).InitReader("{0}"));
    }

    [Fact]
    public void An_updated_store_is_kept_until_a_repair_deletes_its_index()
    {
        using var game = Packaged("a.lua");
        Reader.InitReader();
        Assert.Equal("a.lua", Read("a"));

        Install(Store("updated ", "a.lua"));
        Reader.InitReader();
        Assert.Equal("updated a.lua", Read("a"));
        Reader.ClearOrbFSReader();
        Assert.Equal("updated a.lua", Read("a"));

        Reader.ClearOrbFSDB();
        Reader.InitReader();
        Assert.Equal("a.lua", Read("a"));
    }

    [Fact]
    public void A_package_without_a_store_leaves_the_reader_invalid_until_one_comes()
    {
        using var game = new ZippedGame();
        Assert.True(Reader.InitCopy());
        Reader.InitReader();
        Assert.Equal((false, null), (Reader.IsValid, Read("a")));
        Install(Store("", "a.lua"));
        Reader.InitReader();
        Assert.Equal((true, "a.lua"), (Reader.IsValid, Read("a")));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_damaged_index_is_refused_or_read_without_a_fault()
    {
        using var game = new ZippedGame();
        var store = Store("", "a.lua", "b.lua", "x/a.lua");
        byte[] good = store[0].Bytes;
        Install(store);
        // An index that is cut off by up to three bytes is still valid, because these only end and pad a name.
        byte[][] refused =
        [
            .. Enumerable.Range(0, good.Length - 3).Select(length => good[..length]),
            new byte[good.Length],
            [.. "<html><body>Sign in</body></html>"u8],
        ];
        foreach (byte[] index in refused)
        {
            Open(good);
            Open(index);
            Assert.Equal((false, null), (Reader.IsValid, Read("a")));
            Assert.Contains(Stored(Index), Assert.Single(game.Errors));
        }
        foreach (byte value in new byte[] { 0, 0x7F, 0xFF })
            for (int at = 0; at < good.Length; at++)
            {
                Open([.. good[..at], value, .. good[(at + 1)..]]);
                Assert.Null(Record.Exception(() => (Read("a"), Read("b"), Read("x/a"))));
            }

        void Open(byte[] index)
        {
            game.Game.Log.Clear();
            File.WriteAllBytes(Stored(Index), index);
            Reader.InitReader();
        }
    }

    [Fact]
    public void A_cut_or_missing_data_file_costs_only_the_files_in_it()
    {
        using var game = new ZippedGame();
        var store = Store("", "a.lua", "b.lua", "c.lua");
        Install([store[0], (store[1].Name, store[1].Bytes[..^1])]);
        Reader.InitReader();
        Assert.Equal(["a.lua", null, null], new[] { "a", "b", "c" }.Select(Read));
        Assert.Collection(game.Errors, line => Assert.Contains("OrbNode_1.orbfs", line), line => Assert.Contains("c.lua", line));
    }

    [Fact]
    public void A_copy_that_is_killed_says_so_and_never_mixes_two_stores()
    {
        using var game = Packaged("a.lua", "b.lua");
        var outcomes = new List<string>();
        for (bool copied = false; !copied;)
        {
            Install(Store("old ", "b.lua", "a.lua"));
            var disk = new StoppedDisk(outcomes.Count);
            Disk.Current = disk;
            copied = Reader.InitCopy();
            Disk.Current = new Disk();
            Assert.Equal(!disk.Stopped, copied);
            Reader.InitReader();
            outcomes.Add($"{Read("a")}, {Read("b")}");
        }
        Assert.Equal(["old a.lua, old b.lua", "a.lua, b.lua"], outcomes.Distinct());
        Assert.Equal(3, Directory.GetFiles(Stored("")).Length);
    }

    [Theory]
    [InlineData(Index)]
    [InlineData("OrbNode_0.orbfs")]
    [InlineData(Index + ".new")]
    public void A_folder_that_an_update_has_put_in_the_way_of_the_copy_is_deleted(string name)
    {
        using var game = Packaged("a.lua");
        WholeFile.Write(Stored(name + "/x"), "");
        Assert.True(Reader.InitCopy());
        Reader.InitReader();
        Assert.Equal("a.lua", Read("a"));
    }

    [Theory]
    [InlineData("ORBFS/..")]
    [InlineData("ORBFS/.")]
    [InlineData("ORBFS/..\\outside")]
    public void An_entry_that_leaves_the_folder_fails_the_copy_and_leaves_nothing_behind(string name)
    {
        using var game = new ZippedGame(ZippedGame.Text("ORBFS/" + Index, "index"), ZippedGame.Text(name, "hostile"));
        Assert.False(Reader.InitCopy());
        Assert.Contains(name, Assert.Single(game.Errors));
        Assert.Empty(Directory.GetFiles(game.Game.Folder, "*", SearchOption.AllDirectories));
    }
}
