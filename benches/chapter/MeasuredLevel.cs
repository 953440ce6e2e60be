/*
 * Packs the sample game into a temporary folder, starts it and enters either the level with its
 * bells or another scene, then steps it frame by frame for the reports. Stepping, hero and screen
 * are static because they reach into the one running game, so only one instance may live at a
 * time. Dispose ends that game.
 */
using System;
using System.Diagnostics;
using System.IO;
using System.Linq;
using Engine;
using KZ;
using Packer;
using Veltra.Framework.Lua;

namespace Bench.chapter;

/// <summary>The lake road of the sample game, with a number of ferry bells in place of its own elements.</summary>
sealed class MeasuredLevel : IDisposable
{
    /// <summary>
    /// Frames run before anything is measured: ten seconds of game time.
    /// </summary>
    const int Settling = 300;

    readonly bool _isDrawn;
    readonly string _folder = Directory.CreateTempSubdirectory("bench-").FullName;

    /// <param name="scene">Null for the level; another scene to compare it with.</param>
    public MeasuredLevel(int elements = 0, string? scene = null, Display display = Display.None)
    {
        _isDrawn = display != Display.None;
        Modules.Add(typeof(Logger).Assembly);
        var package = Path.Combine(_folder, "sample.pkg");
        Pack.Run(new PackOptions(SampleFolder.Path, package));
        LuaLoader.Root = _folder;
        Log.Filter = LogKind.Error;
        Game.Start(new() { DataFolder = _folder, Package = package, Scene = scene ?? "", Display = display });
        if (scene is null) EnterLevel(elements);
        Step(Settling);
    }

    public static KZCharacterHero Hero => KZEntityMgr.getInstance.GetHero()!;

    /// <summary>The screen over the level.</summary>
    public static UILevelControl Screen => SceneObject.FindFirst<UILevelControl>()!;

    public static void Step(int frames = 1)
    {
        for (var i = 0; i < frames; i++) Game.Step(1 / 30f);
    }

    /// <summary>The median frame in milliseconds.</summary>
    public double TimeFrame(int frames)
    {
        var times = new double[frames];
        for (var i = 0; i < frames; i++)
        {
            var start = Stopwatch.GetTimestamp();
            Step();
            // Drawing commands may still be pending after the step; waiting for them puts their
            // cost into this frame's time.
            if (_isDrawn) Device.GL.Finish();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        return times.Order().ElementAt(frames / 2);
    }

    public void Dispose()
    {
        // The game comes first, as its data folder and package lie in the folder that is deleted
        // next.
        Game.End();
        Directory.Delete(_folder, true);
    }

    static void EnterLevel(int elements)
    {
        var launcher = new SceneObject("Launcher");
        // The launcher carries the managers, which must outlive the change to the level's scene.
        SceneObject.KeepAcrossScenes(launcher);
        launcher.Add<KZLuaLauncher>();
        launcher.Add<StaticDataManager>();
        // The rows are changed after the table manager is added and before the level is entered.
        // Both lookups need a row named LakeRoad.
        SDLevelEventIndex.GetElement("LakeRoad")!.EndEventID = 0;
        // It rains all the time.
        SDSceneLevel.GetElement("LakeRoad")!.WeatherIDs = "";
        launcher.Add<GameStateMgr>().SetNextStateWithLoading(GameStateId.Level);
        // Lets the loading state run before bells are put into the level.
        Step(20);
        for (var i = 0; i < elements; i++)
        {
            // Bells stand 1.5 apart from -20 on: 30 of them reach 23.5, 200 reach 278.5.
            KZElementPoint point = new(1, i, new(-20 + 1.5f * i, 0, 0));
            KZElementGenerator.getInstance.CreateElementAtPoint(new() { ID = 1, PrefabPath = "Elements/FerryBell.prefab" }, point);
        }
        DynamicWeather.instance!.ChangeRainState(true);
    }
}
