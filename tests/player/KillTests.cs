using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Threading;
using Engine;
using KZ;
using Nimbo;
using Xunit;
using Xunit.Abstractions;

namespace Tests.player;

/// <summary>A client that is killed at any moment comes up whole at its next start.</summary>
public sealed class KillTests(SamplePackage sample, ITestOutputHelper output) : IClassFixture<SamplePackage>
{
    public enum Scenario { FirstInstall, Upgrade, Repair }

    const string Store = "ORBFS_FS_INDEX", StoreIndex = Store + "/ORBFS_DB";

    [Theory]
    [InlineData(Scenario.FirstInstall, DiskChange.Create, "ORBFS_DB.temp")]
    [InlineData(Scenario.FirstInstall, DiskChange.Write, "Almanac.zip.temp")]
    [InlineData(Scenario.FirstInstall, DiskChange.HalfWrite, "lake.temp")]
    [InlineData(Scenario.FirstInstall, DiskChange.Rename, "sayings.txt")]
    [InlineData(Scenario.FirstInstall, DiskChange.Delete, "ORBFS_DB")]
    [InlineData(Scenario.Upgrade, DiskChange.Create, "OrbNode_1.orbfs.new" + WholeFile.HalfWritten)]
    [InlineData(Scenario.Upgrade, DiskChange.Write, "_HU2_DOWNLOAD_DB" + WholeFile.HalfWritten)]
    [InlineData(Scenario.Upgrade, DiskChange.HalfWrite, "_HU2_UPGRADE_DB" + WholeFile.HalfWritten)]
    [InlineData(Scenario.Upgrade, DiskChange.Rename, "OrbNode_1.orbfs")]
    [InlineData(Scenario.Upgrade, DiskChange.Delete, "_HU2_DOWNLOAD_DB")]
    [InlineData(Scenario.Repair, DiskChange.Create, "_AB")]
    [InlineData(Scenario.Repair, DiskChange.Write, "ORBFS_DB.new" + WholeFile.HalfWritten)]
    [InlineData(Scenario.Repair, DiskChange.HalfWrite, "_default_bundle.temp")]
    [InlineData(Scenario.Repair, DiskChange.Rename, "ORBFS_DB")]
    [InlineData(Scenario.Repair, DiskChange.Delete, "lake")]
    public void Killed_before_a_change(Scenario scenario, DiskChange kind, string file) =>
        Assert.NotNull(DieAndRestart(scenario, transfers: 1, (change, path) => change == kind && Path.GetFileName(path) == file));

    /// <summary>Takes minutes, so it is run manually when the road changes: KILL_EVERYWHERE=1 ./test Killed_before_each</summary>
    [TheoryOnRequest("KILL_EVERYWHERE")]
    [InlineData(Scenario.FirstInstall, 1), InlineData(Scenario.Upgrade, 1), InlineData(Scenario.Repair, 1)]
    [InlineData(Scenario.FirstInstall, 10), InlineData(Scenario.Upgrade, 10), InlineData(Scenario.Repair, 10)]
    public void Killed_before_each_change_in_turn(Scenario scenario, int transfers)
    {
        for (var n = 1; ; n++)
        {
            var left = n;
            output.WriteLine($"{scenario}, {transfers} at once: death {n}");
            if (DieAndRestart(scenario, transfers, (_, _) => --left == 0) is null) return;
        }
    }

    [Fact]
    public void A_process_that_is_killed_in_a_download_is_followed_by_one_that_goes_on_there()
    {
        using var road = new Road(sample, "rate=50000");
        using var folder = new TemporaryFolder();
        File.WriteAllText(folder["service.pem"], road.Services.CertificatePem);
        var partial = new FileInfo(road["_AB/_default_bundle.temp"]);
        string[] options =
        [
            "--package", sample.File, "--data", road.DataFolder,
            "--size", "320x180", "--frames", "1000000", "--press", "Ok",
        ];
        using (var player = PlayerTests.Start(options,
            ("VELTRA_UPDATE_SERVICE", road.Services.UpdateAddresses),
            ("VELTRA_OPERATOR_SERVICE", road.Services.Address),
            ("VELTRA_UPDATE_CERTIFICATE", folder["service.pem"])))
        {
            player.BeginOutputReadLine();
            bool HasBegun() => new FileInfo(partial.FullName) is { Exists: true, Length: > 0 };
            SpinWait.SpinUntil(() => player.HasExited || HasBegun(), TimeSpan.FromMinutes(2));
            player.Kill();
            player.WaitForExit();
            if (!partial.Exists) Assert.Fail(player.StandardError.ReadToEnd());
        }
        road.Services.Switches = new();
        road.Services.Served.Clear();
        var kept = partial.Length;
        road.Start().ToTitle();
        road.AssertUpdated();
        Assert.Equal($"bytes={kept}-", Assert.Single(road.Services.Served, request => request.Path.EndsWith("/_default_bundle")).Range);
    }

