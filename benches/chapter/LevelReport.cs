/*
 * Reports what frames of the sample's level allocate and how long they take, with few or many
 * elements and with drawing. Each report plays in a MeasuredLevel, whose constructor has already
 * let the level settle. Count adds up bytes while Walk or an idle callback steers the hero; the
 * other reports compare median frame times.
 */
using System;
using System.Collections.Generic;
using Engine;
using KZ;

namespace Bench.chapter;

/// <summary>What a frame of the sample's level costs.</summary>
public static class LevelReport
{
    const int Frames = 10_000;

    [Report("level: allocations")]
    public static IEnumerable<string> Allocations()
    {
        using var level = new MeasuredLevel(elements: 30);
        yield return Bytes("10,000 frames of a level in the rain, standing", Count(static _ => { }));

        // Without sound, there are no steps to be heard.
        Utils.SetPrefString("SoundIsOn", "0");
        // Walks both ways uncounted first, so that what is made on first use is not in the next
        // figure.
        Count(Walk, frames: 400);
        yield return Bytes("the same, walking to and fro", Count(Walk));
    }

    [Report("level: many elements")]
    public static IEnumerable<string> Elements()
    {
        double few, many;
        // The first level must be disposed before the second starts, because both run in the one
        // static Game.
        using (MeasuredLevel level = new(elements: 10)) few = level.TimeFrame(2000);
        using (MeasuredLevel level = new(elements: 200)) many = level.TimeFrame(2000);
        yield return $"{"a frame with 200 elements, beside 10, not drawn",-75} {many / few,8:0.00} x"
            + $"  {many * 1000:0} µs, {few * 1000:0} µs";
    }

    [Report("level: drawn")]
    public static IEnumerable<string> Drawn()
    {
        const double Most = 3;
        double demo, marsh;
        using (MeasuredLevel quay = new(scene: "Demo", display: Display.OffScreen)) demo = quay.TimeFrame(300);
        using (MeasuredLevel level = new(display: Display.OffScreen))
        {
            MeasuredLevel.Hero.MoveTo(0, 100, 0);
            KZLevelLightning.instance!.StartLightning();
            // Gives the move and the lightning one second of game time before the timing starts.
            MeasuredLevel.Step(30);
            marsh = level.TimeFrame(300);
        }
        yield return $"{"the marsh with rain and lightning, beside the scene Demo",-75} {marsh / demo,8:0.00} x"
            + $"  target {Most} x  {Line.Verdict(marsh <= demo * Most)}  {marsh:0.0} ms, {demo:0.0} ms";
    }

    /// <summary>Three seconds to the right, and three back.</summary>
    static void Walk(int frame)
    {
        // 90 frames are three seconds at 30 a second. Frame 0 presses right, 90 left, 180 right
        // again; those between press nothing.
        const int Way = 90;
        if (frame % Way > 0) return;
        if (frame / Way % 2 == 0) MeasuredLevel.Screen.OnRightBtnPress();
        else MeasuredLevel.Screen.OnLeftBtnPress();
    }

    /// <summary>The bytes of the frames in which neither the hint on the screen nor the hero's state changes.</summary>
    static long Count(Action<int> play, int frames = Frames)
    {
        var screen = MeasuredLevel.Screen;
        long bytes = 0;
        for (var i = 0; i < frames; i++)
        {
            play(i);
            // Taken after the input, so a change that the press itself makes doesn't rule the
            // frame out, and the press's own bytes are not counted. A frame that changes the hint
            // or state still runs, but adds nothing.
            var shown = Shown();
            var before = GC.GetAllocatedBytesForCurrentThread();
            MeasuredLevel.Step();
            var more = GC.GetAllocatedBytesForCurrentThread() - before;
            if (shown == Shown()) bytes += more;
        }
        return bytes;

        (string Hint, bool IsSliding, int State) Shown() =>
            (screen.dynamicText.Text, screen.dynamicAnimation.IsPlaying, MeasuredLevel.Hero.GetCurStateType);
    }

    static string Bytes(string name, long bytes) => $"{name,-75} {bytes,8} B  target 0 B  {Line.Verdict(bytes == 0)}";
}
