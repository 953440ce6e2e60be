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
    const double Frame = 1000 / 28.0;

    readonly LocalServices _services;
    readonly NimboDownloadPackageSharedConfig _config;

    FileDownloadReport()
    {
        Log.Filter = LogKind.Error;
        _services = LocalServices.Start(Folder);
        Certificates.Pin(_services.CertificatePem);
        _config = new() { NimboServerPath = _services.Address + "a/Files", DownloadDestDir = Application.PersistentPath };
    }

    static NimboBusMgr Bus => NimboBusMgr.getInstance;

    [Report("update: steps with ten transfers running")]
    public static IEnumerable<string> TenTransfers()
    {
        const int Steps = 1000, Size = 20_000_000;
        using var game = new FileDownloadReport();
        game._services.Switches = new() { Rate = 20_000_000 };
        var downloads = Enumerable.Range(0, 10).Select(i => NimboDownloadFactory.AddEngineDownloader(game._config, game.Offer($"{i}", Size), null)).ToArray();
        while (downloads.Any(static download => download.downloadedSize < Size / 20 && !download.IsError)) Step();

        var (received, allocated) = (Bus.downloadService.totalDownloadedSize, GC.GetAllocatedBytesForCurrentThread());
        for (var i = 0; i < Steps; i++)
        {
            Step();
            Thread.Sleep(1);
        }
        allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
        received = Bus.downloadService.totalDownloadedSize - received;
        var isMet = allocated == 0 && received > 0 && !downloads.Any(static download => download.isDone());
        return [$"{Steps} steps with ten transfers running, {received / 1e6:0} MB received: {allocated} B on the main thread  target 0 B  {Verdict(isMet)}"];
    }

    [Report("update: a 200 MB file from the local service")]
    public static IEnumerable<string> LargeFile()
    {
        using var game = new FileDownloadReport();
        var file = game.Offer("large", Length);
        var runs = Enumerable.Range(0, Tries).Select(_ => (Plain: game.Copy(file), Played: game.Play(file))).ToArray();
        // Whatever else the machine does only adds time.
        var (plain, time) = (runs.Min(static run => run.Plain), runs.Min(static run => run.Played.Time));
        var (longest, hashing) = (runs.Min(static run => run.Played.Longest), runs.Min(static run => run.Played.Hashing));
        var without = runs.Min(static run => run.Played.Idle);
        return
        [
            $"200 MB from the local service, checked and in place: {Length / time / 1000:0} MB/s, a plain copy {Length / plain / 1000:0} MB/s  target 3 x  {Verdict(time <= 3 * plain)}",
            $"longest frame meanwhile: {longest:0.0} ms  target 10 ms  {Verdict(longest <= 10)}",
            $"longest frame while it is hashed: {hashing:0.00} ms, without {without:0.00} ms  target the same, within 0.1 ms  {Verdict(hashing <= without + 0.1)}",
        ];
    }

    public override void Dispose()
    {
        _services.Dispose();
        base.Dispose();
    }

    static string Verdict(bool isMet) => isMet ? "ok" : "over";

    static void Step()
    {
        Game.Step((float)(Frame / 1000));
        Bus.Tick((float)(Frame / 1000));
    }

    /// <summary>One frame at the game's pace. Gives the milliseconds of its work.</summary>
    static double PacedStep()
    {
        var began = Stopwatch.GetTimestamp();
        Step();
        var took = Stopwatch.GetElapsedTime(began).TotalMilliseconds;
        Thread.Sleep(TimeSpan.FromMilliseconds(Math.Max(Frame - took, 0)));
        return took;
    }

    NimboFile Offer(string name, int length)
    {
        var content = new byte[length];
        new Random(1).NextBytes(content);
        WholeFile.Write(Path.Join(Folder, "Files", name), content);
        return new() { NimBoFilePath = name, FileSize = length, NimboHash = XxHash32.HashToUInt32(content) };
    }

    /// <summary>In milliseconds, until the bytes are on the disk.</summary>
    double Copy(NimboFile file)
    {
        var path = Path.Join(_config.DownloadDestDir, "copy");
        var clock = Stopwatch.StartNew();
        using var client = new HttpClient(new HttpClientHandler
        {
            UseProxy = false,
            ServerCertificateCustomValidationCallback = static (_, certificate, _, errors) => Certificates.Accepts(certificate, errors),
        });
        using (var body = client.GetStreamAsync($"{_config.NimboServerPath}/{file.NimBoFilePath}").GetAwaiter().GetResult())
        using (var copy = File.Create(path))
        {
            body.CopyToAsync(copy).GetAwaiter().GetResult();
            copy.Flush(flushToDisk: true);
        }
        var time = clock.Elapsed.TotalMilliseconds;
        File.Delete(path);
        return time;
    }

    /// <summary>The whole time, then the longest frame: of all, of those that wait for the hash, and of as many with nothing to do.</summary>
    (double Time, double Longest, double Hashing, double Idle) Play(NimboFile file)
    {
        var (clock, frames, hashing) = (Stopwatch.StartNew(), new List<double>(), new List<double>());
        var download = NimboDownloadFactory.AddEngineDownloader(_config, file, null);
        while (!download.isDone())
        {
            var isHashing = download.Percent() == 1;
            frames.Add(PacedStep());
            if (isHashing && !download.isDone()) hashing.Add(frames[^1]);
        }
        var time = clock.Elapsed.TotalMilliseconds;
        if (download.IsError) throw new IOException(download.GetErrorString());
        while (!Bus.IsAllDone()) Step();
        return (time, frames.Max(), hashing.DefaultIfEmpty(double.NaN).Max(), hashing.Select(static _ => PacedStep()).DefaultIfEmpty().Max());
    }
}
