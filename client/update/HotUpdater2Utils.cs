using System;
using Engine;

namespace KZ;

/// <summary>Where the hot update finds its two documents, and how it reports to the operator.</summary>
public static class HotUpdater2Utils
{
    public enum EnvType { _TEMP, _TEST, _PRODUCTION }

    /// <summary>The environment whose content is downloaded.</summary>
    public static EnvType resourceEnvType = EnvType._PRODUCTION;

    static HotUpdater2Utils() => Game.Ended += static () => resourceEnvType = EnvType._PRODUCTION;

    public static string GetVersionInfoURL(int index) =>
        $"{HUServerAddress.GetAddressPrefix(index)}{KZBuildVersion.InternalCode}.txt".ToLowerInvariant();

    public static string GetResourceInfoURL(int index) =>
        $"{HUServerAddress.GetAddressPrefix(index)}{KZBuildVersion.InternalCode}_{KZBuildVersion.defaultInternalVersion}.txt"
            .ToLowerInvariant();

    /// <summary>Reports an event to the operator's SDK. A missing or throwing SDK doesn't stop the update.</summary>
    internal static void Report(string type, string state, string url = "", string errorCode = "", string errorMsg = "")
    {
        try
        {
            var sdk = TWSDKAgent.GetInstance();
            if (sdk) sdk.LogUrlEvent(type, state, url, errorCode, errorMsg);
        }
        catch (Exception e) { Log.Exception(e, type); }
    }
}
