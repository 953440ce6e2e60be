/*
 * Checks the files that an update leaves when it ends, is paused or is killed at some point, and
 * what the next start makes of them. Each test drives an UpdatingDevice, which keeps its folder
 * over Restart while the game is made anew. A kill is played by a StoppedDisk: once it refuses
 * changes, nothing that the game does up to the restart reaches the folder. The results are then
 * read from disk, through Recorded, Script and the files themselves.
 */
using System;
using System.IO;
using System.IO.Compression;
using System.IO.Hashing;
using System.Linq;
using System.Text;
using System.Text.Json.Nodes;
using Engine;
using KZ;
using OrbFS;
using Xunit;
using static KZ.HotUpdater2;
using static Tests.UpdatingDevice;

namespace Tests;

/// <summary>What the hot update leaves on disk, wherever it stops.</summary>
public sealed class UpdateSavingTests(UpdatePackage package) : IClassFixture<UpdatePackage>
{
    const string StoreIndex = "ORBFS_FS_INDEX/ORBFS_DB", StoreData = "ORBFS_FS_INDEX/OrbNode_0.orbfs";

    /// <summary>
    /// In ordinal order, because Recorded sorts that way and is compared with it. "changed" must
    /// stay last: one test holds that file back and expects all but the last.
    /// </summary>
    static readonly string[] s_updated = ["Android", "ORBFS_DB", "OrbNode_0.orbfs", "changed"];

    static string Script
    {
        get
        {
            // Initialized at each call, so that the script comes from the store as it is now and
            // not from what an earlier call had opened.
            OrbFSReader.GetInstance.InitReader();
            return Encoding.UTF8.GetString(OrbFSReader.GetInstance.GetFileContent("Main", out _) ?? []);
        }
    }

    /// <summary>
    /// Only a readable, different version clears the downloads, and it is then noted as
    /// preBinVersion. A missing or half-written file counts as version 0 and clears nothing, and
    /// with the same version the file keeps its text.
    /// </summary>
    [Theory]
    [InlineData(null, false, """{"storageBinVersion":1626840441,"preBinVersion":0}""")]
    [InlineData("""{"storageBinVersion":5""", false, """{"storageBinVersion":1626840441,"preBinVersion":0}""")]
    [InlineData("""{"storageBinVersion":5}""", true, """{"storageBinVersion":1626840441,"preBinVersion":5}""")]
    [InlineData("""{"storageBinVersion":1626840441}""", false, """{"storageBinVersion":1626840441}""")]
    public void Only_the_downloads_of_an_older_build_are_cleared_away(string? before, bool isCleared, string after)
    {
        using var device = new UpdatingDevice(package);
        if (before is not null) device.Write(_HU2UPGRADE_DB, before);
        device.Write(_HU2DOWNLOAD_DB, """{"packagesList":[{"nimboFileList":[{"NimBoFilePath":"old"}]}]}""");
        device.Write("_AB/old", "");
        device.Write("_temp/old", "");
        // An index without packages downloads nothing, so whatever disappears was cleared because
        // of the version.
        device.Publish("[]");
        Assert.Equal(Finished, device.Update());
        bool[] isThere = [File.Exists(device["_AB/old"]), Directory.Exists(device["_temp"]), device.Recorded is ["old"]];
        // The old file, the temporary folder and the database's entry must go together or stay
        // together.
        Assert.All(isThere, one => Assert.Equal(!isCleared, one));
        Assert.Equal((after, "-- packaged"), (File.ReadAllText(device[_HU2UPGRADE_DB]), Script));
    }

    /// <summary>
    /// Three of the four files arrive and "changed" is never answered. They must reach the database
    /// after ten seconds, or at once on a pause or at the end of the game.
    /// </summary>
    [Theory]
    [InlineData("ten seconds")]
    [InlineData("pause")]
    [InlineData("quit")]
    public void What_has_arrived_is_saved_while_the_rest_is_on_its_way(string occasion)
    {
        using var device = new UpdatingDevice(package) { Silent = "Files/changed" };
        int verified = 0;
        var updater = device.Begin().updater2;
        updater.SucCallbacks += _ => verified++;
        device.Agree();
        PathServer.PlayUntil(() => verified == s_updated.Length - 1);
        device.Game.Step(9, 1);
        // Waits for a save that may be under way, so that the empty database proves that nine
        // seconds start none.
        updater.WaitForSave();
        Assert.Empty(device.Recorded);

        // Neither of these two waits for a save afterwards: it must be complete when the call
        // returns.
        if (occasion == "pause") Application.Pause(true);
        else if (occasion == "quit") device.Restart();
        else
        {
            device.Game.Step(1, 1);
            updater.WaitForSave();
        }
        Assert.Equal(s_updated[..^1], device.Recorded);
        Assert.True(File.Exists(device[_HU2UPGRADE_DB]));
    }

