/// <summary>The engine's log for the scripts.</summary>
public static class ScriptLog
{
    /// <summary>
    /// Null is logged as the word that Lua prints for it, so a line still appears.
    /// </summary>
    public static void Log(string? text) => Engine.Log.Line(text ?? "nil");

    public static void LogWarning(string? text) => Engine.Log.Warning(text ?? "nil");

    public static void LogError(string? text) => Engine.Log.Error(text ?? "nil");
}
