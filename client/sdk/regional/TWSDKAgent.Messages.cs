/*
 * Logs each message and passes its result on: a login to the agent's own callback, a payment or a
 * share to TWSDKCallback. These handlers post their work to the main thread, while the logout and
 * the plain log line run on the thread that brings the message.
 */
using Engine;
using KZ;

// Answers that come as messages to the object "TWSDK", each with one text, from any thread.
public sealed partial class TWSDKAgent
{
    /// <param name="msg">User id, line feed, token.</param>
    [Message]
    public void DidLoginSucceed(string? msg) => MainThreadManager.Run(() =>
    {
        // A text without a line feed gives one part and doesn't match, so the earlier id and token
        // stay. "7\nabc\nx" gives user 7 and token abc.
        if (msg?.Split('\n') is [var userId, var token, ..])
        {
            Log.Line($"DidLoginSucceed{userId}\n***");
            (mUserId, mToken) = (userId, token);
        }
        else Log.Line($"DidLoginSucceed{msg}");
        loginCallBack?.Invoke(true, mUserId, mToken);
    });

    [Message]
    public void DidLoginFailed(string? msg) => MainThreadManager.Run(() =>
    {
        Log.Line($"DidLoginFailed{msg}");
        loginCallBack?.Invoke(false, null, msg);
    });

    [Message]
    public void DidLogoutSucceed(string? msg)
    {
        Log.Line($"DidLogoutSucceed{msg}");
        // FrameStep clears this flag and calls the script, so two logout messages before the next
        // frame lead to one call.
        bLogout = true;
    }

    [Message]
    public void DidPaySucceed(string? msg) => MainThreadManager.Run(() =>
    {
        Log.Line($"DidPaySucceed{msg}");
        TWSDKCallback.onPaySuccess_TW?.Invoke(msg);
    });

    [Message]
    public void DidWebviewClose(string? msg) => MainThreadManager.Run(() => Log.Line($"DidWebviewClose{msg}"));

    [Message]
    public void DidWebViewCallback(string? msg) => MainThreadManager.Run(() => Log.Line($"DidWebViewCallback{msg}"));

    [Message]
    public void DidShareSuccess(string? msg) => MainThreadManager.Run(() =>
    {
        Log.Line($"DidShareSuccess{msg}");
        if (TWSDKCallback.ShareCallback is not { } callback) return;
        var platform = TWSDKCallback.SharePlatform(msg);
        // The text "2" reaches the callback as 6, and a text that is no number as 0.
        if (platform == 2) platform = 6;
        Log.Line($"HubShareSDK: onShareSuccess, msg={msg},platform={platform}");
        callback(true, platform);
    });

    [Message]
    public void DidShareOtherFailed(string? msg) => MainThreadManager.Run(() =>
    {
        Log.Line($"DidShareOtherFailed{msg}");
        TWSDKCallback.ShareCallback?.Invoke(false, 0);
    });

    [Message]
    public void LogFromIOS(string? msg) => Log.Line($"LogFromIOS{msg}");
}
