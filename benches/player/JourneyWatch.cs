using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Runtime.InteropServices;
using System.Text.Json;
using Engine;
using Engine.Scenes;
using KZ;
using Reel;

namespace Bench.player;

/// <summary>Takes the memory and the long frames of the journeys that <see cref="JourneyReport"/> has played.</summary>
static unsafe class JourneyWatch
{
    const string Menu = "Menu";

    /// <summary>
    /// Without a graphics card, drawing takes nearly all of the time. What a frame shows for the first time is still there in the next
    /// picture.
    /// </summary>
    const int FramesPerPicture = 10;

    const int MostFrames = 10;

    /// <summary>CLOCK_THREAD_CPUTIME_ID of Linux.</summary>
    const int ThreadClock = 3;

    static readonly List<double> s_menus = [];
    static readonly List<LongFrame> s_frames = [];

    /// <summary>Milliseconds of the main thread in each phase of this frame.</summary>
    static readonly double[] s_phases = new double[Enum.GetValues<Phase>().Length];

    static string s_place = "";
    static double s_last, s_battle;
    static bool s_isBattleOver;

    public static void Note(Phase phase)
    {
        var now = ThreadTime();
        // Before the first phase ends, the automatic player has looked around.
        if (phase != Phase.Scenes) s_phases[(int)phase] += now - s_last;
        s_last = now;
        if (phase != Phase.Present) return;
        NoteFrame();
        Array.Clear(s_phases);
    }

    public static void Write(string file) =>
        File.WriteAllText(file, JsonSerializer.Serialize(new JourneyNotes([.. s_menus], s_battle, [.. s_frames])));

    static void NoteFrame()
    {
        var place = FindPlace();
        if (place == Menu)
        {
            if (s_place != Menu) s_menus.Add(0);
            s_menus[^1] = Memory();
        }
        if (!KZBattleStatus.isInBattle) s_isBattleOver = s_battle > 0;
        else if (!s_isBattleOver && Game.Draws) s_battle = Math.Max(s_battle, Memory());

        // A frame in which the place changes belongs to a load.
        if (place != "" && place != Menu && place == s_place) Keep(new(s_phases.Sum(), place, Longest().ToString(), Time.Frame));
        s_place = place;
        Game.Draws = place is "" or Menu || Time.Frame % FramesPerPicture == 0;
    }

    /// <summary>The menu or the floor of the road; empty during a load, and while the picture is dark.</summary>
    static string FindPlace()
    {
        if (SceneManager.ActiveScene.Name == Menu) return Menu;
        var hero = KZEntityMgr.getInstance.GetHero();
        var isOnRoad = GameStateMgr.instance && GameStateMgr.instance.TickedState is { StateId: GameStateId.Level or GameStateId.Battle };
        return hero && isOnRoad && DirectorGUI.fadeColor.a < 1 ? $"floor {hero.curFloor}" : "";
    }

    static void Keep(LongFrame frame)
    {
        var place = s_frames.FindIndex(kept => kept.Milliseconds < frame.Milliseconds);
        s_frames.Insert(place < 0 ? s_frames.Count : place, frame);
        if (s_frames.Count > MostFrames) s_frames.RemoveAt(MostFrames);
    }

    static Phase Longest() => (Phase)Array.IndexOf(s_phases, s_phases.Max());

    static double Memory() => Environment.WorkingSet / (double)(1 << 20);

    static double ThreadTime()
    {
        var time = stackalloc long[2];
        clock_gettime(ThreadClock, time);
        return time[0] * 1e3 + time[1] / 1e6;
    }

    [DllImport("libc.so.6")] static extern int clock_gettime(int clock, long* time);
}
