using System;
using Engine;

namespace KZ;

/// <summary>Logs for all subsystems, with a tag and the time. It never throws, and doesn't format a line that is filtered out.</summary>
public static partial class Logger
{
    const int DefaultLevel = 5;

    /// <summary>Ordinary lines are logged at a level above 1, details above 4.</summary>
    public static int LogLevel = DefaultLevel;

    static Logger() => Game.Ended += static () =>
    {
        LogLevel = DefaultLevel;
        CloseDeviceLog();
    };

    static bool Shown => Log.Passes(LogKind.Log);
    static bool Lines => LogLevel > 1 && Shown;
    static bool Details => LogLevel > 4 && Shown;

    public static void LogLine(string? logs)
    {
        if (Lines) Log.Line(ConsoleLine("[L]", logs));
    }

    public static void LogLine(string logs, params ReadOnlySpan<object?> args)
    {
        if (Lines) LogLine(Log.Format(logs, args));
    }

    public static void LogDetail(string? logs)
    {
        if (Details) Log.Line(ConsoleLine("[D]", logs));
    }

    public static void LogDetail(string logs, params ReadOnlySpan<object?> args)
    {
        if (Details) LogDetail(Log.Format(logs, args));
    }

    public static void LogErr(string? logs) => Log.Error(ConsoleLine("[E]", logs));

    public static void LogLineChannel(string channel, string logs, params ReadOnlySpan<object?> args)
    {
        if (Lines) Log.Line($"Channel:{channel}[L]{Log.Format(logs, args)}");
    }

    public static void LogDetailChannel(string channel, string logFmt, params ReadOnlySpan<object?> args)
    {
        if (Details) Log.Line($"Channel:{channel}[D]{Log.Format(logFmt, args)}");
    }

    public static void LogLineChannel(LoggerChannel channel, string logs, params ReadOnlySpan<object?> args) =>
        Log.Line($"Channel:{channel}{Log.Format(logs, args)}");

    public static void LogDetailChannel(LoggerChannel channel, string logFmt, params ReadOnlySpan<object?> args) =>
        LogLineChannel(channel, logFmt, args);

    public static void LogErrChannel(string channel, string logFmt, params ReadOnlySpan<object?> args)
    {
        if (LogLevel > 4) Log.Error($"[E]{channel}{Log.Format(logFmt, args)}");
    }

    public static void LogErrChannel(LoggerChannel channel, string logFmt, params ReadOnlySpan<object?> args) =>
        LogErrChannel(channel.ToString(), logFmt, args);

    public static void LogBreak(string logFmt, params ReadOnlySpan<object?> args)
    {
        LogErrChannel(LoggerChannel.Battle, logFmt, args);
        Log.Break();
    }

    static string ConsoleLine(string tag, string? logs) =>
        $"<color=#107775>{tag}-@{AppHelper.time:F1}-{AppHelper.framePerSecond}-{logs}</color>";
}
