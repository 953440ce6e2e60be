using System;

namespace KZ;

/// <summary>Console lines without clock and level, for what runs before the launcher.</summary>
public static class WJConsole
{
    public static void Log(string key, string? logs, bool isError)
    {
        if (isError) Engine.Log.Error($"<color=#107775>{key}-{logs}</color>");
        else Engine.Log.Line($"<color=#107775>{key}-{logs}</color>");
    }

    public static void BaseLogErr(string? logs) => Log("[B-E]", logs, true);

    public static void BaseLogLine(string logs, params ReadOnlySpan<object?> args) => Log("[B-L]", Engine.Log.Format(logs, args), false);
}
