using System;
using Engine;
using Engine.Events;
using KZ;
using static AndroidBridge;

/// <summary>
/// The bridge to the regional operator's SDK on the phone's Java side. Requests become static calls on one proxy class; the answers
/// come back through <see cref="TWSDKCallback"/>. For the main thread.
/// </summary>
public sealed partial class TWSDKAgent : ScriptComponent
{
    static TWSDKAgent? mInstance;

    /// <summary>Gets the result of a login that arrives as a message. <see cref="Login"/> replaces it with its own callback.</summary>
    public EventAction<bool, string?, string?>? loginCallBack;

    volatile bool bLogout;
    bool _isInitedAPI;

    static TWSDKAgent() => Game.Ended += static () =>
    {
        mInstance = null;
        mIsCallBackInitState = false;
    };

    /// <summary>The SDK has reported that it is ready. The start screen waits for this.</summary>
    public static bool mIsCallBackInitState { get; set; }

    /// <summary>From the last successful login; a logout doesn't clear it.</summary>
    public string? mUserId { get; private set; }

    /// <inheritdoc cref="mUserId"/>
    public string? mToken { get; private set; }

    /// <summary>True before <see cref="InitAPI"/>, and after the SDK has refused: it can then be called again.</summary>
    internal bool NeedsInit => !_isInitedAPI;

    public static TWSDKAgent? GetInstance() => mInstance;

    public void InitAPI()
    {
        Log.Line("Init TW SDK API");
        if (_isInitedAPI) return;
        if (SDKProxy is { } proxy) InitSDK(proxy);
        else Log.Error("@ Android2 SDK hubsdkInit InitAPI failed");
        Call("InitActivitySDK", HubSDKConfig.appID.ToString(), HubSDKConfig.appKey, true, Array.Empty<string>(), -1, -1, -1, -1);
        _isInitedAPI = true;
    }

    /// <param name="callback">Gets success, user id and token. Both texts are empty when the login has failed or was cancelled.</param>
    public void Login(EventAction<bool, string?, string?>? callback)
    {
        Log.Line("TW SDK Login With Action");
        loginCallBack = callback;
        TWSDKCallback.onLoginSucceed = (userId, token) =>
        {
            (mUserId, mToken) = (userId, token);
            MainThreadManager.Run(() => callback?.Invoke(true, userId, token));
        };
        TWSDKCallback.onLoginFailed = _ => Refused("TWSDK Login Failed! Callback!!!");
        TWSDKCallback.onLoginCancelled = () => Refused("TWSDK Login Cancelled! Callback!!!");
        SetCallback();
        Call("Login");

        void Refused(string line)
        {
            Log.Line(line);
            MainThreadManager.Run(() => callback?.Invoke(false, "", ""));
        }
    }

    public void LoginGame(string? roleId, string? roleName, int zoneId, string? zoneName, string? level, string? vip)
    {
        if (!IsHasLogin) return;
        TWSDKCallback.onComplete = static () => Log.Line("TW SDK Login Game Success");
        SetCallback();
        Call("LoginGame", roleId, roleName, zoneId, zoneName, level, vip);
    }

    /// <summary>Once the SDK has answered, the scripts' <c>SceneManager.GotoReloginScene</c> is called.</summary>
    public void Logout()
    {
        if (IsHasLogin) Call("Logout");
    }

    protected override void CreateStep()
    {
        if (mInstance != null)
        {
            Log.Error("=== TWSDKAgent:Awake error, multi TWSDKAgent exist!");
            return;
        }
        mInstance = this;
        SceneObject.KeepAcrossScenes(this);
    }

    protected override void StartStep() => InitAPI();

    protected override void FrameStep()
    {
        if (!bLogout) return;
        bLogout = false;
        CallScript("SceneManager.GotoReloginScene");
    }

    bool IsHasLogin => Ask<bool>("IsHasLogin");

    void InitSDK(JavaClass proxy)
    {
        TWSDKCallback.onInitSucceed = static () =>
        {
            mIsCallBackInitState = true;
            Log.Line("TWSDK Init Success!");
        };
        TWSDKCallback.onInitFailed = message =>
        {
            _isInitedAPI = false;
            Log.Error($"TWSDK Init Fail: {message}");
        };
        TWSDKCallback.onLogoutSucceed = () =>
        {
            bLogout = true;
            Log.Line("TWSDK Logout Success!");
        };
        SetCallback();
        // An exception is let through, so that InitAPI isn't treated as done and can be called again.
        proxy.CallStatic("InitSDK", HubSDKConfig.appID, HubSDKConfig.appKey);
        Log.Warning("@ Android2 SDK hubsdkInit InitAPI");
    }
}
