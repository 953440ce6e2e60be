using System.Collections.Concurrent;
using Engine;

namespace Services;

/// <summary>
/// Plays the Java class of the makers' own operator SDK. Everything succeeds, except that login and payment end as the operator service
/// says.
/// </summary>
sealed partial class HubSdk(OperatorLink link, ConcurrentQueue<SdkCall> calls) : SdkStandIn(link, calls)
{
    public const string ClassName = "com.kelm.vesperlib.VesperHubSDK";

    /// <summary>The object of the game that gets messages.</summary>
    const string Receiver = "HubSDK";

    volatile JavaProxy? _callback, _live, _push;

    internal int ChannelId { get; set; } = 9;
    internal int SubChannelId { get; set; } = 100;
    internal string ChannelName { get; set; } = "Official";

    public void SetCallback(JavaProxy? callback)
    {
        Record([callback]);
        _callback = callback;
    }

    public void SetLiveSDKCB(JavaProxy? callback)
    {
        Record([callback]);
        _live = callback;
    }

    public void SetPushSDKCB(JavaProxy? callback)
    {
        Record([callback]);
        _push = callback;
    }

    public void ReadySDK(Activity? activity)
    {
        Record([activity]);
        Tell("onInitSucceed");
    }

    public void OpenPush()
    {
        Record([]);
        Answer(_push, "OnOpenSuccess");
    }

    public void Login()
    {
        Record([]);
        Forward("login", new LoginRequest(SystemInfo.DeviceId), answer =>
        {
            if (answer.Outcome == Outcome.Ok) Tell("onLoginSucceed", answer.UserId, answer.Token);
            else if (answer.Outcome == Outcome.Cancelled) Tell("onLoginCancelled");
            else Tell("onLoginFailed", answer.Message);
        });
    }

    public void Logout()
    {
        Record([]);
        Tell("onLogoutSucceed");
    }

    /// <summary>The game itself only reacts to the message of <see cref="Send"/>, which has the number of the order.</summary>
    public void Pay(string? appName, string? orderNum, int price, int serverId, int exchangeRate, string? productId, int productCount,
        string? productName, string? productDesc, string? ext, string? balance, string? vip, string? lv, string? partyName,
        string? roleName, string? roleId, string? serverName, string? company, string? currencyName)
    {
        Record([appName, orderNum, price, serverId, exchangeRate, productId, productCount,
            productName, productDesc, ext, balance, vip, lv, partyName,
            roleName, roleId, serverName, company, currencyName]);
        Forward("pay", new { orderNum, price, serverId, productId, productCount, roleId, ext }, answer =>
        {
            if (answer.Outcome == Outcome.Ok) Tell("onPaySucceed", orderNum);
            else if (answer.Outcome == Outcome.Cancelled) Tell("onPayCancelled", orderNum);
            else Tell(answer.Outcome == Outcome.Unknown ? "onPayUnkown" : "onPayFailed", orderNum, answer.Message);
            Send(answer.Outcome == Outcome.Ok ? "DidPaySucceed" : "DidPayFailed", orderNum);
        });
    }

    public void ShareImgToWXM(string? imagePath, string? title, string? description) => Share(0, [imagePath, title, description]);

    public void ShareImgToWX(string? imagePath, string? title, string? description) => Share(1, [imagePath, title, description]);

    public void ShareImgToQQ(string? imagePath, string? title, string? description, string? url) =>
        Share(2, [imagePath, title, description, url]);

    public void ShareImgToQZone(string? imagePath, string? title, string? description, string? url) =>
        Share(3, [imagePath, title, description, url]);

    public void ShareImgToWB(string? imagePath, string? title, string? description) => Share(4, [imagePath, title, description]);
}
