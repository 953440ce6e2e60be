using System.Runtime.CompilerServices;
using Engine;

namespace Services;

sealed partial class RegionalSdk
{
    public void ResReqEvent(string? state, string? url, string? errorCode, string? errorMessage) =>
        Report(state, url, errorCode, errorMessage);

    public void UpdateAssetEvent(string? state, string? url, string? errorCode, string? errorMessage) =>
        Report(state, url, errorCode, errorMessage);

    public void GetServerListEvent(string? state, string? url, string? errorCode, string? errorMessage) =>
        Report(state, url, errorCode, errorMessage);

    public void ResDecEvent(string? state)
    {
        Record([state]);
        Link.Report(new(nameof(ResDecEvent), state));
    }

    public void InitActivitySDK(string? appId, string? appKey, bool flag, string[]? texts, int width, int height, int x, int y) =>
        Record([appId, appKey, flag, texts, width, height, x, y]);

    public void Pay_TW(string? productId, string? orderId, int serverId, string? roleId, string? goodsType, string? extra) =>
        Record([productId, orderId, serverId, roleId, goodsType, extra]);

    public void StartBindAccount() => Record([]);

    public void EnterCustomService() => Record([]);

    public void EnterUserCenter() => Record([]);

    public void ShowWebViewWithUrl(string? url, bool showNavigation) => Record([url, showNavigation]);

    public void ShowLogEnable() => Record([]);

    public void RestartGame() => Record([]);

    public void LogEvent(string? name, JavaMap values) => Record([name, values]);

    public void LogEventAD(string? name, JavaMap values) => Record([name, values]);

    public void SubmitLoginInfo(bool succeeded, string? ip, string? port, string? errorCode, string? errorMessage) =>
        Record([succeeded, ip, port, errorCode, errorMessage]);

    public void DirectSubmitUserInfo(string? type,
        string? roleId, string? roleName, string? level, int zoneId, string? zoneName,
        string? balance, string? party, string? vip, string? created) =>
        Record([type, roleId, roleName, level, zoneId, zoneName, balance, party, vip, created]);

    public void PrepareSubmitUserInfo(
        string? roleId, string? roleName, string? level, int zoneId, string? zoneName,
        string? balance, string? party, string? vip, string? created) =>
        Record([roleId, roleName, level, zoneId, zoneName, balance, party, vip, created]);

    public void PrepareSubmitUserInfoExtend(int kind, string? key, string? value) => Record([kind, key, value]);

    public void ConfirmSubmitUserInfo(string? type) => Record([type]);

    void Report(string? state, string? url, string? errorCode, string? errorMessage, [CallerMemberName] string type = "")
    {
        Record([state, url, errorCode, errorMessage], type);
        Link.Report(new(type, state, url, errorCode, errorMessage));
    }
}
