using Engine;

namespace KZ;

/// <summary>Which build this is.</summary>
public static class KZBuildVersion
{
    /// <summary>Seconds since 1970, UTC.</summary>
    public const int binBuildTime = 1626840441;

    public const int buildNo = 69;
    public const string branchName = "b210628tw";
    public const string defaultInternalChannel = "TWGP", defaultInternalVersion = "V01", defaultInternalVersionNum = "1.14";

    /// <summary>Channel, branch and platform: the update service names its documents after it.</summary>
    [Awaits("HubSDKAgent",
        "begin with its channel and sub-channel once it has them, log them, make \"__\" one \"_\", and keep the code from then on")]
    [Awaits("KZCheat", "put \"WHITE_\" in front when HasWhiteEnv")]
    public static string InternalCode
    {
        get
        {
            const string Code = $"{defaultInternalChannel}_{branchName}_ANDROID";
            Log.Line($"android ---- InternalCode  inst.mSubChannelName ----- {Code}");
            return Code;
        }
    }
}
