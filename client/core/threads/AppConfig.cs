/*
 * Holds constants that are compiled into their users, which need a rebuild after a change.
 */
namespace Veltra;

/// <summary>The framework's constants.</summary>
public static class AppConfig
{
    public const bool IsDebugMode = true;
    public const string AppName = "Veltra";
    public const string AssetDir = "";
    public const string UpdateAddress = "http://127.0.0.1:8080/";
}
