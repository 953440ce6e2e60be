using System;
using System.Collections;
using Engine;

namespace KZ;

/// <summary>The application's clocks, as of this frame. They stay at 0 until the launcher has called <see cref="InitHelper"/>.</summary>
public static class AppHelper
{
    static State s_state = new();

    static AppHelper() => Game.Ended += static () => s_state = new();

    public static float time { get => s_state.Time; set => s_state.Time = value; }
    public static float realTime { get => s_state.RealTime; set => s_state.RealTime = value; }
    public static float deltaTime { get => s_state.DeltaTime; set => s_state.DeltaTime = value; }

    /// <summary>The target frame rate.</summary>
    public static int framePerSecond { get => s_state.FrameRate; set => s_state.FrameRate = value; }

    /// <summary>Seconds in the game's world for each second of <see cref="time"/>.</summary>
    public static float gameWorldTimeRate { get => s_state.WorldTimeRate; set => s_state.WorldTimeRate = value; }

    /// <summary>The hour at which the world's clock began.</summary>
    public static int gameWorldZeroBaseOffset { get => s_state.WorldFirstHour; set => s_state.WorldFirstHour = value; }

    public static int gameWorldZeroBasedTime { get => s_state.WorldTime; set => s_state.WorldTime = value; }
    public static int gameWorldZeroBasedDay { get => s_state.WorldDay; set => s_state.WorldDay = value; }
    public static int gameWorldZeroBasedHour { get => s_state.WorldHour; set => s_state.WorldHour = value; }
    public static bool isDebugBuild { get => s_state.IsDebugBuild; set => s_state.IsDebugBuild = value; }

    public static int gameWorldHour
    {
        get
        {
            var hour = gameWorldZeroBasedHour + gameWorldZeroBaseOffset;
            return hour > 23 ? hour - 24 : hour;
        }
    }

    static AppHelperProxy Helper =>
        s_state.s_pHelper ? s_state.s_pHelper : throw new InvalidOperationException("AppHelper.InitHelper has not been called");

    public static void InitHelper(SceneObject parent)
    {
        Time.Scale = 1;
        if (s_state.s_pHelper) return;
        s_state.s_pHelper = new SceneObject().Add<AppHelperProxy>();
        s_state.s_pHelper.Transform.SetParent(parent.Transform, true);
    }

    /// <summary>Calls the action at once for 1 frame or less, and in the next frame for any greater number.</summary>
    public static void SharedDelayCallback(int frames, Action action) => Helper.SharedDelayCallback(frames, action);

    public static Routine SharedRun(IEnumerator steps) => Helper.Run(steps);

    /// <summary>Loads nothing: the action is called with a null asset.</summary>
    public static void SharedAsyncLoad(string path, Type type, Action<EngineObject?, object?> action, object? parameter) =>
        Helper.SharedAsyncLoad(path, type, action, parameter);

    public static void ExportData() { }

    public static void ExportDataImpl() { }

    sealed class State
    {
        public float Time, RealTime, DeltaTime;
        public float WorldTimeRate = 60;
        public int FrameRate, WorldFirstHour, WorldTime, WorldDay, WorldHour;
        public bool IsDebugBuild;
        public AppHelperProxy? s_pHelper;
    }
}
