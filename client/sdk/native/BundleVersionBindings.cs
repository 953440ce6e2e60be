/// <summary>The bundle version for the login screen. On this platform no native plug-in knows another one.</summary>
public static class BundleVersionBindings
{
    public static string BundleVersion => "v.1.0.0.0";

    public static bool IsProduction => false;

    /// <summary>Has no effect: the version is known from the start.</summary>
    public static void GetVersionInfo() { }
}
