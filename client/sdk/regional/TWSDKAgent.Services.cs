using System.Collections;
using Engine;
using Engine.Events;
using KZ;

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

    /// <summary>Saves the screen at <see cref="Utils.GetShareImagePath"/>. The callback runs only when the file has been written.</summary>
    public IEnumerator CaptureScreen(string? imageName, EventAction<int>? callBack, int shareChannelType)
    {
        yield return Wait.FrameEnd;
        yield return Wait.FrameEnd;
        if (string.IsNullOrEmpty(imageName) || Utils.GetShareImagePath(imageName) is not { Length: > 0 } path) yield break;
        WholeFile.Write(path, ScreenAsPng());
        yield return new Seconds(0.5f);
        callBack?.Invoke(shareChannelType);
    }

    static byte[] ScreenAsPng()
    {
        var picture = new Texture2D(Screen.Width, Screen.Height, TextureFormat.RGB24, mipMaps: false);
        try
        {
            picture.ReadPixels(new(0, 0, picture.Width, picture.Height), 0, 0);
            return picture.EncodePng();
        }
        finally { SceneObject.Destroy(picture); }
    }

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
