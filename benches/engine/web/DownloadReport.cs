/*
 * Downloads 200 MB from a local scripted server into a file while the game keeps stepping, and
 * reports the speed and the longest frame. Take starts game and server and calls Play once to warm
 * up, then five times for the result. Play sends one request and steps the game at a fixed pace
 * until the request is done. Saving writes what arrives to disk.
 */
using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.IO;
using System.Linq;
using System.Text;
using System.Threading;
using Engine;
using Services;

namespace Bench.engine.web;

/// <summary>A large file that arrives while the game runs.</summary>
public static class DownloadReport
{
    /// <summary>
    /// Decimal bytes, so Length divided by milliseconds and by 1000 gives MB/s: a run of 1,000 ms
    /// makes 200.
    /// </summary>
    const int Length = 200_000_000, Tries = 5;
    /// <summary>
    /// About 35.7 ms. With 8 MB a frame, 28 frames a second allow 224 MB/s, which leaves a little
    /// room above Slowest.
    /// </summary>
    const double Frame = 1000 / 28.0;

    /// <summary>In MB/s. The engine receives at most 8 MB ahead of the game, which takes them once a frame.</summary>
    const int Slowest = 200;

    sealed class Saving(string path) : DownloadHandler(new byte[200 << 10])
    {
        /// <summary>
        /// A buffer size of 1 turns off the stream's own buffering, so each block goes straight to
        /// the file.
        /// </summary>
        readonly FileStream _file = File.Create(path, 1);

        public override void Dispose() => _file.Dispose();

        protected internal override bool ReceiveData(byte[] data, int count)
        {
            _file.Write(data, 0, count);
            return true;
        }
    }

    [Report("a download of 200 MB")]
    public static IEnumerable<string> Take()
    {
        var folder = Directory.CreateTempSubdirectory("bench-").FullName;
        Game.Start(new() { DataFolder = folder });
        try
        {
            using var server = new ScriptedServer(async (_, stream, stop) =>
            {
                await stream.WriteAsync(Encoding.ASCII.GetBytes($"HTTP/1.1 200 OK\r\nContent-Length: {Length}\r\n\r\n"), stop);
                var block = new byte[1 << 20];
                // The writes must add up to the Content-Length sent before. 190 full blocks leave
                // 770,560 bytes for the last one.
                for (var left = Length; left > 0; left -= block.Length)
                    await stream.WriteAsync(block.AsMemory(0, Math.Min(left, block.Length)), stop);
            });
            var path = Path.Combine(folder, "file");
            Play(server.Address, path);
            // ToArray runs the downloads here, once. The query is read twice below and would
            // otherwise download everything again.
            var runs = Enumerable.Range(0, Tries).Select(_ => Play(server.Address, path)).ToArray();
            // Whatever else the machine does only adds time.
            var speed = Length / runs.Min(static run => run.Time) / 1000;
            // The smallest of the five longest frames, which may come from another run than the
            // best time.
            var longest = runs.Min(static run => run.Longest);
            return
            [
                $"200 MB while the game runs: {speed:0} MB/s  target {Slowest} MB/s  {Line.Verdict(speed >= Slowest)}",
                $"longest frame meanwhile: {longest:0.0} ms  target 6 ms  {Line.Verdict(longest <= 6)}",
            ];
        }
        finally
        {
            // The server is already disposed, as its using ends with the try block. The game ends
            // before its folder is deleted.
            Game.End();
            Directory.Delete(folder, true);
        }
    }

    /// <summary>In milliseconds, like the longest frame.</summary>
    static (double Time, double Longest) Play(string address, string path)
    {
        var clock = Stopwatch.StartNew();
        var longest = 0.0;
        using var request = new WebRequest(address, new Saving(path));
        request.Send();
        for (var frame = 0; ; frame++)
        {
            var began = clock.Elapsed.TotalMilliseconds;
            Game.Step((float)(Frame / 1000));
            var end = clock.Elapsed.TotalMilliseconds;
            longest = Math.Max(longest, end - began);
            // The time runs to the end of the step in which the request was found done. A failed
            // request throws and gives no time.
            if (request.IsDone) return request.Error == "" ? (end, longest) : throw new IOException(request.Error);
            // Waits for a fixed point on the clock, not for a fixed span, so late frames do not
            // add up. If frame 0 ends at 5 ms, the wait is 30.7 ms; a frame that is late does not
            // wait.
            var wait = (frame + 1) * Frame - end;
            if (wait > 0) Thread.Sleep(TimeSpan.FromMilliseconds(wait));
        }
    }
}
