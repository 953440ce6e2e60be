/*
 * Checks the update folder that the packer writes beside the app package. The folder has two
 * lists, files.json for the updated state and packaged.json for the state of the app package, and
 * their difference is what an update brings. The tests compare both lists with the files on disk,
 * pack an update over existing content, gather the errors of a faulty update, and break a run at
 * one point after another. List and Script at the end read the folder's formats for them.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.IO.Compression;
using System.IO.Hashing;
using System.Linq;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;
using Engine;
using Packer;
using Tests.engine.graphics;
using Xunit;

namespace Tests;

public sealed class UpdatePackTests(SamplePackage sample) : IClassFixture<SamplePackage>
{
    /// <summary>
    /// One file of a list, together with the alias and folder of the package it is listed under.
    /// Contains and Except below rely on the record comparing by value: a file with the same name
    /// but another hash counts as a different one.
    /// </summary>
    sealed record Listed(string Alias, string Folder, string Name, int Size, uint Hash, int Tag, string Sha);

    [Fact]
    public void Both_lists_tell_the_truth_about_their_files_and_one_is_the_app_package()
    {
        var updated = List(sample.Update, "files.json");
        var packaged = List(sample.Update, "packaged.json");
        foreach (var file in updated) Check(file, File.ReadAllBytes($"{sample.Update}/Files/{file.Name}"));
        foreach (var file in packaged)
        {
            // A file that is the same in both lists lies in Files; Packaged holds those that the
            // update replaced.
            var bytes = File.ReadAllBytes($"{sample.Update}/{(updated.Contains(file) ? "Files" : "Packaged")}/{file.Name}");
            Check(file, bytes);
            // Single also demands that no two entries of the app package share this file name,
            // whatever their folders.
            Assert.Equal(sample.Entries.Single(entry => Path.GetFileName(entry.Key) == file.Name).Value, bytes);
        }
        Assert.Subset(updated.Select(file => $"{file.Alias} {file.Folder}/{file.Name} {file.Tag}").ToHashSet(), new HashSet<string>
        {
            "AB _AB/Android 1", "AB _AB/assetMapName.pbin 1", "AB _AB/demo_rope 1",
            "Sound _AB/Init.pck 1",
            "Almanac _packs/Almanac.zip 529",
            "Scripts ORBFS_FS_INDEX/ORBFS_DB 1", "Scripts ORBFS_FS_INDEX/OrbNode_1.orbfs 1",
        });
        // These are in the sample but untouched by its update, so a player with the app package
        // must not have to load them again.
        Assert.Empty(updated.Except(packaged).Select(file => file.Name).Intersect(["_movie_bundle", "demo_rope", "Lake.pck"]));

        static void Check(Listed file, byte[] bytes)
        {
            // The alias alone doesn't make a bundle: assetMapName.pbin is listed under AB as well,
            // but its hash covers the whole file. For bundles the first ten bytes are left out.
            // Size and SHA-256 cover the whole file in both cases.
            var isBundle = file.Alias == "AB" && !file.Name.Contains('.');
            Assert.Equal((bytes.Length, XxHash32.HashToUInt32(bytes.AsSpan(isBundle ? 10 : 0))), (file.Size, file.Hash));
            Assert.Equal(Convert.ToHexStringLower(SHA256.HashData(bytes)), file.Sha);
        }
    }

    [Fact]
    public void An_update_changes_what_it_touches_and_nothing_of_the_app_package()
    {
        using var content = new TemporaryContent
        {
            ["art/one/bundle.txt"] = "one",
            ["art/one/Word.txt"] = "unlit",
            ["art/one/Other.txt"] = "stays",
            ["art/two/bundle.txt"] = "two",
            ["art/two/Word.txt"] = "untouched",
            ["tables/bundle.txt"] = "tables",
            ["tables/SDDict.txt"] = """{ "a": {"CHS":"old"}, "b": {"CHS":1.50} }""",
            ["scripts/menu/entries/Credits.lua"] = "",
            ["scripts/menu/entries/parts/Helper.lua"] = "",
        };
        // The first run is made before any update exists. Its package and the source table are
        // kept to show afterwards that the second run changed neither.
        content.Pack();
        var package = File.ReadAllBytes(content.Package);
        var table = File.ReadAllText(content.Source + "/tables/SDDict.txt");
        content["update/art/one/Word.txt"] = "glowing";
        content["update/art/three/bundle.txt"] = "three";
        content["update/art/three/Word.txt"] = "added";
        content["update/tables/SDDict.txt"] = """{ "c": {"CHS":"added"}, "a": {"CHS":"new"} }""";
        content["update/scripts/menu/entries/Account.lua"] = "";
        content["update/packs/Almanac/spring/sayings.txt"] = "a saying";
        content["service/Pictures/note.txt"] = "as it is";

        var folder = content.PackWithUpdate();

        Assert.Equal(package, File.ReadAllBytes(content.Package));
        Assert.Equal(table, File.ReadAllText(content.Source + "/tables/SDDict.txt"));
        // Bundle two is missing because nothing in it changed. Android and assetMapName.pbin are
        // here because they describe the bundles, and ORBFS_DB and OrbNode_0.orbfs because of the
        // new script.
        Assert.Equal(["Almanac.zip", "Android", "ORBFS_DB", "OrbNode_0.orbfs", "assetMapName.pbin", "one", "tables", "three"],
            List(folder, "files.json").Except(List(folder, "packaged.json")).Select(file => file.Name).Order(StringComparer.Ordinal));
        using var game = new TestGame(options => options with { Package = content.Package });
        var one = AssetBundle.LoadFromFile(folder + "/Files/one", 10)!;
        // An updated bundle is complete: it holds the changed asset and also the one that the
        // update doesn't mention.
        Assert.Equal(("glowing", "stays"), (Text(one, "one/Word.txt"), Text(one, "one/Other.txt")));
        // Tables are merged by row: "a" is replaced, "b" stays and "c" is added at the end,
        // although the update names it first. The number 1.50 keeps its spelling, so values are
        // not rewritten on the way.
        Assert.Equal("""{"a":{"CHS":"new"},"b":{"CHS":1.50},"c":{"CHS":"added"}}""",
            JsonNode.Parse(Text(AssetBundle.LoadFromFile(folder + "/Files/tables", 10)!, "json/SDDict.txt"))!.ToJsonString());
        // The list joins entries of the app and the update in sorted order. Helper.lua is left out
        // because it lies in a folder below the entries.
        Assert.Equal("return {\n  \"menu.entries.Account\",\n  \"menu.entries.Credits\",\n}\n", Script(folder, "menu/EntryList.lua"));
        using var zip = ZipFile.OpenRead(folder + "/Files/Almanac.zip");
        // Names in the zip start below the pack's own folder, so "Almanac" is not part of them.
        Assert.Equal(("spring/sayings.txt", "a saying"),
            (zip.Entries.Single().FullName, new StreamReader(zip.Entries[0].Open()).ReadToEnd()));
        // Files under service are copied unchanged to the top of the update folder.
        Assert.Equal("as it is", File.ReadAllText(folder + "/Pictures/note.txt"));

        static string Text(AssetBundle bundle, string path) => bundle.LoadAsset<TextAsset>("Assets/ProjectRes/" + path)!.Text;
    }

    [Fact]
    public void Everything_wrong_with_an_update_is_told_with_its_own_place_and_nothing_is_written()
    {
        using var content = new TemporaryContent
        {
            ["art/bundle.txt"] = "art",
            ["art/Word.txt"] = "",
            ["settings/game.txt"] = "layers = Default, Sky",
            ["scenes/Night.scene"] = "<Scene><Object layer=\"Sky\"/></Scene>",
            ["tables/bundle.txt"] = "tables",
            ["tables/SDDict.txt"] = "{}",
            ["update/art/word.txt"] = "",
            ["update/art/Resources/Word.txt"] = "",
            ["update/art/pictures.txt"] = "wrap = Clamp",
            ["update/settings/game.txt"] = "",
            ["update/scripts/menu/entries/a.b.lua"] = "",
            ["update/tables/SDDict.txt"] = "[]",
            ["update/packs/loose.txt"] = "",
            ["update/packs/dev/save.txt"] = "",
            ["service/files.json"] = "[]",
            ["service/servers.json"] = "[\n  nonsense\n]",
            ["update/packs/Zeros/zeros"] = "",
        };
        content.Write("art/Resources/Flag.png", Pixels.Picture(1, Color.White).EncodePng());
        // Makes the file one byte larger than 256 MiB (268435457 bytes) without writing them from
        // here. Zeros shrink to almost nothing in a zip, which gives the extreme ratio that the
        // message speaks of. The empty text above is needed first, as it creates the folder.
        using (var zeros = File.OpenWrite(content.Source + "/update/packs/Zeros/zeros")) zeros.SetLength((256 << 20) + 1);

        var lines = Assert.Throws<PackException>(content.PackWithUpdate).Errors
            .Select(error => error.ToString().Replace(content.Source + "/", "")).ToList();

        // The wording of this message is not compared, just its place, and it must occur once. It
        // is taken out before the rest is compared as a list.
        Assert.Equal(1, lines.RemoveAll(line => line.StartsWith("service/servers.json:2: ")));
        // Night.scene brings no error, so the empty settings file in the update doesn't take the
        // layer Sky away from it. A dot in an entry's name is refused; dots already separate the
        // folders in names such as menu.entries.Account.
        Assert.Equal(
        [
            "service/files.json:1: the packer writes a file of this name itself",
            "update/art/Resources/Word.txt:1: this is built into the app package; no update can bring it",
            "update/art/pictures.txt:1: this is built into the app package; no update can bring it",
            "update/art/word.txt:1: art/Word.txt already makes the asset Assets/ProjectRes/word.txt",
            "update/packs/Zeros:1: the game refuses a zip that holds so much more than its own size",
            "update/packs/dev/save.txt:1: the game refuses this name: it is one of its own",
            "update/packs/loose.txt:1: only folders belong here",
            "update/scripts/menu/entries/a.b.lua:1: an entry's name has only letters, digits, \"_\" and \"-\"",
            "update/settings/game.txt:1: this is built into the app package; no update can bring it",
            "update/tables/SDDict.txt:1: expected a JSON Object, found Array",
        ], lines);
        // Nothing may lie beside the source: no package, no update folder and no leftovers.
        Assert.Equal([content.Source], Directory.GetFileSystemEntries(Path.GetDirectoryName(content.Package)!));
    }

    [Fact]
    public void A_broken_run_leaves_the_old_folder_the_new_one_or_none_and_the_next_clears_up()
    {
        using var content = new TemporaryContent { ["service/gone.txt"] = "" };
        var folder = content.PackWithUpdate();
        var old = Content(folder);
        // The new name must sort to the same place among the top files, between files.json and
        // packaged.json, because the expected listing below is made by replacing the name in the
        // old one.
        File.Move(content.Source + "/service/gone.txt", content.Source + "/service/new.txt");
        var left = new List<string>();
        // Breaks the first run at step 0, the next at step 1 and so on, until a run gets through.
        // The state after each run is added before the condition is tested, so the last, complete
        // run is recorded too. Nothing is cleaned between runs, so each must also cope with what
        // the one before left behind.
        for (var stopped = true; stopped; left.Add(Content(folder)))
        {
            var disk = new StoppedDisk(left.Count);
            Disk.Current = disk;
            try { content.PackWithUpdate(); }
            catch (IOException) { }
            finally { Disk.Current = new(); }
            stopped = disk.Stopped;
        }

        // An empty text stands for no folder, which is allowed. A half-filled folder would show up
        // as a third state.
        Assert.Equal([old, old.Replace("gone.txt", "new.txt")], left.Distinct().Except([""]));
        Assert.Equal(["source", "test.pkg", "test.update"],
            Directory.GetFileSystemEntries(Path.GetDirectoryName(folder)!).Select(Path.GetFileName).Order());

        // Lists paths and lengths but not the bytes, which is enough to see a missing, additional
        // or cut file.
        static string Content(string folder) => !Directory.Exists(folder) ? "" : string.Join('\n',
            Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal)
                .Select(file => $"{file} {new FileInfo(file).Length}"));
    }

    /// <summary>
    /// Flattens the packages of a list into one row per file, repeating the package's alias and
    /// folder in each.
    /// </summary>
    static Listed[] List(string folder, string name) =>
    [
        .. from package in JsonNode.Parse(File.ReadAllText(Path.Join(folder, name)))!.AsArray()
           from file in package!["nimboFileList"]!.AsArray()
           select new Listed((string)package["filePackageAlias"]!, (string)package["filePackageDestDir"]!, (string)file!["NimBoFilePath"]!,
               (int)file["FileSize"]!, (uint)file["NimboHash"]!, (int)file["NimboTag"]!, (string)file["NimboSha256"]!),
    ];

    /// <summary>
    /// Returns the plain text of an updated script. Single fails the test if the index lacks the
    /// name or has it twice.
    /// </summary>
    static string Script(string folder, string name)
    {
        var row = RawStoreIndex.Read(File.ReadAllBytes(folder + "/Files/ORBFS_DB")).Single(row => row.Name == name);
        var bytes = File.ReadAllBytes($"{folder}/Files/OrbNode_{row.Node}.orbfs").AsSpan((int)row.Offset, (int)row.Size);
        var encoder = new OrbFS.OrbFSEncoder();
        encoder.Init(OrbFS.OrbFSConst.ORBFS_PASSWORD);
        // Scrambling is an exclusive or with the key, so doing it again restores the text, in
        // place. It needs the script's offset, because the key's bytes are counted from the start
        // of the data file.
        encoder.Encrypt(bytes, (int)row.Offset);
        return Encoding.UTF8.GetString(bytes);
    }
}
