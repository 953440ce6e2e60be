namespace KZ;

/// <summary>The dictionary's texts for the client's own code.</summary>
public static class LocalizationHelper
{
    /// <summary>Returns the key itself when it has no text, and "" while the tables aren't loaded.</summary>
    public static string GetLocalDict(string key) => StaticDataManager.Instance ? SDDict.GetElement(key)?.CHS ?? key : "";
}
