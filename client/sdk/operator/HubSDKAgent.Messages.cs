using System;
using Engine;
using KZ;
using Live = HubSDKCB.LiveSDKCallback;

// The agent's own handlers, and answers that come as messages to the object "HubSDK", from any thread.
public sealed partial class HubSDKAgent
{
    /// <summary>The last error that came by message.</summary>
    int _nIosFatigueErrorCode;
    string _sIosFatigueErrorString = "";

    public enum LoginErrorType { FatigueError = -2, LoginError = -1 }

    public static void SDKLoginCallback(bool isTrue, string? userId, string? token)
    {
        var agent = GetInstance();
        if (agent != null) agent.mUserId = userId;
        s_state.UserId = userId;
        s_state.Token = token;
        MainThreadManager.Run(() => mLoginCallback?.Invoke(isTrue, userId, token));
        Log.Line($"SDKLoginCallback {isTrue}  {userId}");
    }

    public static void SDKInitCallack(bool val, string? msg) => mIsCallBackInitState = val;

    public static void SDKLogoutCallack(bool val, string? msg)
    {
        Log.Line($"SDKLogoutCallack {val}  {msg}");
        mCallBackLogoutState = val;
    }

    [Message]
    public void DidInitSucceed(string? msg) => MainThreadManager.Run(() => Log.Line($"DidInitSucceed_{msg}"));

    [Message]
    public void LogFromIOS(string? msg) => MainThreadManager.Run(() => Log.Line($"LogFromIOS:{msg}"));

    [Message]
    public void DidRefreshSDKStatus(string? msg) => MainThreadManager.Run(() => Log.Line($"DidRefreshSDKStatus{msg}"));

    [Message]
    public void DidAgreeUserTeam(string? msg) => MainThreadManager.Run(static () =>
    {
        Log.Line("DidAgreeUserTeam");
        HubSDKCallback.AgreeUserTeamCallback?.Invoke();
    });

    [Message]
    public void DidDisagreeUserTeam(string? msg) => MainThreadManager.Run(static () =>
    {
        Log.Line("DidDisagreeUserTeam");
        HubSDKCallback.DisagreeUserTeamCallback?.Invoke();
    });

    /// <param name="msg">User id, line feed, token; optionally another line feed and an error.</param>
    [Message]
    public void DidLoginSucceed(string? msg) => MainThreadManager.Run(() =>
    {
        var parts = (msg ?? "").Split('\n');
        Log.Line(parts.Length > 1 ? $"DidLoginSucceed{parts[0]}\n***" : $"DidLoginSucceed{msg}");
        if (HubSDKCallback.LoginCallback is not { } callback) return;
        if (parts.Length < 2)
        {
            Log.Error($"DidLoginSucceed Error{msg}");
            return;
        }
        if (parts.Length > 2)
        {
            _sIosFatigueErrorString = parts[2];
            Log.Line($"DidLoginSucceed ios msg {parts[2]}");
        }
        callback(true, parts[0], parts[1]);
    });

    /// <param name="msg">A code, line feed, a text. The callback gets it as it is.</param>
    [Message]
    public void DidLoginFailed(string? msg) => MainThreadManager.Run(() =>
    {
        Log.Line($"DidLoginFailed{msg}");
        KeepError(msg);
        HubSDKCallback.LoginCallback?.Invoke(false, msg, "");
    });

    /// <param name="msg">A code, line feed, a text. A message without a line feed repeats the code of the one before.</param>
    [Message]
    public void DidFatigueMsg(string? msg) => MainThreadManager.Run(() =>
    {
        Log.Line($"Fatigue- DidFatigueMsg {msg}");
        if (KeepError(msg) && _nIosFatigueErrorCode == (int)LoginErrorType.FatigueError) HubSDKCallback.FatigueForbideCB?.Invoke();
    });

    /// <param name="msg">A code.</param>
    [Message]
    public void DidFatigueSetMsg(string? msg) => MainThreadManager.Run(() =>
    {
        Log.Line($"Fatigue- DidFatigueSetMsg {msg}");
        if (ReadCode(msg) is { } code) HubSDKCallback.OnFatigueSetCB?.Invoke(code);
    });

