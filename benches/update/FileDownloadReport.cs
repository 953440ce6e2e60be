/*
 * Downloads generated files from a local HTTPS service through the game's own downloader and
 * reports what that costs the main thread. Offer writes a file into the service's folder and
 * describes it, Config says where to fetch it and where to put it, and PacedStep advances the game
 * and the download bus by one frame. TenTransfers counts allocations during parallel downloads;
 * LargeFile compares Play, the downloader's way, with Copy, a plain HTTP transfer of the same
 * file.
 */
using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.IO;
using System.IO.Hashing;
using System.Linq;
using System.Net.Http;
using System.Threading;
using Engine;
using Nimbo;
using Services;

namespace Bench.update;

/// <summary>Files of the hot update on their way from the local service to their place on the disk, while the game runs.</summary>
public sealed class FileDownloadReport : MeasuredGame
{
    const int Length = 200_000_000, Tries = 5;
    /// <summary>
    /// About 35.7 ms, the length of a frame at 28 frames per second.
    /// </summary>
    const double Frame = 1000 / 28.0;

    readonly LocalServices _services;

    FileDownloadReport()
    {
        Log.Filter = LogKind.Error;
        _services = LocalServices.Start(Folder);
        Certificates.Pin(_services.CertificatePem);
    }

    static NimboBusMgr Bus => NimboBusMgr.getInstance;

    [Report("update: steps with ten transfers running")]
    public static IEnumerable<string> TenTransfers()
    {
        const int Size = 150_000_000;
        using var game = new FileDownloadReport();
        var file = game.Offer("each", Size);
        // The ten downloads fetch the same file, so each gets a folder of its own and they don't
        // write to one path.
        var downloads = Enumerable.Range(0, 10)
            .Select(i => NimboDownloadFactory.AddEngineDownloader(game.Config($"{i}"), file, null)).ToArray();
        // Long enough for the main thread to have run on every processor: the runtime's pool of buffers allocates a little for each.
        while (downloads.Any(static download => download.downloadedSize < Size * 0.6 && !download.IsError)) PacedStep();

        var steps = 0;
        var allocated = 0L;
        // Stops as soon as one download reaches 95 percent or fails, so that the counted steps
        // have all ten in progress.
        for (; downloads.All(static download => download.downloadedSize < Size * 0.95 && !download.IsError); steps++)
        {
            // Counts this thread only, so what the transfers allocate on pool threads is left out.
            var before = GC.GetAllocatedBytesForCurrentThread();
            PacedStep();
            allocated += GC.GetAllocatedBytesForCurrentThread() - before;
        }
        return
        [
            $"{steps} steps with ten transfers running at full speed: {allocated} B on the main thread"
                + $"  target 0 B  {Line.Verdict(steps > 0 && allocated == 0)}",
        ];
    }

    [Report("update: a 200 MB file from the local service")]
    public static IEnumerable<string> LargeFile()
    {
        using var game = new FileDownloadReport();
        var file = game.Offer("large", Length);
        // Each try makes the plain copy first and then the download, so both meet similar
        // conditions on the machine.
        var runs = Enumerable.Range(0, Tries).Select(_ => (Plain: game.Copy(file), Played: game.Play(file))).ToArray();
        // Whatever else the machine does only adds time.
        var plain = runs.Min(static run => run.Plain);
        // Each minimum is taken by itself, so the figures may come from different tries.
        var time = runs.Min(static run => run.Played.Time);
        var longest = runs.Min(static run => run.Played.Longest);
        // A try without a hashing frame gives NaN, which Min prefers to any number; the comparison
        // below is then false.
        var hashing = runs.Min(static run => run.Played.Hashing);
        var without = runs.Min(static run => run.Played.Idle);
        // Bytes per millisecond divided by 1000 are MB/s: 200,000,000 bytes in 400 ms give 500.
        return
        [
            $"200 MB from the local service, checked and in place: {Length / time / 1000:0} MB/s, "
                + $"a plain copy {Length / plain / 1000:0} MB/s  target 3 x  {Line.Verdict(time <= 3 * plain)}",
            $"longest frame meanwhile: {longest:0.0} ms  target 10 ms  {Line.Verdict(longest <= 10)}",
            $"longest frame while it is hashed: {hashing:0.00} ms, without {without:0.00} ms"
                + $"  target the same, within 0.1 ms  {Line.Verdict(hashing <= without + 0.1)}",
        ];
    }

