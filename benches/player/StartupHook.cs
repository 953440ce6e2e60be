using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.IO;
using System.Text.Json;
using Bench.player;
using Engine;
using Engine.Scenes;
using KZ;

/// <summary>
/// Watches the player that the reports start, and times its frames for <see cref="PlayReport"/>. The runtime finds this class by its name,
/// and calls it before the program, when the variable DOTNET_STARTUP_HOOKS names the assembly.
/// </summary>
static class StartupHook
{
    const int MarshFloor = 2;

    static readonly List<PlayedFrame> s_frames = [];
    static string s_place = "", s_lastPlace = "";
    static long s_start, s_bytes;
    static double s_steps;

    static double Elapsed => Stopwatch.GetElapsedTime(s_start).TotalMilliseconds;

    public static void Initialize()
    {
        if (Environment.GetEnvironmentVariable(JourneyReport.NotesFile) is { } notes)
        {
            FrameParts.Ran = JourneyWatch.Note;
            Game.Ended += () => JourneyWatch.Write(notes);
        }
        else FrameParts.Ran = Note;
    }

    /// <summary>A frame is timed from the end of its scene loads until its picture is complete.</summary>
    static void Note(Phase phase)
    {
        switch (phase)
        {
            case Phase.Scenes:
                s_place = FindPlace();
                s_bytes = GC.GetAllocatedBytesForCurrentThread();
                s_start = Stopwatch.GetTimestamp();
                break;
            case Phase.Layout:
                s_steps = Elapsed;
                break;
            case Phase.Present:
                Device.GL.Finish();
                Keep(new(s_place, Elapsed, s_steps, GC.GetAllocatedBytesForCurrentThread() - s_bytes));
                break;
        }
    }

    static void Keep(PlayedFrame frame)
    {
        // A frame that sets up or clears another place is a load, like that of a scene. So is the next one, which draws everything for the
        // first time behind the curtain.
        if (frame.Place != "" && frame.Place == s_lastPlace && frame.Place == FindPlace()) s_frames.Add(frame);
        s_lastPlace = frame.Place;
        if (!IsOver()) return;
        File.WriteAllText(Environment.GetEnvironmentVariable(PlayReport.FramesFile)!, JsonSerializer.Serialize(s_frames));
        Environment.Exit(0);
    }

    /// <summary>Which of the report's places is shown; empty for any other.</summary>
    static string FindPlace()
    {
        if (SceneObject.Find("Title/Letters")) return PlayReport.Title;
        if (KZBattleStatus.isInBattle) return SceneManager.ActiveScene.Name == "Arena" ? PlayReport.Fight : "";
        var rain = SceneObject.FindFirst<Rain>();
        return rain && rain.Enabled && Floor == MarshFloor ? PlayReport.Marsh : "";
    }

    /// <summary>Whether the fight is decided, or the road has led on from the marsh.</summary>
    static bool IsOver() => s_frames is [.., { Place: PlayReport.Fight }] && !KZBattleStatus.isInBattle || Floor > MarshFloor;

    static int Floor
    {
        get
        {
            var hero = KZEntityMgr.getInstance.GetHero();
            return hero ? hero.curFloor : 0;
        }
    }
}
