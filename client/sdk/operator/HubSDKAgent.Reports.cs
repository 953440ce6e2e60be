using System.Collections.Generic;
using System.Linq;
using Engine;
using KZ;

public sealed partial class HubSDKAgent
{
    enum ResUpdateDotTypeEnum { Check = 1, Update, Decompress, GetServerList }

    enum ResUpdateDotStatusEnum { Begin = 1, Success, Error }

    public bool LogEvent(string? ty, IDictionary<string, string?>? values)
    {
        if (isOpenLog)
        {
            var shown = values?.Select(static pair => $" {pair.Key}  {(pair.Key == "url" ? Shown(pair.Value) : pair.Value)}");
            Log.Line($"<color=yellow>------LogEvent----{ty}   {string.Concat(shown ?? [])}</color>");
        }
        using var map = CreateJavaMapFromDictainary(values);
        Call("LogEvent", ty, map);
        return true;
    }

    public void LogNoParamEvent(string? key) => LogEvent(key, null);

    /// <param name="needTime">Also reports the seconds since <paramref name="beginTime"/>, which counts from 1970.</param>
    public void LogURLEvent(string? key, string? url, bool needTime, long beginTime)
    {
        var values = new Dictionary<string, string?> { ["url"] = url };
        if (needTime) values["time"] = $"{Utils.GetTimeStamp() - beginTime}";
        LogEvent(key, values);
    }

    /// <summary>
    /// Pairs keys and values up to the shorter array. A value that isn't a string is sent as null; such a key, or one that occurs
    /// twice, raises an argument error.
    /// </summary>
    public void LogEventWithParam(string? eventID, object?[]? keys, object?[]? values)
    {
        var pairs = new Dictionary<string, string?>();
        foreach (var (key, value) in AndroidBridge.Pair(keys, values)) pairs.Add(key!, value);
        LogEvent(eventID, pairs);
    }

    public void LogUserInfoEvent(string? key, string? uid, string? roleId, string? serverId, string? level, string? vip) =>
        LogEvent(key, new Dictionary<string, string?>
        {
            ["uid"] = uid,
            ["roleid"] = roleId,
            ["serverid"] = serverId,
            ["level"] = level,
            ["vip"] = vip,
        });

    public void SubmitUserInfo(string? typeStr, string? roleId, string? roleName, string? lv, int zoneID, string? zoneName,
        string? balance, string? party, string? vip, string? createTime, string? ip, string? port, string? errorCode, string? errorMsg,
        IDictionary<string, string?>? exten)
    {
        if (exten is not { Count: > 0 })
        {
            Call("DirectSubmitUserInfo", typeStr, roleId, roleName, lv, zoneID, zoneName,
                balance, party, vip, createTime, ip, port, errorCode, errorMsg);
            return;
        }
        Call("PrepareSubmitUserInfo", roleId, roleName, lv, zoneID, zoneName, balance, party, vip, createTime, ip, port);
        foreach (var (key, value) in exten) Call("PrepareSubmitUserInfoExtend", mChannelID, key, value);
        Call("ConfirmSubmitUserInfo", typeStr, errorCode, errorMsg);
    }

    /// <summary>Reports a step of the hot update, from any thread.</summary>
    /// <param name="type">1 check, 2 update, 3 decompress, 4 server list.</param>
    /// <param name="status">1 begin, 2 success, 3 error.</param>
    public void SubmitResUpdate(int type, int status, string? url, string? errorCode, string? errorMsg) => MainThreadManager.Run(() =>
    {
        Log.Line($"DotEvent, SubmitResUpdate: {(ResUpdateDotTypeEnum)type}, {(ResUpdateDotStatusEnum)status},{Shown(url)}");
        Call("SubmitResUpdate", type, status, url, errorCode, errorMsg);
    });

    /// <summary>An address for the log. It may carry the player's token, which must stay out of it.</summary>
    static string Shown(string? url) => string.IsNullOrEmpty(url) ? "" : Http.Shown(url);
}
