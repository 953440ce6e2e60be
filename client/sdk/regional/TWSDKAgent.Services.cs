using System.Collections;
using Engine;
using Engine.Events;

public sealed partial class TWSDKAgent
{
    public void ShowBindView() => Call("StartBindAccount");

    public void ShowCustomServiceView() => Call("EnterCustomService");

    public void EnterUserCenter(bool isOpenCustomServiceTab)
    {
        if (IsHasLogin) Call("EnterUserCenter");
    }

    public void ShowWebViewWithUrl(string? url, bool showNav)
    {
        Call("ShowWebViewWithUrl", url, showNav);
        // The address may carry the player's token, which must stay out of the log.
        Log.Line($"----------OpenURL in Android--------- {Http.Shown(url ?? "")}");
    }

    public string? GetUserInfo() => Ask<string>("GetUserInfo");

    public string? GetUDID() => Ask<string>("GetDeviceID");

    public int GetMediaID() => Ask<int>("GetMediaID");

    public string GetCPU() => Ask<string>("GetCPU") ?? "";

    /// <summary>Has the SDK show its log. There is no way to switch it off again.</summary>
    public void LogSwitch(bool isOpen)
    {
        if (isOpen) Call("ShowLogEnable");
    }

    public static void RestartGame()
    {
        if (mInstance != null) mInstance.Call("RestartGame");
    }

    /// <summary>The outcome is delivered to <see cref="TWSDKCallback.ShareCallback"/>.</summary>
    public void Share(int type, int msgType, string? imagePath, string? title, string? content, string? link) =>
        Call("Share", type, msgType, imagePath, title, content, link);

    public void CaptureScreenshot(string? imageName, EventAction<int>? callBack, int shareChannelType) =>
        Run(CaptureScreen(imageName, callBack, shareChannelType));

    /// <inheritdoc cref="AndroidBridge.CaptureScreen"/>
    public IEnumerator CaptureScreen(string? imageName, EventAction<int>? callBack, int shareChannelType) =>
        AndroidBridge.CaptureScreen(imageName, callBack, shareChannelType);

    // Scripts may call these on any operator's agent; this SDK has no such features.
    public void Login() { }

    public string? GetUserID() => null;

    public string? GetToken() => null;

    public void WMPoint(string? ty, string? jsonString) { }

    public void AdvertisingPoint(string? ty, string? jsonString) { }

    public void CloseFindGuest() { }

    public void ReturnToBuy() { }

    public static void RestartLuaVM() { }
}
