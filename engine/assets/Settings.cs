namespace Engine;

/// <summary>What the content's settings files say.</summary>
public static class Settings
{
    public static string Get(string key, string otherwise = "") =>
        PlayerBundle.Current && PlayerBundle.Current.File.Settings.TryGetValue(key, out var value) ? value : otherwise;
}
