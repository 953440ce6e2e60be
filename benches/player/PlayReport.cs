using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.IO;
using System.Linq;
using System.Text.Json;
using Packer;

namespace Bench.player;

/// <summary>What the heaviest places cost as a player sees them: each in a new process of the program, from the title on.</summary>
public static class PlayReport
{
    public const string Title = "title", Fight = "boss fight", Marsh = "marsh in the rain";

    /// <summary>Variable with the file to which the program's frames are written.</summary>
    public const string FramesFile = "BENCH_FRAMES";

    const double MostSteps = 0.1, Longest = 3;

    [Report("play: the boss fight and the marsh in the rain, drawn")]
    public static IEnumerable<string> Take()
    {
        var folder = Directory.CreateTempSubdirectory("bench-").FullName;
        try
        {
            var package = Path.Join(folder, "sample.pkg");
            Pack.Run(new PackOptions(SampleFolder.Path, package) { WithUpdate = true });
            return
            [
                .. Measure(Fight, Play(folder, package, "--press", "Skirmish", "--press", "Snuffer", "--autoplay", "--press", "Take")),
                .. Measure(Marsh, Play(folder, package, "--travel", "win")),
            ];
        }
        finally { Directory.Delete(folder, true); }
    }

    static PlayedFrame[] Play(string folder, string package, params string[] orders)
    {
        string[] options = ["--package", package, "--data", Path.Join(folder, "device"), "--fresh", "--frames", "100000"];
        var frames = Path.Join(folder, "frames.json");
        using var player = Process.Start(new ProcessStartInfo("dotnet",
            [Path.Join(AppContext.BaseDirectory, "Player.dll"), .. options, "--press", "Ok", "--press", "SignIn", "--press", "Enter", .. orders])
        {
            RedirectStandardOutput = true,
            Environment =
            {
                ["SDL_VIDEO_DRIVER"] = "offscreen", ["DOTNET_STARTUP_HOOKS"] = typeof(PlayReport).Assembly.Location, [FramesFile] = frames,
            },
        })!;
        player.StandardOutput.ReadToEnd();
        player.WaitForExit();
        if (!File.Exists(frames)) throw new InvalidOperationException("The game has ended too early");
        return JsonSerializer.Deserialize<PlayedFrame[]>(File.ReadAllText(frames))!;
    }

    static IEnumerable<string> Measure(string place, PlayedFrame[] played)
    {
        var frames = Array.FindAll(played, frame => frame.Place == place);
        var median = Median(frames);
        var steps = frames.Sum(static frame => frame.Steps) / frames.Sum(static frame => frame.Milliseconds);
        var longest = frames.Max(static frame => frame.Milliseconds);
        var idle = (double)frames.Count(static frame => frame.Bytes == 0) / frames.Length;
        yield return $"{$"{place}: steps, routines, animation and layout, of the whole frame",-75} {steps,8:0.0 %}    target {MostSteps:0 %}  {Mark(steps <= MostSteps)}";
        yield return $"{$"{place}: longest frame, beside the median",-75} {longest / median,8:0.00} x  target {Longest} x  {Mark(longest <= median * Longest)}"
            + $"  {longest:0.0} ms, of {frames.Length}";
        yield return $"{$"{place}: median frame, beside the title's",-75} {median / Median(Array.FindAll(played, static frame => frame.Place == Title)),8:0.00} x  {median:0.0} ms";
        yield return $"{$"{place}: frames that allocate nothing",-75} {idle,8:0.0 %}";
    }

    static double Median(PlayedFrame[] frames) => frames.Select(static frame => frame.Milliseconds).Order().ElementAt(frames.Length / 2);

    static string Mark(bool isMet) => isMet ? "ok" : "over";
}
