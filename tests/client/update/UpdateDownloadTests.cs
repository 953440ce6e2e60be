/*
 * Follows the update past the indexes: which files it picks, the question about their size,
 * fetching with failures and retries, and what the bundle loader then reads. Tests set the offer
 * with Publish or Served and the device's own files with Write. Begin and Next stop at each
 * notice, such as SizeNotice, while Update and Outcome go past the size question to the end of the
 * run. Restart stands for the next start of the app, with the downloaded files and their records
 * still there.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text.Json.Nodes;
using Engine;
using KZ;
using Nimbo;
using Xunit;
using static Tests.UpdatingDevice;

namespace Tests;

/// <summary>The hot update from the comparison to the finish.</summary>
public sealed class UpdateDownloadTests(UpdatePackage package) : IClassFixture<UpdatePackage>, IDisposable
{
    readonly UpdatingDevice _device = new(package);

    public void Dispose() => _device.Dispose();

    /// <param name="hash">The hash in the index: a number, or the name of the file in the app package that has it.</param>
    /// <param name="record">The record of an earlier download has the "same" hash as the index or an "other" one, or there is none.</param>
    [Theory]
    [InlineData("same", "same", null, 0, false, false)]
    [InlineData("folder/same", "same", null, 0, false, false)]
    [InlineData("same", "7", null, 0, false, true)]
    [InlineData("unknown", "0", null, 0, false, true)]
    [InlineData("ORBFS_DB", "ORBFS_DB", null, 0, false, false)]
    [InlineData("folder/ORBFS_DB", "ORBFS_DB", null, 0, false, true)]
    [InlineData("same", "same", "other", 1, true, true)]
    [InlineData("same", "7", "same", 1, true, false)]
    [InlineData("same", "7", "same", 1, false, true)]
    [InlineData("same", "7", "same", 0, false, false)]
    public void A_record_decides_on_a_file_and_without_one_the_app_package(
        string path, string hash, string? record, int storage, bool exists, bool isNeeded)
    {
        // A hash that isn't a number names a packaged file, whose real hash is looked up in
        // packaged.json. Single throws if the name is missing or occurs twice.
        if (!uint.TryParse(hash, out uint number))
        {
            var packaged = JsonNode.Parse(File.ReadAllText(package["packaged.json"]))!.AsArray();
            var files = packaged.SelectMany(p => p!["nimboFileList"]!.AsArray());
            number = (uint)files.Single(file => (string?)file!["NimBoFilePath"] == hash)!["NimboHash"]!;
        }
        // The record points to this path in any case, so leaving the file out gives a record whose
        // download is gone.
        if (exists) _device.Write("_AB/copy", "");
        // The storage value goes into NimboTag from bit 12 up, so 1 is written as 4096. With
        // storage 1 a matching record counts only while its file exists; with 0 the missing file
        // doesn't matter.
        if (record is not null) _device.Write(HotUpdater2._HU2DOWNLOAD_DB, $$"""
            {"packagesList":[null,{"filePackageAlias":"AB","nimboFileList":[{
              "NimBoFilePath":"{{path}}",
              "NimboHash":{{(record == "same" ? number : 1)}},
              "NimboTag":{{storage << 12}},
              "DownloadedPath":"{{_device["_AB/copy"]}}"
            }]}]}
            """);
        _device.Publish($$"""
            [{"filePackageAlias":"AB","filePackageDestDir":"_AB","nimboFileList":[null,
              {"NimBoFilePath":"{{path}}","NimboHash":{{number}}}
            ]}]
            """);
        _device.Begin();
        // The size question comes up when there is something to fetch. A record outranks the app
        // package both ways: with an "other" record the file is needed although the package has
        // the right hash, and with a "same" record and its file it isn't, although the package
        // differs.
        Assert.Equal(isNeeded ? SizeNotice : Finished, _device.Next());
    }

    [Fact]
    public void The_related_path_follows_every_address_of_an_index()
    {
        var index = NimboUtil.DeserializeObject<NimboGross>("""
            {"NimboServerPath":"s","NimboServerBackupPath":"m;;n","NimboRelatedPath":"r","NimboIndexCollection":[
              {"nimboFileList":[{"NimBoFilePath":"x"}]}
            ]}
            """)!;
        var config = new HotUpdater2()._CommitGrossInBackend([index]).Single().downloadConfig!;
        // "m;;n" has an empty address in the middle. It stays empty instead of becoming "/r", and
        // the others keep their places.
        Assert.Equal([Application.PersistentPath, "s/r", "m/r", "", "n/r"],
            [config.DownloadDestDir, config.NimboServerPath, .. config.NimboServerBackupPaths!]);
    }

    [Fact]
    public void Nothing_is_fetched_until_the_player_has_agreed_to_the_size_of_this_very_try()
    {
        // The first two sizes add up to 3221225472 bytes, which is exactly 3072 MB and too much
        // for 32 bits. The negative size must take nothing off the sum.
        _device.Publish("""
            [{"nimboFileList":[
              {"NimBoFilePath":"a","FileSize":2147483647},
              {"NimBoFilePath":"b","FileSize":1073741825},
              {"NimBoFilePath":"c","FileSize":-9999999}
            ]}]
            """);
        _device.Begin();
        Assert.Equal((SizeNotice, "3072.00 MB"), (_device.Next(), _device.Notice.strParam2));

        var earlier = _device.Notice;
        // Starts another try while the first question is still open. The second question replaces
        // the first, so the answer given to the earlier notice below must no longer start
        // anything.
        KZSysEventMgr.PushEvent(KZSysEventType.HOT_UPDATE_REACTIVE);
        Assert.Equal(SizeNotice, _device.Next());
        earlier.cbParam1!();
        HotUpdater2.GetLazyInstance!.ReaddFailWaitList();
        // Plays a few frames so that a download started by mistake would show up in the checks.
        _device.Game.Step(3);
        Assert.False(NimboBusMgr.getInstance.downloadService.IsWaitDownload());
        Assert.Empty(_device.FilesAsked);
    }

    [Fact]
    public void Failures_share_one_notice_whose_answer_retries_them_the_last_first()
    {
        string[] names = ["Android", "changed", "ORBFS_DB", "OrbNode_0.orbfs"];
        foreach (string name in names) _device.Served["Files/" + name] = null;
        var failed = new List<string>();
        // Inserting at the front builds the list in reverse, which is the order expected of the
        // retry: the file that failed last is asked for first.
        _device.Begin().updater2.FailCallbacks += downloader => failed.Insert(0, "Files/" + downloader.downloadFile.FileDestName);
        Assert.Equal(FailureNotice, _device.Outcome());
        _device.StaysQuiet();

        // The null entries made these files fail; with them removed, the service has the files
        // again.
        _device.Served.Keys.Where(path => path.StartsWith("Files/")).ToList().ForEach(path => _device.Served.TryRemove(path, out _));
        // One download at a time makes the order of the requests follow the order of the queue.
        NimboBusMgr.getInstance.downloadService.MaxConcurrent = 1;
        _device.Notice.cbParam1!();
        Assert.Equal(Finished, _device.Next());
        Assert.Equal(failed, _device.Asked[^names.Length..]);
        Assert.Equal(names.Order(StringComparer.Ordinal), _device.Recorded);
    }

    [Fact]
    public void A_callback_that_throws_is_called_once_and_the_agent_still_goes()
    {
        int calls = 0;
        // With no packages there is nothing to ask or fetch, so the update goes straight on to its
        // callback.
        _device.Publish("[]");
        var agent = _device.Begin();
        agent.callback = () => throw new InvalidOperationException($"call {++calls}");
        PathServer.PlayUntil(() => calls > 0);
        // These frames give a second call the chance to happen and the agent the time to go, after
        // which it converts to false.
        _device.Game.Step(2);
        Assert.Equal((1, false), (calls, (bool)agent));
    }

    [Fact]
    public void The_bundle_loader_takes_what_was_downloaded_also_at_the_next_start_and_after_a_repair()
    {
        Assert.Equal(Finished, _device.Update());
        Assert.Equal(("updated", "packaged"), (Words("Changed"), Words("Same")));

        // A file without a record is downloaded again.
        _device.Restart();
        // The copy puts the updated bundle under the name "same" without a record. File.Copy would
        // throw if the file were already there, so it also shows that the update had not fetched
        // "same".
        File.Copy(_device["_AB/changed"], _device["_AB/same"]);
        Assert.Equal(Finished, _device.Update());
        // The copy without a record is passed over: "Same" still gives the packaged words, and
        // nothing is fetched after the restart.
        Assert.Equal(("updated", "packaged", 0), (Words("Changed"), Words("Same"), _device.FilesAsked.Length));

        HotUpdater2.ClearAllDownloadFile();
        // Once the downloads are cleared the packaged bundle is back at once, and the next update
        // fetches the new one again without a restart.
        Assert.Equal("packaged", Words("Changed"));
        Assert.Equal(Finished, _device.Update());
        Assert.Equal("updated", Words("Changed"));

        static string Words(string folder)
        {
            // Init runs on each call so that the loader takes in what the last update or repair
            // left. Unloading at the end lets the next call load the same bundle again.
            KZAssetBundleUtils.Init();
            var bundle = KZAssetBundleUtils.LoadABFromFile(KZAssetBundleUtils.PathToLoad(folder.ToLower())!, false)!;
            string words = bundle.LoadAsset<TextAsset>("Words")!.Text;
            bundle.Unload(true);
            return words;
        }
    }

    [Fact]
    public void A_recorded_download_that_is_damaged_does_not_give_way_to_the_packaged_bundle()
    {
        Assert.Equal(Finished, _device.Update());
        _device.Write("_AB/changed", "no longer a bundle");
        KZAssetBundleUtils.Init();
        // The record still leads to the damaged file, so loading gives null. The error in the log
        // must name that file, which shows that the packaged bundle wasn't tried in its place.
        Assert.Null(KZAssetBundleUtils.LoadABFromFile(KZAssetBundleUtils.PathToLoad("changed")!, false));
        Assert.Contains(_device.Game.Log, line => line.Kind == LogKind.Error && line.Text.Contains(_device["_AB/changed"]));
    }

    [Fact]
    public void A_damaged_manifest_gives_way_to_the_packaged_one_and_is_fetched_again_at_the_next_start()
    {
        Assert.Equal(Finished, _device.Update());
        _device.Write("_AB/Android", "no longer a bundle");
        // The loader is set up while the manifest is damaged, and that must not throw.
        KZAssetBundleUtils.Init();

        _device.Restart();
        Assert.Equal(Finished, _device.Update());
        // Of the four files of the first update the manifest alone is fetched again; the others
        // still match their records.
        Assert.Equal(["Android"], _device.FilesAsked);
    }
}
