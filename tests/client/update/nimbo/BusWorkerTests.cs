using System;
using System.Buffers.Binary;
using System.IO;
using System.IO.Compression;
using System.Linq;
using System.Threading;
using Engine;
using Nimbo;
using Xunit;

namespace Tests;

public sealed class BusWorkerTests : BusTest
{
    const short Flat = 0x011, KeepsFolders = 0x211, OtherPacking = 0x021;

    Action? _whileConfirming, _whileTicking;

    /// <summary>A disk on which the worker has to wait when it writes the first unpacked file.</summary>
    sealed class SlowDisk(Func<bool> mayGoOn) : Disk
    {
        public volatile Thread? Worker;

        public override void CreateFolder(string path)
        {
            Worker = Thread.CurrentThread;
            Assert.True(SpinWait.SpinUntil(mayGoOn, Guard));
            base.CreateFolder(path);
        }
    }

    /// <param name="unpacked">Each file with the name of the entry that it came from.</param>
    [Theory]
    [InlineData(KeepsFolders, "data/ data/a/b.bin top empty/", "data/a/b.bin=data/a/b.bin top=top")]
    [InlineData(KeepsFolders, "a\\b", "a/b=a\\b")]
    [InlineData(KeepsFolders, "/etc/x", "etc/x=/etc/x")]
    [InlineData(Flat, "a/x b\\x c/y", "x=b\\x y=c/y")]
    [InlineData(OtherPacking, "x", "")]
    [InlineData(0, "x", "")]
    [InlineData(KeepsFolders, "good ../../x late", "good=good", "names nothing inside")]
    [InlineData(KeepsFolders, "..\\Pack-beside/x", "", "names nothing inside")]
    [InlineData(Flat, "../../x", "", "names nothing inside")]
    [InlineData(Flat, "a/..", "", "names nothing inside")]
    public void Unpacking(short tag, string entries, string unpacked, string? error = null)
    {
        Arrive("zip", tag, entries);
        TickUntil(Bus.IsAllDone);
        Assert.Equal(error is null ? "zip" : "zip!", Assert.Single(Reports));
        Assert.Equal(unpacked, string.Join(' ', Files.Split(' ').Where(static file => file != "X/zip")
            .Select(static file => $"{file["Pack/".Length..]}={File.ReadAllText($"{Root}/{file}")}")));
        Assert.True(File.Exists(Root + "/X/zip"));
        if (error is not null) AssertLogged(error);
    }

    /// <param name="old">A file that is there before.</param>
    [Theory]
    [InlineData("Pack", "Pack", "a", "Pack/a X/zip")]
    [InlineData("Pack", "Pack/a", "a/b/c", "Pack/a/b/c X/zip")]
    [InlineData("Pack", "Pack/a/b/c", "a", "Pack/a X/zip")]
    [InlineData("Pack/a", "Pack", "b", "Pack X/zip", true)]
    [InlineData(".", "_HU2_UPGRADE_DB", "_HU2_UPGRADE_DB", "X/zip _HU2_UPGRADE_DB", true)]
    [InlineData(".", "X/other", "X", "X/other X/zip", true)]
    public void Only_what_the_package_has_left_itself_gives_way(
        string alias, string old, string entry, string files, bool isRefused = false)
    {
        WholeFile.Write($"{Root}/{old}", "old");
        Arrive("zip", KeepsFolders, entry).downloadFile.SetClientPkgName(alias);
        TickUntil(Bus.IsAllDone);
        Assert.Equal((files, isRefused ? "zip!" : "zip"), (Files, Assert.Single(Reports)));
        if (isRefused) Assert.Equal("old", File.ReadAllText($"{Root}/{old}"));
    }