    /// <param name="transfers">How many run at once. One at a time leaves some files finished and others untouched.</param>
    /// <returns>The change at which the client died, or null if it got through.</returns>
    string? DieAndRestart(Scenario scenario, int transfers, Func<DiskChange, string, bool> diesAt)
    {
        // Frames so long that the records are saved after each file.
        using var road = new Road(sample) { IsDebug = false, FrameLength = 10 };
        if (scenario != Scenario.FirstInstall) road.Start().ToTitle();
        if (scenario == Scenario.Upgrade) MakeOlder(road);
        if (scenario != Scenario.Repair) road.Start();
        var before = Bundles(road);
        var savedBefore = LastSave(road);

        var disk = new StoppedDisk(diesAt);
        Disk.Current = disk;
        NimboBusMgr.getInstance.downloadService.MaxConcurrent = transfers;
        if (scenario == Scenario.Repair) road.Press("Repair", "Confirm");
        road.Until(() => disk.Stopped || Road.IsSizeAsked);
        if (!disk.Stopped) road.Press("Ok");
        road.Until(() => disk.Stopped || Road.IsAtTitle);
        road.End();
        output.WriteLine($"  at {disk.Refused ?? "no change"}");

        foreach (var (name, bytes) in Bundles(road))
        {
            bool isOld = before.TryGetValue(name, out var old) && bytes.SequenceEqual(old);
            Assert.True(isOld || bytes.SequenceEqual(road.Served(name)), $"{name} is neither the old file nor the new");
        }
        // Files that this run has recorded aren't downloaded again. The scripts' store is an exception: without its index it is copied
        // from the package again, which replaces its downloads.
        string[] safe = LastSave(road) == savedBefore
            ? []
            : [.. road.Recorded().Where(name => File.Exists(road[StoreIndex]) || !File.Exists(road[$"{Store}/{name}"]))];
        road.Services.Served.Clear();

        road.Start().ToTitle();
        road.AssertUpdated();
        Assert.Empty(road.Errors);
        Assert.DoesNotContain(road.Services.Served,
            request => request.Path.Contains("/Files/") && safe.Contains(Path.GetFileName(request.Path)));
        return disk.Refused;
    }

    static DateTime LastSave(Road road) => File.GetLastWriteTimeUtc(road[HotUpdater2._HU2DOWNLOAD_DB]);

    static Dictionary<string, byte[]> Bundles(Road road)
    {
        if (!Directory.Exists(road["_AB"])) return [];
        var files = Directory.GetFiles(road["_AB"]).Where(file => !file.EndsWith(".temp"));
        return files.ToDictionary(file => Path.GetFileName(file), File.ReadAllBytes);
    }

    /// <summary>
    /// Replaces the files on the device by those of an older build, but leaves the database as it is: the client must not trust it.
    /// </summary>
    void MakeOlder(Road road)
    {
        road.End();
        File.WriteAllText(road[HotUpdater2._HU2UPGRADE_DB], """{"storageBinVersion":1000,"preBinVersion":0}""");
        Directory.CreateDirectory(road["_temp"]);
        string[] old =
        [
            .. Directory.GetFiles(road["_AB"]), .. Directory.GetFiles(road[Store]),
            road["_AB/retired"], road["_AB/lake.temp"], road["_temp/part"],
        ];
        foreach (var file in old) File.WriteAllText(file, "of the older build");
        // The older pack had a folder where the present one has a file.
        File.Delete(road["Almanac/sayings.txt"]);
        WholeFile.Write(road["Almanac/sayings.txt/first.txt"], "of the older build");
        File.Copy(Path.Join(sample.Update, "Packaged/_default_bundle"), road["_AB/_default_bundle"], overwrite: true);
    }

    sealed class TheoryOnRequestAttribute : TheoryAttribute
    {
        public TheoryOnRequestAttribute(string variable) =>
            Skip = Environment.GetEnvironmentVariable(variable) is null ? $"runs with {variable}=1" : null;
    }
}
