using System.Collections.Generic;

public sealed partial class TWSDKAgent
{
    /// <summary>Reports a step of the hot update. Types other than these four are ignored.</summary>
    public void LogUrlEvent(string? type, string? state, string? url = "", string? errorCode = "", string? errorMsg = "")
    {
        if (type is "ResReqEvent" or "UpdateAssetEvent" or "GetServerListEvent") Call(type, state, url, errorCode, errorMsg);
        else if (type is "ResDecEvent") Call(type, state);
    }

    /// <summary>Has no effect: <see cref="LogUrlEvent"/> ignores a type that is a number.</summary>
    public void SubmitResUpdate(int type, int status, string? url, string? errorCode, string? errorMsg) =>
        LogUrlEvent(type.ToString(), status.ToString(), url, errorCode, errorMsg);

    public void LogEvent(string? ty, IDictionary<string, string?>? values)
    {
        Send("LogEvent");
        Send("LogEventAD");

        void Send(string method)
        {
            using var map = CreateJavaMapFromDictainary(values);
            Call(method, ty, map);
        }
    }

    public void LogNoParamEvent(string? key) => LogEvent(key, null);

    /// <summary>
    /// Pairs keys and values up to the shorter array. A value that isn't a string is sent as null; a pair with such a key is left out.
    /// </summary>
    public void LogEventWithParam(string? eventID, object?[]? keys, object?[]? values)
    {
        var pairs = new Dictionary<string, string?>();
        foreach (var (key, value) in AndroidBridge.Pair(keys, values))
            if (key is not null) pairs[key] = value;
        LogEvent(eventID, pairs);
    }

    public void SubmitLoginInfo(bool isSuc, string? ipAndPort, string? errCode, string? errMsg, string? roleId, string? roleName,
        string? lv, int zoneID, string? zoneName, string? balance, string? party, string? vip, string? createTime)
    {
        var (ip, port) = ipAndPort?.Split(':') is [var host, var number, ..] ? (host, number) : ("", "");
        Call("PrepareSubmitUserInfo", roleId, roleName, lv, zoneID, zoneName, balance, party, vip, createTime);
        Call("SubmitLoginInfo", isSuc, ip, port, errCode, errMsg);
    }

    public void SubmitUserInfo(string? typeStr, string? roleId, string? roleName, string? lv, int zoneID, string? zoneName,
        string? balance, string? party, string? vip, string? createTime, IDictionary<string, string?>? exten, string? uid)
    {
        if (exten is not { Count: > 0 })
        {
            Call("DirectSubmitUserInfo", typeStr, roleId, roleName, lv, zoneID, zoneName, balance, party, vip, createTime);
            return;
        }
        Call("PrepareSubmitUserInfo", roleId, roleName, lv, zoneID, zoneName, balance, party, vip, createTime);
        foreach (var (key, value) in exten) Call("PrepareSubmitUserInfoExtend", 0, key, value);
        Call("ConfirmSubmitUserInfo", typeStr);
    }
}
