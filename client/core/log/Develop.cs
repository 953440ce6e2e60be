using System;

namespace Veltra;

/// <summary>Where the framework reports its faults. Its ordinary lines and plain warnings are dropped.</summary>
public static class Develop
{
    public static void Log(object? message) { }

    public static void LogWarning(object? message) { }

    public static void LogError(object? message) => Engine.Log.Error(message?.ToString());

    public static void LogErrorFormat(string format, params object?[] args) => Engine.Log.ErrorFormat(format, args);

    public static void LogWarningFormat(string format, params object?[] args) => Engine.Log.WarningFormat(format, args);

    public static void LogException(Exception exception) => Engine.Log.Exception(exception);
}
