/*
 * Packs the sample game, plays two gallery scenes from the package and yields a line of frame
 * times for each step of a gallery. Measure collects one array of phase times per frame in
 * s_frames, which Note fills while the game steps, and Of reduces them to median and 99th
 * percentile. For the rendering scene, a second walk counts shader variants compiled after
 * loading. The work is done lazily, as the caller reads the lines.
 */
using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.IO;
using System.Linq;
using Engine;
using Packer;

namespace Bench.engine.gallery;

/// <summary>Walks through the galleries of pictures as a player sees them and times every phase of the frames.</summary>
public static class GalleryReport
{
    const int Frames = 600;
    const double Target = 33;

    /// <summary>Milliseconds of each frame's phases; Fixed and Physics may run several times.</summary>
    static readonly List<double[]> s_frames = [];

    /// <summary>
    /// The timestamp at which the last phase ended, or at which the frame began.
    /// </summary>
    static long s_last;

    [Report("gallery")]
    public static IEnumerable<string> Walk()
    {
        string folder = Directory.CreateTempSubdirectory("bench-").FullName, package = Path.Combine(folder, "sample.pkg");
        Pack.Run(new PackOptions(SampleFolder.Path, package));
        foreach (var scene in (string[])["rendering", "effects"])
        {
            Game.Start(new() { DataFolder = folder, Package = package, Scene = "gallery/" + scene, Display = Display.OffScreen });
            Game.Step(1f / 30);
            foreach (var line in Walk(SceneObject.FindFirst<Gallery>()!)) yield return $"gallery/{scene}: {line}";
            Game.End();
        }
        Directory.Delete(folder, true);
    }

    static IEnumerable<string> Walk(Gallery gallery)
    {
        // Taken after the scene has loaded and stepped once, so only later compilations count.
        var compiled = Shader.Compiled;
        FrameParts.Ran = Note;
        for (var i = 0; i < gallery.Steps.Count; i++) yield return Measure(gallery, i);
        FrameParts.Ran = null;
        // Picture effects make their materials when they begin, so loading the scene can't compile those.
        if (gallery.Object.Scene!.Name != "rendering") yield break;
        // Visits each step with the setting off, then on: i = 3 shows step 1 with true.
        for (var i = 0; i < gallery.Steps.Count * 2; i++)
        {
            gallery.Show(i / 2, i % 2 == 1);
            Game.Step(1f / 30);
        }
        var more = Shader.Compiled - compiled;
        yield return $"{"shader variants compiled after loading, walked twice",-50} {more,10}  target 0  {Line.Verdict(more == 0)}";
    }

    /// <summary>Half of the frames in each setting.</summary>
    static string Measure(Gallery gallery, int step)
    {
        s_frames.Clear();
        for (var i = 0; i < Frames; i++)
        {
            // Holds at i = 0, which shows the step with false, and at i = 300, which shows it with
            // true.
            if (i % (Frames / 2) == 0) gallery.Show(step, i > 0);
            s_frames.Add(new double[Enum.GetValues<Phase>().Length]);
            // Started after Show, so changing the picture isn't counted as part of the first
            // phase.
            s_last = Stopwatch.GetTimestamp();
            Game.Step(1f / 30);
        }
        var (median, worst) = Of(f => f.Sum());
        // Leaves out phases whose 99th percentile is under 0.1 ms, to keep the line short.
        var phases = Enum.GetValues<Phase>().Select(phase => (phase, Time: Of(f => f[(int)phase]))).Where(p => p.Time.Worst >= 0.1);
        return $"{gallery.Steps[step].Name,-20} {median,6:0.0} ms {worst,6:0.0} ms  target {Target} ms {Line.Verdict(median < Target),-4}  "
            + string.Join(", ", phases.Select(p => $"{p.phase} {p.Time.Median:0.0} {p.Time.Worst:0.0}"));
    }

    /// <summary>Median and 99th percentile.</summary>
    static (double Median, double Worst) Of(Func<double[], double> time)
    {
        var times = s_frames.Select(time).Order().ToArray();
        // With 600 sorted times these are the entries 300 and 594, so the five slowest frames are
        // left out.
        return (times[times.Length / 2], times[times.Length * 99 / 100]);
    }

    static void Note(Phase phase)
    {
        // Waits for the graphics device, so that drawing is charged to the phase that asked for it
        // and not to a later one.
        if (phase >= Phase.Cameras) Device.GL.Finish();
        var now = Stopwatch.GetTimestamp();
        // Adds rather than sets, since a phase that runs twice in a frame comes here twice.
        s_frames[^1][(int)phase] += Stopwatch.GetElapsedTime(s_last, now).TotalMilliseconds;
        s_last = now;
    }
}
