using System;
using Engine;

namespace KZ;

/// <summary>Where the hot update finds its two documents, and how it reports to the operator.</summary>
public static class HotUpdater2Utils
{
    public enum EnvType { _TEMP, _TEST, _PRODUCTION }

    /// <summary>Whose content is fetched.</summary>
    public static EnvType resourceEnvType = EnvType._PRODUCTION;

    static HotUpdater2Utils() => Game.Ended += static () => resourceEnvType = EnvType._PRODUCTION;

    public static string GetVersionInfoURL(int index) => $"{HUServerAddress.GetAddressPrefix(index)}{KZBuildVersion.InternalCode}.txt".ToLowerInvariant();

    public static string GetResourceInfoURL(int index) =>
        $"{HUServerAddress.GetAddressPrefix(index)}{KZBuildVersion.InternalCode}_{KZBuildVersion.defaultInternalVersion}.txt".ToLowerInvariant();

    /// <summary>The update needs the operator's SDK neither to be there nor to work.</summary>
    internal static void Report(string type, string state, string url = "", string errorCode = "", string errorMsg = "")
    {
        try
        {
            if (TWSDKAgent.GetInstance() is var sdk && sdk) sdk.LogUrlEvent(type, state, url, errorCode, errorMsg);
        }
        catch (Exception e) { Log.Exception(e, type); }
    }
}
