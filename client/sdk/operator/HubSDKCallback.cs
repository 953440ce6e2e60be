using System;
using Engine;
using Engine.Events;
using KZ;

/// <summary>
/// The callbacks for the operator SDK's answers, always called on the main thread. A callback is looked up when its answer is
/// delivered, and null is skipped. One that a script has set stays here after a restart of the scripts, but does nothing.
/// </summary>
public static class HubSDKCallback
{
    public static EventAction? AgreeUserTeamCallback, DisagreeUserTeamCallback, FatigueContinueCB, FatigueForbideCB;

    /// <summary>Gets success, user id and token.</summary>
    public static EventAction<bool, string?, string?>? LoginCallback;

    /// <summary>Gets success, the SDK's message and a detail.</summary>
    public static EventAction<bool, string?, string?>? PayCallback;

    /// <summary>Gets success and platform.</summary>
    public static EventAction<bool, int>? ShareCallback;

    /// <summary>Gets success, room id and a text.</summary>
    public static EventAction<bool, string?, string?>? LiveChangeRoomCallback;

    /// <summary>Gets what a web page wants, as JSON.</summary>
    public static EventAction<string?>? onHandleWebAction;

    /// <summary>No answer of the SDK calls it.</summary>
    public static EventAction<bool>? ReLoginCallback;

    // These get success and a text.
    public static EventAction<bool, string?>? InitCallback, LogoutCallback, PushOpenCallback;
    public static EventAction<bool, string?>? LiveDoStartCallback, LiveRoomListCallback, LiveArtistListCallback, LiveSendChatResultCallback;

    // These get a text.
    public static EventAction<string?>? LiveArtistChange, LiveArtistOffline, LivePlayeEnd, LivePlayError, OnGetPerformanceSDKInfo;

    // These get a code, and all but the first a text.
    public static EventAction<int>? OnFatigueSetCB;
    public static EventAction<int, string?>? OnFatigueGetCB, OnBindCellphoneCB, OnInvokeCommonCB;

    static HubSDKCallback() => Game.Ended += static () =>
    {
        foreach (var callback in typeof(HubSDKCallback).GetFields()) callback.SetValue(null, null);
    };

    /// <summary>Clears the scripts' callbacks. Those for login, logout, payment, push and live streams stay.</summary>
    public static void ResetCallback()
    {
        onHandleWebAction = null;
        ShareCallback = null;
        FatigueContinueCB = null;
        FatigueForbideCB = null;
        OnFatigueSetCB = null;
        OnFatigueGetCB = null;
        AgreeUserTeamCallback = null;
        DisagreeUserTeamCallback = null;
        OnBindCellphoneCB = null;
        OnInvokeCommonCB = null;
        OnGetPerformanceSDKInfo = null;
    }

    /// <summary>Runs the action at once on the main thread, and posts it there from any other.</summary>
    internal static void Deliver(Action action)
    {
        if (MainThread.IsCurrent) action();
        else MainThreadManager.Run(action);
    }
}
