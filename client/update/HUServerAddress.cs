namespace KZ;

/// <summary>The base addresses of the update service: 0 is the first choice, 1 its backup.</summary>
public static class HUServerAddress
{
    public static string GetAddressPrefix(int index) => GetUrlByIndex(Deployment.Current.UpdateService, index);

    /// <summary>The entry at that index among those separated by '|'. The index wraps around.</summary>
    public static string GetUrlByIndex(string text, int index)
    {
        string[] entries = text.Split('|');
        return entries[index % entries.Length];
    }
}