    public override void Dispose()
    {
        _services.Dispose();
        base.Dispose();
    }

    static void Step()
    {
        Game.Step((float)(Frame / 1000));
        Bus.Tick((float)(Frame / 1000));
    }

    /// <summary>One frame at the game's pace. Returns the milliseconds of its work.</summary>
    static double PacedStep()
    {
        // Only the work is timed, and the sleep fills up the frame: 12 ms of work leave about 23.7
        // ms. A frame that overruns sleeps for 0, because the difference would be negative.
        var began = Stopwatch.GetTimestamp();
        Step();
        var took = Stopwatch.GetElapsedTime(began).TotalMilliseconds;
        Thread.Sleep(TimeSpan.FromMilliseconds(Math.Max(Frame - took, 0)));
        return took;
    }

    NimboDownloadPackageSharedConfig Config(string folder = "") =>
        new() { NimboServerPath = _services.Address + "a/Files", DownloadDestDir = Path.Join(Application.PersistentPath, folder) };

    NimboFile Offer(string name, int length)
    {
        var content = new byte[length];
        // The fixed seed gives the same bytes in every run.
        new Random(1).NextBytes(content);
        WholeFile.Write(Path.Join(Folder, "Files", name), content);
        return new() { NimBoFilePath = name, FileSize = length, NimboHash = XxHash32.HashToUInt32(content) };
    }

    /// <summary>In milliseconds, until the bytes are on the disk.</summary>
    double Copy(NimboFile file)
    {
        var path = Path.Join(Folder, "copy");
        var clock = Stopwatch.StartNew();
        using var client = new HttpClient(new HttpClientHandler
        {
            UseProxy = false,
            ServerCertificateCustomValidationCallback = static (_, certificate, _, errors) => Certificates.Accepts(certificate, errors),
        });
        // The inner block closes both streams before the clock is read and the copy is deleted.
        using (var body = client.GetStreamAsync($"{Config().NimboServerPath}/{file.NimBoFilePath}").GetAwaiter().GetResult())
        using (var copy = File.Create(path))
        {
            body.CopyToAsync(copy).GetAwaiter().GetResult();
            copy.Flush(flushToDisk: true);
        }
        var time = clock.Elapsed.TotalMilliseconds;
        File.Delete(path);
        return time;
    }

    /// <summary>
    /// The whole time, then the longest frame: of all, of those that wait for the hash, and of as many with nothing to do.
    /// </summary>
    (double Time, double Longest, double Hashing, double Idle) Play(NimboFile file)
    {
        var clock = Stopwatch.StartNew();
        var frames = new List<double>();
        var hashing = new List<double>();
        var download = NimboDownloadFactory.AddEngineDownloader(Config(), file, null);
        while (!download.isDone())
        {
            // Read before the step: all bytes have arrived, but the download isn't done, so this
            // frame waits for the hash.
            var isHashing = download.Percent() == 1;
            frames.Add(PacedStep());
            // The frame in which the download finishes is left out, since it does more than wait.
            if (isHashing && !download.isDone()) hashing.Add(frames[^1]);
        }
        var time = clock.Elapsed.TotalMilliseconds;
        if (download.IsError) throw new IOException(download.GetErrorString());
        while (!Bus.IsAllDone()) Step();
        // Runs as many paced frames as waited for the hash, so that both maxima come from equally
        // many samples; with none it is 0.
        var idle = hashing.Select(static _ => PacedStep()).DefaultIfEmpty().Max();
        return (time, frames.Max(), hashing.DefaultIfEmpty(double.NaN).Max(), idle);
    }
}
