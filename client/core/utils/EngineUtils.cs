/*
 * Holds the state of the class and its queries about the system, the clock and the phone. The
 * static constructor registers one handler that resets both static fields when the game ends. The
 * two phone queries call Java and turn any exception into a log line and a default text, so
 * callers need no try block.
 */
using System;
using System.Linq;
using Engine;

namespace KZ;

/// <summary>The scripts' helpers for scene objects. Passing null for a parameter that isn't nullable throws.</summary>
public static partial class EngineUtils
{
    public static bool isEditorMode;

    /// <summary>
    /// Runs before the first access to any static member, so the reset is registered before either
    /// field can be set.
    /// </summary>
    static EngineUtils() => Game.Ended += static () =>
    {
        isEditorMode = false;
        _uiCamera = null;
    };

    public static bool isSupportRenderTextureFormat => SystemInfo.Supports(RenderTextureFormat.ARGB4444);

    public static string GetServerName() => Utils.GetPrefString(ServerListInstance.SELECTED_NAME_KEY);

    public static long GetCurrentTimeMillisecond() => DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();

    /// <summary>
    /// Positive when t2 is the later time. An int holds 2,147,483,647 milliseconds, nearly 25 days.
    /// </summary>
    public static int GetIntervalTimeMillisecond(long t1, long t2) => (int)(t2 - t1);

    public static bool IsStringHaveNumber(string text) => text.Any(char.IsAsciiDigit);

    public static void Quit() => Application.Quit();

    /// <summary>A system property of the phone; "" when the Java call fails.</summary>
    public static string GetSystemProperty(string name)
    {
        try
        {
            // A null from Java becomes "" without a log line.
            using var properties = new JavaClass("android.os.SystemProperties");
            return properties.CallStatic<string>("get", name) ?? "";
        }
        catch (Exception e)
        {
            Log.Line($"GetSystemProperty, Exception: {e}");
            return "";
        }
    }

    /// <summary>"30002" for version 3.2; "0" when the Java call fails.</summary>
    public static string GetOpenGLEsVersion()
    {
        try
        {
            using var activity = JavaRuntime.GetActivity()!;
            using var application = activity.Call<JavaObject>("getApplication")!;
            using var manager = application.Call<JavaObject>("getSystemService", "activity")!;
            using var configuration = manager.Call<JavaObject>("getDeviceConfigurationInfo")!;
            // The major version sits in the upper 16 bits and the minor in the lower, so 3.2 is
            // 0x00030002, printed without leading zeros.
            return configuration.Get<int>("reqGlEsVersion").ToString("x");
        }
        catch (Exception e)
        {
            Log.Line($"GetOpenGLEsVersion, Exception: {e}");
            return "0";
        }
    }
}
