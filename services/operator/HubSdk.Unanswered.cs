using Engine;

namespace Services;

sealed partial class HubSdk
{
    public void SetDebug(bool isOn) => Record([isOn]);

    public void InitActivitySDK(string? appId, string? appKey, bool flag, string[]? texts, int width, int height, int x, int y) =>
        Record([appId, appKey, flag, texts, width, height, x, y]);

    public void RestartGame() => Record([]);

    public void SetIsOpenFatigue(bool isOpen) => Record([isOpen]);

    public void OpenCompliance() => Record([]);

    public void LogEvent(string? name, JavaMap values) => Record([name, values]);

    public void DirectSubmitUserInfo(string? type,
        string? roleId, string? roleName, string? level, int zoneId, string? zoneName, string? balance, string? party, string? vip,
        string? created, string? ip, string? port, string? errorCode, string? errorMessage) =>
        Record([type, roleId, roleName, level, zoneId, zoneName, balance, party, vip, created, ip, port, errorCode, errorMessage]);

    public void PrepareSubmitUserInfo(
        string? roleId, string? roleName, string? level, int zoneId, string? zoneName, string? balance, string? party, string? vip,
        string? created, string? ip, string? port) =>
        Record([roleId, roleName, level, zoneId, zoneName, balance, party, vip, created, ip, port]);

    public void PrepareSubmitUserInfoExtend(int channelId, string? key, string? value) => Record([channelId, key, value]);

    public void ConfirmSubmitUserInfo(string? type, string? errorCode, string? errorMessage) => Record([type, errorCode, errorMessage]);

    public void SubmitResUpdate(int type, int status, string? url, string? errorCode, string? errorMessage) =>
        Record([type, status, url, errorCode, errorMessage]);

    public void SubmitPushGameInfo(string? userId, string? roleId, int serverId) => Record([userId, roleId, serverId]);

    public void ShowWebViewWithUrl(string? url) => Record([url]);

    public void CallbackWebResult(string? json) => Record([json]);

    public void SetActivitySDKUserInfo(
        string? roleId, string? roleName, string? level, string? vip, string? serverId, string? serverName) =>
        Record([roleId, roleName, level, vip, serverId, serverName]);

    public void LiveSendGift(string? content) => Record([content]);

    public void InvokeOPPOGameCenter() => Record([]);

    public void InitPerformanceSDK() => Record([]);

    public void SendMsgToPerformanceSDK(string? json) => Record([json]);
}