    /// <param name="msg">A code, ':', a text.</param>
    [Message]
    public void DidBindCellphone(string? msg) => MainThreadManager.Run(() =>
    {
        if (msg?.Split(':') is not [var first, var text, ..])
        {
            Log.Error($"HubSDKAgent: '{msg}' should be a code, ':' and a text");
            return;
        }
        Log.Line($"Fatigue- OnBindCellphoneCB {first} {text}");
        if (ReadCode(first) is { } code) HubSDKCallback.OnBindCellphoneCB?.Invoke(code, text);
    });

    [Message]
    public void DidLogoutSucceed(string? msg) => MainThreadManager.Run(() =>
    {
        Log.Line($"DidLogoutSucceed{msg}");
        HubSDKCallback.LogoutCallback?.Invoke(true, msg);
    });

    [Message]
    public void DidPaySucceed(string? msg) => Paid(nameof(DidPaySucceed), true, msg);

    [Message]
    public void DidPayOrdered(string? msg) => Paid(nameof(DidPayOrdered), false, msg);

    [Message]
    public void DidPayFailed(string? msg) => Paid(nameof(DidPayFailed), false, msg);

    [Message]
    public void DidShareSuccess(string? msg) => Shared(nameof(DidShareSuccess), true, msg);

    [Message]
    public void DidShareOtherFailed(string? msg) => Shared(nameof(DidShareOtherFailed), false, msg, logged: msg);

    [Message]
    public void DidShareFailedNoApplication(string? msg) => Shared(nameof(DidShareFailedNoApplication), false, msg);

    [Message]
    public void DidWebViewCallback(string? json) => MainThreadManager.Run(() =>
    {
        Log.Line($"DidWebViewCallback={json}");
        HubSDKCallback.onHandleWebAction?.Invoke(json);
    });

    [Message]
    public void DidSuccess(string? message) => HubSDKCallback.Deliver(() => Live.Started(true, message));

    [Message]
    public void DidFail(string? message) => HubSDKCallback.Deliver(() => Live.Started(false, message));

    [Message]
    public void DidOnRoomList(string? json) => HubSDKCallback.Deliver(() => Live.RoomList(true, json));

    [Message]
    public void DidOnRoomListFail(string? val) => HubSDKCallback.Deliver(() => Live.RoomList(false, val));

    // A message has one argument, so only scripts can call the next two.
    public void DidOnChangeRoom(string? roomId, string? val) => HubSDKCallback.Deliver(() => Live.RoomChanged(true, roomId, val));

    public void DidOnChangeRoomFail(string? roomId, string? val) => HubSDKCallback.Deliver(() => Live.RoomChanged(false, roomId, val));

    [Message]
    public void DidOnChatResult(string? val) => HubSDKCallback.Deliver(() => Live.ChatSent(val));

    [Message]
    public void DidOnArtistList(string? val) => HubSDKCallback.Deliver(() => Live.ArtistList(true, val));

    [Message]
    public void DidOnArtistListFail(string? val) => HubSDKCallback.Deliver(() => Live.ArtistList(false, val));

    static void Paid(string message, bool ok, string? msg) => MainThreadManager.Run(() =>
    {
        Log.Line(message + msg);
        HubSDKCallback.PayCallback?.Invoke(ok, msg, "");
    });

    static void Shared(string message, bool ok, string? msg, string? logged = null) => MainThreadManager.Run(() =>
    {
        var platform = msg switch { "0" => 6, "2" => 5, "3" => 7, _ => 1 };
        Log.Line($"{message}.Type msg={msg},platform={platform}{logged}");
        HubSDKCallback.ShareCallback?.Invoke(ok, platform);
    });

    /// <summary>Keeps code and text of a message that has both. False when the code can't be read.</summary>
    bool KeepError(string? msg)
    {
        if (msg?.Split('\n') is not [var first, var text, ..]) return true;
        if (ReadCode(first) is not { } code) return false;
        _nIosFatigueErrorCode = code;
        _sIosFatigueErrorString = text;
        return true;
    }

    /// <summary>Null, with a line in the log, for a text that isn't a number.</summary>
    static int? ReadCode(string? text)
    {
        try { return ConvertHelper.AToI(text ?? ""); }
        catch (FormatException)
        {
            Log.Error($"HubSDKAgent: the code '{text}' is no number");
            return null;
        }
    }
}
