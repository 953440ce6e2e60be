namespace KZ;

/// <summary>The dictionary's texts for the client's own code.</summary>
public static class LocalizationHelper
{
    /// <summary>A missing text shows as its key. Before there are tables all texts are empty.</summary>
    public static string GetLocalDict(string key) => StaticDataManager.Instance ? SDDict.GetElement(key)?.CHS ?? key : "";
}