    [Fact]
    public void An_archive_that_would_fill_the_disk_is_refused_before_anything_is_written()
    {
        var path = Arrive("zip", KeepsFolders, "first large").downloadFile.DownloadedPath!;
        var bytes = File.ReadAllBytes(path);
        var lastInDirectory = bytes.AsSpan().LastIndexOf("PK\x01\x02"u8);
        BinaryPrimitives.WriteInt32LittleEndian(bytes.AsSpan(lastInDirectory + 24), (256 << 20) + 1);
        File.WriteAllBytes(path, bytes);
        TickUntil(Bus.IsAllDone);
        Assert.Equal(("zip!", "X/zip"), (Assert.Single(Reports), Files));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_damaged_archive_leaves_the_old_file_and_stops_no_other(bool isCut)
    {
        WholeFile.Write(Root + "/Pack/sayings", "old");
        Arrive("first");
        var path = Arrive("zip", Flat, "sayings").downloadFile.DownloadedPath!;
        Arrive("last");
        var bytes = File.ReadAllBytes(path);
        bytes[bytes.AsSpan().IndexOf("sayingssayings"u8) + 10] ^= 1;
        File.WriteAllBytes(path, isCut ? bytes[..^10] : bytes);
        TickUntil(Bus.IsAllDone);
        Assert.Equal(["first", "zip!", "last"], Reports);
        Assert.Equal(("Pack/sayings X/zip", "old"), (Files, File.ReadAllText(Root + "/Pack/sayings")));
        AssertLogged($"error in {path} _DOWNLOAD_ERROR");
    }

    [Fact]
    public void Not_all_is_done_until_the_version_service_has_had_a_tick_after_the_last_report()
    {
        Assert.False(Bus.IsAllDone());
        Thread? worker = null;
        using var mayReport = new ManualResetEventSlim();
        _whileConfirming = () =>
        {
            Volatile.Write(ref worker, Thread.CurrentThread);
            mayReport.Wait(Guard);
        };
        Arrive("f");
        TickUntil(() => Volatile.Read(ref worker) is not null && !Bus.downloadService.IsBusy);
        Assert.False(Bus.IsAllDone());

        // The worker reports and ends just after the service has looked for reports.
        _whileTicking = () =>
        {
            mayReport.Set();
            worker!.Join();
        };
        Tick();
        Assert.Equal(("f", false), (Assert.Single(Reports), Bus.IsAllDone()));
        Tick();
        Assert.True(Bus.IsAllDone());
        Arrive("queued between two ticks");
        Assert.False(Bus.IsAllDone());
    }

    [Fact]
    public void A_destination_is_not_free_while_its_archive_is_unpacked()
    {
        using var mayGoOn = new ManualResetEventSlim();
        Disk.Current = new SlowDisk(() => mayGoOn.IsSet);
        Arrive("zip", Flat, "x");
        var again = Arrive("elsewhere/zip");
        again.IsWhole = false;
        for (var i = 0; i < 5; i++) Tick();
        Assert.False(again.IsRunning);
        mayGoOn.Set();
        TickUntil(() => again.IsRunning);
        Assert.Equal(["zip"], Reports);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Nothing_of_a_run_is_written_or_reported_once_it_is_over(bool gameEnds)
    {
        var main = Thread.CurrentThread;
        bool isEnding = false;
        var disk = new SlowDisk(() => Volatile.Read(ref isEnding) && main.ThreadState.HasFlag(ThreadState.WaitSleepJoin));
        Disk.Current = disk;
        Arrive("zip", Flat, "x y");
        Arrive("next");
        TickUntil(() => disk.Worker is not null);
        Volatile.Write(ref isEnding, true);
        if (gameEnds) Engine.Game.End();
        else Bus.StartAgent(this);
        Assert.False(disk.Worker!.IsAlive);
        if (gameEnds) return;

        Arrive("new");
        TickUntil(Bus.IsAllDone);
        Assert.Equal(("new", "X/zip"), (Assert.Single(Reports), Files));
    }

    public override void OnLocalVersionConfirmed(NimboFileDownloader downloader)
    {
        _whileConfirming?.Invoke();
        base.OnLocalVersionConfirmed(downloader);
    }

    public override void FrontedTickService() => _whileTicking?.Invoke();

    /// <summary>Queues a download that ends in its first tick. Each entry of an archive holds its own name.</summary>
    static HandDownloader Arrive(string path, short tag = 0, string? entries = null)
    {
        var file = new NimboFile { NimBoFilePath = path, NimboTag = tag, DownloadedPath = $"{Root}/X/{path}" };
        var download = new HandDownloader(file, Config()) { IsWhole = true };
        download.downloadFile.SetClientPkgName("Pack");
        if (entries is not null)
        {
            Directory.CreateDirectory(Root + "/X");
            using var archive = ZipFile.Open(download.downloadFile.DownloadedPath!, ZipArchiveMode.Create);
            foreach (var name in entries.Split(' '))
            {
                using var entry = new StreamWriter(archive.CreateEntry(name, CompressionLevel.NoCompression).Open());
                entry.Write(name);
            }
        }
        Bus.downloadService.AddWaitDownloader(download);
        return download;
    }
}
