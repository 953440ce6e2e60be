using System;
using System.Collections;
using Engine;

namespace KZ;

/// <summary>The application's clocks, as of this frame. They stand at 0 until the launcher has called <see cref="InitHelper"/>.</summary>
public static class AppHelper
{
    const float DefaultTimeRate = 60;

    public static float time, realTime, deltaTime;

    /// <summary>The target frame rate.</summary>
    public static int framePerSecond;

    /// <summary>Seconds in the game's world for each second of <see cref="time"/>.</summary>
    public static float gameWorldTimeRate = DefaultTimeRate;

    /// <summary>The hour at which the world's clock began.</summary>
    public static int gameWorldZeroBaseOffset;

    public static int gameWorldZeroBasedTime, gameWorldZeroBasedDay, gameWorldZeroBasedHour;
    public static bool isDebugBuild;

    static AppHelperProxy? s_pHelper;

    static AppHelper() => Game.Ended += static () =>
    {
        time = realTime = deltaTime = 0;
        framePerSecond = gameWorldZeroBaseOffset = gameWorldZeroBasedTime = gameWorldZeroBasedDay = gameWorldZeroBasedHour = 0;
        gameWorldTimeRate = DefaultTimeRate;
        isDebugBuild = false;
    };

    public static int gameWorldHour => gameWorldZeroBasedHour + gameWorldZeroBaseOffset is var hour && hour > 23 ? hour - 24 : hour;

    static AppHelperProxy Helper => s_pHelper != null ? s_pHelper : throw new InvalidOperationException("AppHelper.InitHelper has not been called");

    public static void InitHelper(SceneObject parent)
    {
        Time.Scale = 1;
        if (s_pHelper != null) return;
        s_pHelper = new SceneObject().Add<AppHelperProxy>();
        s_pHelper.Transform.SetParent(parent.Transform, true);
    }

    /// <summary>Calls the action at once for 1 frame or less, and in the next frame for any greater number.</summary>
    public static void SharedDelayCallback(int frames, Action action) => Helper.SharedDelayCallback(frames, action);

    public static Routine SharedRun(IEnumerator steps) => Helper.Run(steps);

    /// <summary>Loads nothing: the action gets no asset.</summary>
    public static void SharedAsyncLoad(string path, Type type, Action<EngineObject?, object?> action, object? parameter) =>
        Helper.SharedAsyncLoad(path, type, action, parameter);

    public static void ExportData() { }

    public static void ExportDataImpl() { }
}
