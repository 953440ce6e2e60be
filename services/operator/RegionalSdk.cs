using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using System.Text.Json;
using Engine;

namespace Services;

/// <summary>Plays the regional SDK's Java class.</summary>
sealed partial class RegionalSdk(OperatorLink link, ConcurrentQueue<SdkCall> calls) : SdkStandIn(link, calls)
{
    public const string ClassName = "com.kelm.vesperlib_tw.VesperTWSDK";

    volatile JavaProxy? _callback;

    /// <summary>Null while nobody is logged in.</summary>
    volatile string? _userId;

    public void SetCallback(JavaProxy? callback)
    {
        Record([callback]);
        _callback = callback;
    }

    public void InitSDK(int appId, string? appKey)
    {
        Record([appId, appKey]);
        Forward("init", new { appId, appKey }, answer =>
        {
            if (answer.Outcome == Outcome.Ok) Tell("onInitSucceed");
            else Tell("onInitFailed", answer.Message);
        });
    }

    public void Login()
    {
        Record([]);
        Forward("login", new LoginRequest(SystemInfo.DeviceId), answer =>
        {
            if (answer.Outcome == Outcome.Ok) Tell("onLoginSucceed", _userId = answer.UserId, answer.Token);
            else if (answer.Outcome == Outcome.Cancelled) Tell("onLoginCancelled");
            else Tell("onLoginFailed", answer.Message);
        });
    }

    public bool IsHasLogin() => Result(_userId is not null);

    public void Logout()
    {
        Record([]);
        _userId = null;
        JavaRuntime.Answer(() => Tell("onLogoutSucceed"));
    }

    public void LoginGame(string? roleId, string? roleName, int zoneId, string? zoneName, string? level, string? vip)
    {
        Record([roleId, roleName, zoneId, zoneName, level, vip]);
        JavaRuntime.Answer(() => Tell("onComplete"));
    }

    public void Pay_Google(string? orderId, string? productId, int serverId, string? roleId, string? resultUrl, string? extra)
    {
        Record([orderId, productId, serverId, roleId, resultUrl, extra]);
        Forward("pay", new { orderId, productId, serverId, roleId, resultUrl, extra }, answer =>
        {
            if (answer.Outcome == Outcome.Ok) Tell("onPaySucceed_Google", orderId);
            else if (answer.Outcome == Outcome.Cancelled) Tell("onPayCancelled_Google", orderId);
            else Tell(answer.Outcome == Outcome.Unknown ? "onPayUnkown_Google" : "onPayFailed_Google", orderId, answer.Message);
        });
    }

    /// <summary>Everything requested is on sale: the list is the ids.</summary>
    public void GetIapProductList(string? ids, JavaProxy receiver)
    {
        Record([ids, receiver]);
        JavaRuntime.Answer(() => receiver.Invoke("OnIapList", ids));
    }

    public void Share(int type, int messageType, string? imagePath, string? title, string? content, string? link)
    {
        Record([type, messageType, imagePath, title, content, link]);
        JavaRuntime.Answer(() => Tell("onShareSucceed", true, "1"));
    }

    public string GetUserInfo() => Result(JsonSerializer.Serialize(new { userId = _userId }));

    public string GetDeviceID() => Result(SystemInfo.DeviceId);

    public string GetCPU() => Result(RuntimeInformation.ProcessArchitecture.ToString());

    public int GetMediaID() => Result(1);

    void Tell(string method, params object?[] arguments) => _callback?.Invoke(method, arguments);
}
