/*
 * Plays the boss fight and the marsh in two runs of the program and reports what their frames
 * cost. StartupHook labels each frame with its place and writes the frames to a file. Measure
 * picks those of one place and compares them with the targets and with the title's frames from the
 * same run.
 */
using System;
using System.Collections.Generic;
using System.Linq;

namespace Bench.player;

/// <summary>What the heaviest places cost as a player sees them: each in a new process of the program, from the title on.</summary>
public static class PlayReport
{
    /// <summary>
    /// StartupHook puts these names into the frames and Measure selects by them, so both must use
    /// the same constants.
    /// </summary>
    public const string Title = "title", Fight = "boss fight", Marsh = "marsh in the rain";

    /// <summary>Variable with the file to which the program's frames are written.</summary>
    public const string FramesFile = "BENCH_FRAMES";

    const double MostSteps = 0.1, Longest = 3;

    [Report("play: the boss fight and the marsh in the rain, drawn")]
    public static IEnumerable<string> Take()
    {
        using var program = new WatchedProgram();
        string[] fight = ["--press", "Skirmish", "--press", "Snuffer", "--autoplay", "--press", "Take"];
        return
        [
            .. Measure(Fight, program.Play<PlayedFrame[]>(FramesFile, fight)),
            .. Measure(Marsh, program.Play<PlayedFrame[]>(FramesFile, "--travel", "win")),
        ];
    }

    static IEnumerable<string> Measure(string place, PlayedFrame[] played)
    {
        // Both this place and the title need at least one frame, since Median throws on an empty
        // array.
        var frames = Array.FindAll(played, frame => frame.Place == place);
        var median = Median(frames);
        // Dividing the sums gives long frames more weight: 1 of 10 ms and 2 of 30 ms make 3 / 40,
        // or 7.5 %.
        var steps = frames.Sum(static frame => frame.Steps) / frames.Sum(static frame => frame.Milliseconds);
        var longest = frames.Max(static frame => frame.Milliseconds);
        var idle = (double)frames.Count(static frame => frame.Bytes == 0) / frames.Length;
        yield return $"{$"{place}: steps, routines, animation and layout, of the whole frame",-75} {steps,8:0.0 %}    target {MostSteps:0 %}  {Mark(steps <= MostSteps)}";
        yield return $"{$"{place}: longest frame, beside the median",-75} {longest / median,8:0.00} x  target {Longest} x  {Mark(longest <= median * Longest)}"
            + $"  {longest:0.0} ms, of {frames.Length}";
        yield return $"{$"{place}: median frame, beside the title's",-75} {median / Median(Array.FindAll(played, static frame => frame.Place == Title)),8:0.00} x  {median:0.0} ms";
        yield return $"{$"{place}: frames that allocate nothing",-75} {idle,8:0.0 %}";
    }

    /// <summary>
    /// For an even count this is the upper of the two middle values, such as the third of four.
    /// </summary>
    static double Median(PlayedFrame[] frames) => frames.Select(static frame => frame.Milliseconds).Order().ElementAt(frames.Length / 2);

    static string Mark(bool isMet) => isMet ? "ok" : "over";
}
