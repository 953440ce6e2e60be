using System.Collections;
using System.Runtime.CompilerServices;
using Engine;
using Engine.Events;

// Sharing, push, live streams, web pages and the device.
public sealed partial class HubSDKAgent
{
    public static void RestartGame()
    {
        var agent = GetInstance();
        if (agent != null) agent._RestartGameImpl();
    }

    public void _RestartGameImpl() => Call("RestartGame");

    /// <summary>The outcome is delivered to <see cref="HubSDKCallback.OnInvokeCommonCB"/>.</summary>
    public void InvokeCommonFunction(string? function) => Call("InvokeCommonFunction", function);

    public void ScanZoltCode()
    {
        InvokeCommonFunction("official_startScanCode");
        Log.Line("----------ScanZoltCode in Android---------");
    }

    // The outcome of sharing is delivered to HubSDKCallback.ShareCallback. Only two of the targets take an address.
    public void ShareImgToWXM(string? mImagePath, string? mTitle, string? mDescription, string? mUrl) =>
        Share(mImagePath, [mImagePath, mTitle, mDescription]);

    public void ShareImgToWX(string? mImagePath, string? mTitle, string? mDescription, string? mUrl) =>
        Share(mImagePath, [mImagePath, mTitle, mDescription]);

    public void ShareImgToQQ(string? mImagePath, string? mTitle, string? mDescription, string? mUrl) =>
        Share(mImagePath, [mImagePath, mTitle, mDescription, mUrl]);

    public void ShareImgToQZone(string? mImagePath, string? mTitle, string? mDescription, string? mUrl) =>
        Share(mImagePath, [mImagePath, mTitle, mDescription, mUrl]);

    public void ShareImgToWB(string? mImagePath, string? mTitle, string? mDescription, string? mUrl) =>
        Share(mImagePath, [mImagePath, mTitle, mDescription]);

    public void CaptureScreenshot(string? imageName, EventAction<int>? callBack, int shareChannelType) =>
        Run(CaptureScreen(imageName, callBack, shareChannelType));

    /// <inheritdoc cref="AndroidBridge.CaptureScreen"/>
    public IEnumerator CaptureScreen(string? imageName, EventAction<int>? callBack, int shareChannelType) =>
        AndroidBridge.CaptureScreen(imageName, callBack, shareChannelType);

    /// <summary>The outcome is delivered to <see cref="HubSDKCallback.PushOpenCallback"/>.</summary>
    public void OpenPush()
    {
        Log.Line("CN SDK OpenPush");
        Log.Line("@ android SDK OpenPush!");
        Call("OpenPush");
    }

    public void SubmitPushGameInfo(string? gameUserId, string? gameRoleId, int gameServerId)
    {
        Log.Line("CN SDK SubmitPushGameInfo");
        Log.Line("@ android SDK SubmitPushGameInfo!");
        Call("SubmitPushGameInfo", gameUserId, gameRoleId, gameServerId);
    }

    // The outcomes of live streams are delivered to the Live… callbacks of HubSDKCallback.
    public void LiveStart() => Call("LiveStart");

    public void LiveStop() => Call("LiveStop");

    public void LiveGetRoomList() => Call("LiveGetRoomList");

    public void LiveStartByRoomID(string? roomId) => Call("LiveStartByRoomID", roomId);

    public void LiveSendChat(string? content) => Call("LiveSendChat", content);

    public void LiveSendGift(string? content) => Call("LiveSendGift", content);

    public void LiveGetArtistSchedule() => Call("LiveGetArtistSchedule");

    /// <summary>What the page wants of the game is delivered to <see cref="HubSDKCallback.onHandleWebAction"/>.</summary>
    public void ShowWebViewWithUrl(string? url)
    {
        Call("ShowWebViewWithUrl", url);
        Log.Line($"----------OpenURL in Android--------- {Shown(url)}");
    }

    public void PopWebViewWithUrl(string? url) { }

    public void CloseWebView()
    {
        Call("CloseWebView");
        Log.Line("----------CloseWebView in Android--------- ");
    }

    /// <summary>Answers a page that wanted something.</summary>
    public void CallbackWebResult(string? json)
    {
        Call("CallbackWebResult", json);
        Log.Line($"----------CallbackWebResult in Android--------- :{json}");
    }

    public void InvokeToWebJs(string? type, string? json)
    {
        Call("InvokeToWebJs", type, json);
        Log.Line($"----------InvokeToWebJs in Android--------- :{type}--{json}");
    }

    public void SetActivitySDKUserInfo(
        string? roleID, string? roleName, string? roleLV, string? roleVIP, string? serverID, string? serverName)
    {
        Call("SetActivitySDKUserInfo", roleID, roleName, roleLV, roleVIP, serverID, serverName);
        Log.Line("----------SetActivitySDKUserInfo in Android--------- ");
    }

    public void CopyToClipboard(string? text)
    {
        if (string.IsNullOrEmpty(text)) Log.Error("=== HubSDKAgent:CopyToClipboard error, text is null!");
        else Call("CopyToClipBoard", "l", text);
    }

    public string? PasteFromClipboard() => Ask<string>("PasteFromClipBoard");

    public string? GetIP() => mDeviceIP = Ask<string>("GetDeviceIP");

    public void InvokeOPPOGameCenter() => Call("InvokeOPPOGameCenter");

    public bool IsTaptapInstalled() => Ask<bool>("IsTaptapInstalled");

    public string? GetLanguageStr() => Logged(Ask<string>("GetLanguageString"));

    public string? GetLanguage2Str() => Logged(Ask<string>("GetLanguageString2"));

    public int GetCurrentRendererThread() => Ask<int>("GetCurrentRendererThread");

    public void InitPerformanceSDK() => Call("InitPerformanceSDK");

    /// <summary>The answer is delivered to <see cref="HubSDKCallback.OnGetPerformanceSDKInfo"/>.</summary>
    public void GetPerformanceSDKInfo() => Call("GetPerformanceSDKInfo");

    public void SendMsgToPerformanceSDK(string? json) => Call("SendMsgToPerformanceSDK", json);

    void Share(string? imagePath, object?[] arguments, [CallerMemberName] string method = "")
    {
        Call(method, arguments);
        Log.Line($"----------{method} in Android--------- {imagePath}");
    }

    static string? Logged(string? value, [CallerMemberName] string method = "")
    {
        Log.Line($"{method} {value}");
        return value;
    }
}