    [Fact]
    public void Without_a_copy_of_the_store_the_update_neither_starts_nor_counts_as_done()
    {
        using var device = new UpdatingDevice(package);
        // Allows two changes, too few to copy the store, and stays in place for the retry, which
        // must fail alike.
        Disk.Current = new StoppedDisk(2);
        Assert.Equal("Package Copy Failed", device.Update());
        Assert.Equal("Package Copy Failed", device.Retry());
        Disk.Current = new();
        // A pause saves in other states, but here it must not write the version, or the next start
        // would take the copy for done.
        Application.Pause(true);
        Assert.Equal((0, false), (device.Asked.Length, File.Exists(device[_HU2UPGRADE_DB])));
        // Retry must come first in the tuple, since Script reads the store that it has made.
        Assert.Equal((Finished, "-- updated, and longer"), (device.Retry(), Script));
    }

    /// <summary>
    /// At each start of the game the service offers a version, or an index without files: "none". After some, the game is killed: once
    /// the player has "agreed" to the download, or once all files have "arrived".
    /// </summary>
    [Theory]
    [InlineData("packaged, updated arrived, packaged")]
    [InlineData("updated, packaged arrived, updated")]
    [InlineData("updated, packaged arrived, updated agreed, updated")]
    [InlineData("updated, packaged arrived, none, updated")]
    public void An_update_that_is_withdrawn_after_a_kill_leaves_nothing_of_itself(string starts)
    {
        using var device = new UpdatingDevice(package);
        foreach (string[] start in starts.Split(", ").Select(start => start.Split(' ')))
        {
            device.Restart();
            // A half download from an earlier run, laid down at each start. It must be gone at the
            // end.
            device.Write("_AB/same.temp", "half");
            var (list, folder) = start[0] == "packaged" ? ("packaged.json", "Packaged") : ("files.json", "Files");
            device.Publish(start[0] == "none" ? """[{"filePackageDestDir":"_AB"}]""" : File.ReadAllText(package[list]), folder);
            var updater = device.Begin().updater2;
            int arrived = 0;
            // Stops the disk with the last file's arrival, when all are verified but what follows
            // can no longer be written. The game itself still reports the end of the update.
            updater.SucCallbacks += _ =>
            {
                arrived++;
                if (start is [_, "arrived"] && arrived == s_updated.Length) Disk.Current = new StoppedDisk(0);
            };
            if (start is not [_, "agreed"]) Assert.Equal(Finished, device.Outcome());
            else
            {
                device.Agree();
                Disk.Current = new StoppedDisk(0);
            }
        }
        bool isPackaged = starts.EndsWith("packaged");
        Assert.Equal(isPackaged ? "-- packaged" : "-- updated, and longer", Script);
        string published = package[isPackaged ? "Packaged/changed" : "Files/changed"];
        Assert.Equal(File.ReadAllBytes(published), File.ReadAllBytes(device["_AB/changed"]));
        Assert.False(File.Exists(device["_AB/same.temp"]));

        device.Restart();
        device.Begin();
        // Next and not Outcome: a notice that asks for a download would fail the test, so nothing
        // may be left to fetch.
        Assert.Equal(Finished, device.Next());
    }

    /// <summary>A damaged store is copied again, over downloads that the database on disk still lists.</summary>
    /// <param name="damaged">The file of the store that is cut to a length before the kill, or deleted if that is 0.</param>
    [Theory]
    [InlineData(null, 0)]
    [InlineData(StoreIndex, 0)]
    [InlineData(StoreIndex, 50)]
    [InlineData(StoreData, 5)]
    public void Killed_at_any_change_the_next_start_has_a_whole_store_and_keeps_what_was_recorded(string? damaged, int length)
    {
        // Allows one more change in each round, so that the kill falls on each change in turn. The
        // loop ends with the first round in which the update needs no more changes than allowed.
        for (int changes = 0; ; changes++)
        {
            using var device = new UpdatingDevice(package);
            if (damaged is not null)
            {
                device.Update();
                device.Restart();
                if (length == 0) File.Delete(device[damaged]);
                else File.WriteAllBytes(device[damaged], File.ReadAllBytes(device[damaged])[..length]);
            }
            var disk = new StoppedDisk(changes);
            Disk.Current = disk;
            // The result is ignored, because it depends on where the disk stopped.
            device.Update();
            device.Restart();

            // Listed now, before the next update rewrites the database. With a damaged store its
            // two files may be fetched again, so only the others count as kept.
            var kept = device.Recorded.Where(name => damaged is null || name is "Android" or "changed").ToList();
            // The number of changes stands on both sides only to show up in a failure message.
            Assert.Equal((changes, Finished, "-- updated, and longer"), (changes, device.Update(), Script));
            Assert.Equal(s_updated, device.Recorded);
            var stored = Directory.GetFiles(device["ORBFS_FS_INDEX"]);
            // Exactly the two files of the store, so no half-written copy may lie beside them.
            Assert.Equal([device[StoreIndex], device[StoreData]], stored.Order(StringComparer.Ordinal));
            Assert.Empty(device.FilesAsked.Intersect(kept));
            if (!disk.Stopped) return;
        }
    }

