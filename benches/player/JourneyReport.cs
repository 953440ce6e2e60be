/*
 * Has one process of the program win three journeys and turns the JourneyNotes it leaves into
 * lines of text. Memory after the third journey is set beside both the first menu and the menu
 * after the first journey, so that growth from one to the next shows. Frames over the limit are
 * listed one by one after the summary.
 */
using System.Collections.Generic;
using System.Linq;

namespace Bench.player;

/// <summary>What three journeys in a row cost the player's machine.</summary>
public static class JourneyReport
{
    /// <summary>Variable with the file for the program's notes.</summary>
    public const string NotesFile = "BENCH_JOURNEYS";

    /// <summary>
    /// A frame of exactly 33 ms meets the target and isn't listed.
    /// </summary>
    const double LongestFrame = 33, MostInBattle = 500, MostBesideFirstMenu = 1.4;

    /// <summary>How far the memory after the same journeys differs from run to run.</summary>
    const double Noise = 0.05;

    [Report("play: memory and longest frame of three journeys")]
    public static IEnumerable<string> Take()
    {
        using var program = new WatchedProgram();
        var notes = program.Play<JourneyNotes>(NotesFile, "--travel", "win", "--travel", "win", "--travel", "win");
        // Four values are needed, one from before the first journey and one after each. Three
        // values mean that 2 of 3 were won.
        if (notes.Menus is not [var before, var first, _, var third])
            return [$"journeys: only {notes.Menus.Length - 1} of 3 were won"];
        // JourneyWatch keeps the frames longest first. If there are none, this is the default
        // value, with 0 ms.
        var longest = notes.Frames.FirstOrDefault();
        return
        [
            Tell("journeys: memory at the first menu", before, double.NaN, "MB"),
            Tell("journeys: memory in the first battle on the road", notes.Battle, MostInBattle, "MB"),
            Tell("journeys: memory at the menu after the first", first, double.NaN, "MB"),
            Tell("journeys: memory at the menu after the third, beside the first menu", third / before, MostBesideFirstMenu, "x")
                + $"  {third:0} MB",
            Tell("journeys: memory at the menu after the third, beside that after the first", third / first, 1 + Noise, "x"),
            Tell("journeys: longest frame outside the loads, on the main thread", longest.Milliseconds, LongestFrame, "ms"),
            .. notes.Frames.Where(static frame => frame.Milliseconds > LongestFrame).Select(Describe),
        ];
    }

    /// <summary>
    /// NaN for the limit leaves out both target and verdict.
    /// </summary>
    static string Tell(string what, double value, double most, string unit) =>
        $"{what,-75} {value,8:0.##} {unit,-2}" + (double.IsNaN(most) ? "" : $"  target {most} {unit}  {Line.Verdict(value <= most)}");

    static string Describe(LongFrame frame) =>
        $"  {frame.Milliseconds:0} ms: frame {frame.Number}, {frame.Place}, most in the phase {frame.Phase}";
}
