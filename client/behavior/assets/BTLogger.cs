namespace GNBehaviorTree;

/// <summary>The log of behaviour trees. It is switched off: without a logger all texts are dropped.</summary>
public static class BTLogger
{
    const int Error = 0, Warning = 1, Info = 2;

    public static BTLoggerFacede? logger;

    static BTLogger() => Engine.Game.Ended += static () => logger = null;

    public static void Log(int level, string text) => logger?.Log(level, text);

    public static void LogInfo(string text) => Log(Info, text);

    public static void LogWarn(string text) => Log(Warning, text);

    public static void LogErr(string text) => Log(Error, text);

    public static void InitDefaultLogger() => logger = new DefaultLogger();
}
