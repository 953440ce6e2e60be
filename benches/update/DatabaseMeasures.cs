/*
 * Times the hot update's record of downloaded files at 50,000 entries. The constructor writes
 * empty files and enters each under the same name and hash in both an index and the updater's
 * client database, so a comparison of the two should find nothing to fetch. Compare runs that
 * comparison against TestExistence, which asks the disk for every path. Save builds its own
 * instance and sets the main thread's cost of saving against JSON serialization.
 */
using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.IO;
using System.Linq;
using Engine;
using KZ;
using Nimbo;

namespace Bench.update;

/// <summary>A device that has downloaded 50,000 files, and an index that lists just those.</summary>
public sealed class DatabaseMeasures : MeasuredGame
{
    const int Count = 50_000, Saves = 9;

    readonly HotUpdater2 _updater;
    readonly List<NimboGross> _indexes;
    readonly string[] _paths;

    public DatabaseMeasures()
    {
        Log.Enabled = false;
        _updater = new();
        string folder = Directory.CreateDirectory(WJUtils.GetPersistentDataPath("_AB")).FullName;
        _paths = [.. Enumerable.Range(0, Count).Select(i => $"{folder}/bundle_of_things_{i}")];
        var listed = new NimboFilePackage("AB") { filePackageDestDir = "_AB" };
        foreach (var (i, path) in _paths.Index())
        {
            // Disposed at once, or the loop would pile up open file handles.
            File.Create(path).Dispose();
            listed.AddFile(new() { NimBoFilePath = Path.GetFileName(path), NimboHash = (uint)i });
            _updater.localClientDB.GetOrCreatePackage("AB").AddClientFile(new()
            {
                NimBoFilePath = Path.GetFileName(path),
                NimboHash = (uint)i,
                NimboTag = 0x1001,
                DownloadedPath = path,
            });
        }
        _indexes = [new() { NimboIndexCollection = [listed] }];
    }

    [Measure("comparison of 50,000 recorded files", Peer = nameof(TestExistence), Target = 1.5)]
    public void Compare()
    {
        // An entry in the result means a mismatch, so the run fails instead of timing the wrong
        // work.
        if (_updater._CommitGrossInBackend(_indexes).Count > 0) throw new InvalidDataException("A recorded file would be fetched again");
    }

    public void TestExistence()
    {
        foreach (string path in _paths)
            if (!File.Exists(path)) throw new FileNotFoundException(path);
    }

    /// <summary>The main thread begins the save, and at worst waits for the lock while the pool thread copies the records.</summary>
    [Report("saving 50,000 records")]
    public static IEnumerable<string> Save()
    {
        using var device = new DatabaseMeasures();
        var updater = device._updater;
        var saves = Enumerable.Range(0, Saves).Select(_ =>
        {
            // The snapshot is timed by itself once the save has finished, and added to BeginSave
            // as the longest wait for the lock.
            double begin = Milliseconds(updater.BeginSave);
            updater.WaitForSave();
            double snapshot = Milliseconds(() => updater.localClientDB.Snapshot());
            return (Main: begin + snapshot, Json: Milliseconds(() => NimboUtil.SerializeObject(updater.localClientDB)));
        }).ToList();
        // The median: of nine sorted times, index 9 / 2 = 4 is the fifth, so a few slow runs do
        // not shift it.
        double main = saves.Select(save => save.Main).Order().ElementAt(Saves / 2);
        double json = saves.Select(save => save.Json).Order().ElementAt(Saves / 2);
        var name = $"saving 50,000 records: main thread, beside {json:0} ms of JSON";
        return [$"{name,-60} {main,7:0.00} ms {"",10} {main / json,6:0.00} x  target {"0.1 x",-14} {Line.Verdict(main <= json / 10)}"];
    }

    static double Milliseconds(Action work)
    {
        long start = Stopwatch.GetTimestamp();
        work();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