    [Fact]
    public void An_index_of_the_scripts_that_was_published_damaged_is_told_until_another_is_published()
    {
        using var device = new UpdatingDevice(package);
        string list = File.ReadAllText(package["files.json"]);
        var served = device.Served["Files/ORBFS_DB"] = "no index";
        // Hash and size fit the bad text, so the download itself passes and the damage shows only
        // when the index is read.
        device.Publish(ReplaceHash(list, served));
        const string Damaged = "Script Index Damaged";
        Assert.Equal((Damaged, Damaged), (device.Update(), device.Retry()));

        device.Restart();
        // Without this entry the device serves the package's own file again.
        device.Served.TryRemove("Files/ORBFS_DB", out _);
        device.Publish(list);
        Assert.Equal((Finished, "-- updated, and longer"), (device.Update(), Script));
        // The damaged run had already fetched and recorded "changed", which must not be lost with
        // the index.
        Assert.DoesNotContain("changed", device.FilesAsked);
    }

    /// <param name="before">The only file of the device's old pack.</param>
    [Theory]
    [InlineData("sayings", "sayings/first")]
    [InlineData("sayings/first", "sayings")]
    public void A_file_of_a_pack_becomes_a_folder_or_the_reverse_also_after_a_kill_at_any_change(string before, string after)
    {
        // The old entry stands where the new one needs a folder, or the reverse, so it has to be
        // removed before the new one can be written. As above, each round allows one more change
        // before the kill.
        for (int changes = 0; ; changes++)
        {
            using var device = new UpdatingDevice(package);
            PublishPack(device, before);
            Assert.Equal(Finished, device.Update());

            device.Restart();
            PublishPack(device, after);
            var disk = new StoppedDisk(changes);
            Disk.Current = disk;
            device.Update();
            device.Restart();
            Assert.Equal((changes, Finished), (changes, device.Update()));
            Assert.Equal([device["Almanac/" + after]], Directory.GetFiles(device["Almanac"], "*", SearchOption.AllDirectories));
            if (!disk.Stopped) return;
        }
    }

    /// <summary>The update's index with the hash and the size of this text for the index of the scripts.</summary>
    static string ReplaceHash(string list, string text)
    {
        var packages = JsonNode.Parse(list)!.AsArray();
        var files = packages.SelectMany(static listed => listed!["nimboFileList"]!.AsArray());
        // Single throws unless exactly one package lists the index, so a changed layout of the
        // sample is noticed here.
        var file = files.Single(static file => (string?)file!["NimBoFilePath"] == "ORBFS_DB")!;
        file["NimboHash"] = XxHash32.HashToUInt32(Encoding.UTF8.GetBytes(text));
        // Counts characters, which equals the bytes only as long as the text is ASCII.
        file["FileSize"] = text.Length;
        file["NimboSha256"] = "";
        return packages.ToJsonString();
    }

    /// <summary>
    /// Packs one empty file and publishes the archive. The zip lies in the package folder that the
    /// tests of this class share, and the device serves it from there.
    /// </summary>
    void PublishPack(UpdatingDevice device, string file)
    {
        string zip = package["Packs/Almanac.zip"];
        Directory.CreateDirectory(Path.GetDirectoryName(zip)!);
        // Creating an archive fails if the file exists, and a second pack is published in each
        // round.
        File.Delete(zip);
        // The archive must be closed before it is hashed, since its directory is written only
        // then.
        using (var archive = ZipFile.Open(zip, ZipArchiveMode.Create)) archive.CreateEntry(file).Open().Dispose();
        uint hash = XxHash32.HashToUInt32(File.ReadAllBytes(zip));
        // Tag 529 is 0x0211: a zip that is unpacked with its folders.
        device.Publish($$"""
            [{"filePackageAlias":"Almanac","filePackageDestDir":"_packs","nimboFileList":[
              {"NimBoFilePath":"Almanac.zip","NimboHash":{{hash}},"NimboTag":529}
            ]}]
            """, "Packs");
    }
}
