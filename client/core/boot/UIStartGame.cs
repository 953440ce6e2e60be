using System;
using Engine;
using Engine.UI;

namespace KZ;

/// <summary>
/// The start screen. The first one of a run waits for the hot update and the operator's SDK, then activates the launcher;
/// one that is made after a re-login restarts the scripts. It stays beneath the scripts' title, with its repair and exit buttons.
/// </summary>
public sealed class UIStartGame : ScriptComponent
{
    /// <summary>Seconds without an answer of the operator's SDK before the player is told.</summary>
    const float SDKPatience = 3;

    static bool s_bIsFirstRun = true;

    /// <summary>The launcher object. The booter sets it after the creation step.</summary>
    public SceneObject? dontDestory;

    public Label? versionText, noticeText;
    public SceneObject? hotUpdater, noticePanel;

    /// <summary>Tells the player that the game is waiting for the operator's SDK.</summary>
    public SceneObject? sdkWait;

    public UIStartConfirmPanel uiConfirmPanel = null!;
    public Button? btnRepairGame;
    public string repairGameTip = "";

    bool isStartLauncher, _bAgreeUserTerm, _bActiveHotUpdate, mIsHotUpdateFinished;

    /// <summary>True while the notice of the SDK's refusal is open.</summary>
    bool _isRefusalShown;

    float _sdkSilence;

    static UIStartGame() => Game.Ended += static () => s_bIsFirstRun = true;

    /// <summary>The managers, and the scripts' entry function, may all run inside this call.</summary>
    public void StartLauncher()
    {
        Log.Line("-------StartLauncher-------");
        if (isStartLauncher) return;
        isStartLauncher = true;
        dontDestory!.SetActive(true);
    }

    public void AfterHotUpdate()
    {
        ShowUpdate(false);
        Log.Line("-------AfterHotUpdate-------");
        if (TWSDKAgent.mIsCallBackInitState) StartLauncher();
        else
        {
            Log.Line("set mIsHotUpdateFinished");
            mIsHotUpdateFinished = true;
            _sdkSilence = 0;
        }
    }

    [Message] public void OnClickRepairGame() => uiConfirmPanel.SetConfirm(repairGameTip, Repair, null);

    [Message] public void OnClickExitGame() => Application.Quit();

    /// <summary>This build shows no terms of use, so opening them is treated as agreeing.</summary>
    [Message] public void OpenUserTeam() => _bAgreeUserTerm = true;

    [Message]
    public void SDKAgreeUserTeamCallback()
    {
        Log.Line("Agree user term");
        _bAgreeUserTerm = true;
    }

    [Message]
    public void SDKDisagreeUserTeamCallback()
    {
        Log.Line("Disagree user term, quit game");
        Application.Quit();
    }

    [Message]
    public void PlayUISound(string eventName)
    {
        if (Utils.IsSoundOn()) WwiseHelper.Play(eventName, dontDestory, null);
    }

    protected override void CreateStep()
    {
        ShowUpdate(false);
        if (versionText) versionText.Text = $"ver:{KZBuildVersion.defaultInternalVersionNum}.{KZBuildVersion.buildNo}";
    }

    protected override void FrameStep()
    {
        if (s_bIsFirstRun) StepFirstRun();
        else if (!isStartLauncher)
        {
            isStartLauncher = true;
            KZGameBooterMgr.RestartLuaVM();
        }
        if (KZNetWorkContext.IsOpenServer || !noticePanel || noticePanel.Active) return;
        noticePanel.SetActive(true);
        if (noticeText) noticeText.Text = KZNetWorkContext.ServerNotice;
    }

    protected override void DestroyStep()
    {
        s_bIsFirstRun = false;
        if (KZPluginObjectMgr.instance != null) KZPluginObjectMgr.instance.TryClearObjects();
    }

    void StepFirstRun()
    {
        if (!_bAgreeUserTerm) OpenUserTeam();
        else if (!_bActiveHotUpdate) _ActiveHotUpdate();
        else if (mIsHotUpdateFinished) AwaitSDK();
    }

    void AwaitSDK()
    {
        var sdk = TWSDKAgent.GetInstance();
        if (TWSDKAgent.mIsCallBackInitState)
        {
            Log.Line("hotupdate && sdkinit finished!!!!");
            mIsHotUpdateFinished = false;
            ShowSDKWait(false);
            StartLauncher();
        }
        else if (sdk && sdk.NeedsInit) ShowRefusal(sdk);
        else
        {
            _sdkSilence += Time.Delta;
            ShowSDKWait(_sdkSilence >= SDKPatience);
        }
    }

    /// <summary>Opens a notice whose button initialises the SDK again.</summary>
    void ShowRefusal(TWSDKAgent sdk)
    {
        if (_isRefusalShown) return;
        _isRefusalShown = true;
        ShowSDKWait(false);
        KZSysEventMgr.PushEvent(KZSysEventType.NOTICE_OPEN_ONE, new() { strParam1 = "SDK_INIT_FAIL", cbParam1 = Retry });

        void Retry()
        {
            _isRefusalShown = false;
            _sdkSilence = 0;
            sdk.InitAPI();
        }
    }

    void ShowSDKWait(bool shown)
    {
        if (sdkWait) sdkWait.SetActive(shown);
    }

    void _ActiveHotUpdate()
    {
        _bActiveHotUpdate = true;
        // The panel is shown first, because creating the agent may already raise an error that it has to display.
        ShowUpdate(true);
        new SceneObject("--HotUpdater").Add<HotUpdateAgent>().callback = AfterHotUpdate;
    }

    /// <summary>Hides the repair button while the update runs, since a repair deletes the files being downloaded.</summary>
    void ShowUpdate(bool running)
    {
        ShowSDKWait(false);
        btnRepairGame.SetActive(!running);
        if (hotUpdater) hotUpdater.SetActive(running);
    }

    /// <summary>Resets the game to a first install. Something is already broken then, so a failing step doesn't stop the others.</summary>
    void Repair()
    {
        ReadOnlySpan<Action> steps =
        [
            Utils.ClearUserGear,
            MainThreadManager.Clear,
            KZGameBooterMgr.StopLuaVM,
            static () => LuaOrbFS.getInstance.ClearLuaOrbFS(isDelDB: true),
            HotUpdater2.ClearAllDownloadFile,
        ];
        foreach (var step in steps)
        {
            try { step(); }
            catch (Exception e) { Log.Exception(e, "Repair"); }
        }
        SceneObject.Destroy(SceneObject.Find("UICanvas"));
        SceneObject.Destroy(SceneObject.Find("UITopCanvas"));
        s_bIsFirstRun = true;
        isStartLauncher = mIsHotUpdateFinished = _bActiveHotUpdate = false;
        dontDestory!.SetActive(false);
    }
}
