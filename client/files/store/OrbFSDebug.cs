using System;

namespace OrbFS;

/// <summary>The log lines of the packed file store.</summary>
public static class OrbFSDebug
{
    public static void Log(string line, params ReadOnlySpan<object?> args) => Engine.Log.Line(Text(line, args));

    public static void LogError(string line, params ReadOnlySpan<object?> args) => Engine.Log.Error("ERROR:>>>>" + Text(line, args));

    /// <summary>Checks nothing.</summary>
    public static void Assert(bool test, string message) { }

    static string Text(string line, ReadOnlySpan<object?> args) => args.IsEmpty ? line : Engine.Log.Format(line, args);
}
