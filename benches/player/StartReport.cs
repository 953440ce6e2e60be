using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.IO;
using System.Linq;
using Packer;

namespace Bench.player;

/// <summary>What a player waits for on an ordinary day: a new process, frames by the clock, a device that has all of the update.</summary>
public static class StartReport
{
    const string Name = "start to title with nothing to download, less the splash";
    const int Tries = 5, SplashMilliseconds = 2000;

    [Report(Name)]
    public static IEnumerable<string> Take()
    {
        var folder = Directory.CreateTempSubdirectory("bench-").FullName;
        try
        {
            var package = Path.Join(folder, "sample.pkg");
            Pack.Run(new PackOptions(SampleFolder.Path, package) { WithUpdate = true });
            string[] game = ["--package", package, "--data", Path.Join(folder, "device")];
            Time([.. game, "--press", "Ok", "--frames", "1000"]);
            var (window, title) = Enumerable.Range(0, Tries).Select(_ => Time(game)).MinBy(time => time.Title);
            return [$"{Name,-60} {title - SplashMilliseconds,7:0} ms  of which {window:0} ms until the first frame"];
        }
        finally { Directory.Delete(folder, true); }
    }

    /// <summary>Milliseconds until the log tells of the first scene, and of the last manager: the title begins to appear in the next frame.</summary>
    static (double Window, double Title) Time(string[] options)
    {
        var clock = Stopwatch.StartNew();
        using var player = Process.Start(new ProcessStartInfo("dotnet", [Path.Join(AppContext.BaseDirectory, "Player.dll"), .. options])
        {
            RedirectStandardOutput = true, RedirectStandardError = true, Environment = { ["SDL_VIDEO_DRIVER"] = "offscreen" },
        })!;
        try { return (Until("_boot_bundle"), Until("UITextTranslateHelper.Init")); }
        finally
        {
            player.Kill();
            player.WaitForExit();
        }

        double Until(string text)
        {
            while (player.StandardOutput.ReadLine() is { } line)
                if (line.Contains(text)) return clock.Elapsed.TotalMilliseconds;
            throw new InvalidOperationException($"The game has ended before \"{text}\": {player.StandardError.ReadToEnd()}");
        }
    }
}
