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

    static string s_channelName = "", s_internalCode = "";

    static KZBuildVersion() => Game.Ended += static () =>
    {
        s_channelName = "";
        s_internalCode = "";
    };

    /// <summary>
    /// Channel, branch and platform: the update service names its documents after it. It stays as it is once the operator SDK's agent has
    /// reported the channel.
    /// </summary>
    public static string InternalCode
    {
        get
        {
            if (s_channelName == "") SetInternalCode();
            return s_internalCode;
        }
    }

    static void SetInternalCode()
    {
        const string End = $"{branchName}_ANDROID";
        var code = $"{defaultInternalChannel}_{End}";
        var agent = HubSDKAgent.GetInstance();
        if (agent != null)
        {
            Log.Line($"InternalCode  inst.mSubChannelName ----- {agent.mSubChannelName}");
            s_channelName = agent.mChannelName ?? "";
            if (s_channelName != "" && !string.IsNullOrEmpty(agent.mSubChannelName))
            {
                code = $"{s_channelName}_{agent.mSubChannelName}_{End}";
                Log.Line($"InternalCode retStr  ----- {code}");
            }
            else if (s_channelName != "") code = $"{s_channelName}_{End}";
        }
        Log.Line($"android ---- InternalCode  inst.mSubChannelName ----- {code}");
        if (KZCheat.HasWhiteEnv()) code = KZCheat.CHEAT_FILE_CONTENT + code;
        s_internalCode = code.Replace("__", "_");
    }
}
