using Engine;

namespace KZ;

/// <summary>Tells native plug-ins, such as one for crash reports, who is signed in. This platform has none to initialise.</summary>
public static class PluginsIntance
{
    internal static bool s_IsInit;

    static PluginsIntance() => Game.Ended += static () =>
    {
        s_IsInit = false;
        sLastUserID = "";
    };

    internal static string? sLastUserID { get; private set; } = "";

    /// <summary>Has no effect on this platform.</summary>
    public static void InitPlugins(string? channel) { }

    public static void MarkLogin(string? userId, string? userNickName)
    {
        if (s_IsInit) sLastUserID = userId;
    }
}
