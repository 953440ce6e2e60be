using System;
using System.Collections;
using Engine;
using Engine.Events;
using KZ;
using static AndroidBridge;

/// <summary>
/// The bridge to the makers' own operator SDK on the phone's Java side. Requests become static calls on one proxy class; the answers
/// come back through <see cref="HubSDKCallback"/>. For the main thread. It exists only in scenes: no code creates one.
/// </summary>
public sealed partial class HubSDKAgent : ScriptComponent
{
    public const int OfficialChannelID = 9, YYBChannelID = 57;

    static State s_state = new();

    [Saved] internal bool isOpenLog;

    bool _isInitedAPI;

    static HubSDKAgent() => Game.Ended += static () => s_state = new();

    /// <summary>The SDK has signed the player out. The next frame takes the scripts to their sign-in.</summary>
    public static bool mCallBackLogoutState { get => s_state.SignedOut; set => s_state.SignedOut = value; }

    public static bool mIsCallBackInitState { get => s_state.IsReady; set => s_state.IsReady = value; }

    /// <summary>Gets success, user id and token of each login.</summary>
    public static EventAction<bool, string?, string?>? mLoginCallback
    {
        get => s_state.LoginCallback;
        set => s_state.LoginCallback = value;
    }

    /// <summary>From the last login. After a failed one it holds the SDK's message.</summary>
    public static string? mLastUserID => s_state.UserId;

    /// <summary>From the last login; empty after a failed one.</summary>
    public static string? mLastUserToken => s_state.Token;

    public int mChannelID { get; private set; }
    public int mSubChannelID { get; private set; }
    public string? mChannelName { get; private set; }
    public string? mSubChannelName { get; private set; }
    public string? mBIName { get; private set; }
    public string? mDeviceID { get; private set; }
    public string? mDeviceModel { get; private set; }
    public string? mDeviceSys { get; private set; }
    public string? mDeviceMem { get; private set; }
    public string? mAppUUID { get; private set; }

    /// <inheritdoc cref="mLastUserID"/>
    public string? mUserId { get; private set; }

    /// <summary>From the last <see cref="GetIP"/>.</summary>
    public string? mDeviceIP { get; private set; }

    // Scripts may read these; this SDK has no such values.
    public string? mPushDeviveID => null;
    public int mOfficialSubChannelID => 0;

    public static HubSDKAgent? GetInstance() => s_state.Instance;

    /// <summary>Drops the callbacks of the scripts that are about to end.</summary>
    public static void RestartLuaVM()
    {
        if (GetInstance() == null) return;
        HubSDKCallback.ResetCallback();
        mLoginCallback = null;
    }

    public static void TestSetUserId(string? uid) => s_state.UserId = uid;

    public void InitAPI()
    {
        Log.Line("Init CN SDK API");
        if (_isInitedAPI) return;
        HubSDKCallback.LoginCallback = SDKLoginCallback;
        HubSDKCallback.InitCallback = SDKInitCallack;
        HubSDKCallback.LogoutCallback = SDKLogoutCallack;
        InitJavaSide();
        Run(CheckRunningService());
        _isInitedAPI = true;
    }

    /// <summary>Reads channel and device again.</summary>
    public void InitMeta()
    {
        mChannelID = Ask<int>("GetChannelID");
        Log.Line($"mChannelID {mChannelID}");
        mSubChannelID = IsOfficalChannel() ? Ask<int>("GetChannelSubID") : 0;
        Log.Line($"mSubChannelID {mSubChannelID}");
        mChannelName = Ask<string>("GetChannelName");
        Log.Line($"mChannelName {mChannelName}");
        mSubChannelName = mSubChannelID switch { 410 or 498 => "TapTap", 661 => "HaoYouKuaiBao", _ => "" };
        Log.Line($"mSubChannelName {mSubChannelName}");
        mBIName = Ask<string>("GetBIName");
        mDeviceID = Ask<string>("GetDeviceID");
        mDeviceModel = Ask<string>("GetDeviceModel");
        mDeviceSys = Ask<string>("GetDeviceSys");
        mDeviceMem = Ask<string>("GetDeviceSystemMemory");
        mAppUUID = Ask<string>("GetAppUUID");
    }

    /// <summary>Whether players sign in with the makers' own accounts.</summary>
    public bool IsOfficalChannel() => mChannelID == OfficialChannelID;

    public void Final() { }

    protected override void CreateStep()
    {
        if (GetInstance() != null)
        {
            Log.Error("=== HubSDKAgent:Awake error, multi HubSDKAgent exist!");
            return;
        }
        s_state.Instance = this;
        SceneObject.KeepAcrossScenes(this);
    }

    protected override void StartStep()
    {
        InitAPI();
        InitMeta();
    }

    protected override void FrameStep()
    {
        if (!mCallBackLogoutState) return;
        mCallBackLogoutState = false;
        CallScript("SceneManager.GotoReloginScene");
    }

    void InitJavaSide()
    {
        if (SDKProxy is { } proxy)
        {
            // Exceptions are let through, so that InitAPI isn't treated as done and can be called again.
            proxy.CallStatic("SetCallback", new HubSDKCB.CallbackAll());
            proxy.CallStatic("SetLiveSDKCB", new HubSDKCB.LiveSDKCallback());
            proxy.CallStatic("SetPushSDKCB", new HubSDKCB.PushSDKCallback());
            proxy.CallStatic("ReadySDK", GetAndroidJavaObject());
            proxy.CallStatic("SetDebug", false);
            OpenPush();
            Log.Warning("@ Android2 SDK hubsdkInit InitAPI");
        }
        else Log.Error("@ Android2 SDK hubsdkInit InitAPI failed");
        Call("InitActivitySDK", HubSDKConfig.appID.ToString(), HubSDKConfig.appKey, true, Array.Empty<string>(), -1, -1, -1, -1);
    }

    /// <summary>Asks once a second until the phone's services are in order.</summary>
    IEnumerator CheckRunningService()
    {
        while (!Ask<bool>("GetRunningServiceInfo", true)) yield return new Seconds(1);
        Log.Line("FixAndroidOCrash Success");
    }

    sealed class State
    {
        public HubSDKAgent? Instance;
        public bool SignedOut, IsReady;
        public string? UserId, Token;
        public EventAction<bool, string?, string?>? LoginCallback;
    }
}
