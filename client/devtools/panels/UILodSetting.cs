/*
 * The click handlers change settings that live elsewhere, in static members and singletons, and
 * FrameStep reads those settings back into the labels. No handler writes a label itself, so a
 * value that other code changes shows up here too. CreateStep publishes the instance, hides the
 * panel and looks up the login button. The first frame step after that gives this button its new
 * click and caption, and the flag isSet keeps later frames from doing it again.
 */
using Engine;
using Engine.UI;
using Reel;
using UDA;

namespace KZ;

/// <summary>
/// The developers' quality panel: log, render level, effects, bundles and tests of a running game. It hides itself until the button beside
/// the log viewer opens it.
/// </summary>
public sealed class UILodSetting : ScriptComponent
{
    /// <summary>The button whose click the panel replaces.</summary>
    sealed class IItem
    {
        public Button? btn;
        public Label? txt;
        /// <summary>
        /// Turns true once the click and the caption have been replaced, and stays so.
        /// </summary>
        public bool isSet;
    }

    /// <summary>
    /// A label that is left unset is skipped by Show, so a panel may lack some of them.
    /// </summary>
    public Label? logText, lodModelText, postEffectText, fpsText, battleEffectText, battleBlurText, deleteParticles, abBlock, abHotUpdate;

    /// <summary>
    /// Stays null when the panel has no Panel3/Btn4; FrameStep then has nothing to rewire.
    /// </summary>
    IItem? _normalLogin;

    /// <summary>
    /// The static reference is dropped at the game's end, so that a later run doesn't start with
    /// the panel of the last one.
    /// </summary>
    static UILodSetting() => Game.Ended += static () => Instance = null;

    /// <summary>The panel that was created last.</summary>
    public static UILodSetting? Instance { get; private set; }

    static KZCameraManager Cameras => KZCameraManager.getInstance;

    /// <summary>All messages, errors only, nothing, and all again.</summary>
    [Message]
    public void OnLogClick()
    {
        Log.Line("OnLogClick");
        // From enabled with Log, the clicks give enabled with Error, then disabled, then enabled
        // with Log. The filter is still Error while the log is off, so it has to be reset here, or
        // switching on would bring back errors only. An enabled log with another filter stays as
        // it is.
        if (!Log.Enabled)
        {
            Log.Enabled = true;
            Log.Filter = LogKind.Log;
        }
        else if (Log.Filter == LogKind.Log) Log.Filter = LogKind.Error;
        else if (Log.Filter == LogKind.Error) Log.Enabled = false;
        KZDeviceBaseAdaptor.getInstance.IsChangedLogSetting = true;
    }

    [Message]
    public void OnLodModeClick()
    {
        Log.Line("OnLodModeClick");
        var config = UDeviceConfig.GetDefaultConfig();
        // Adding 1 to the enum value relies on the levels being consecutive up to HIGH, from which
        // the click wraps round to DEFAULT.
        config.renderLevel = config.renderLevel == RenderLevel.HIGH ? RenderLevel.DEFAULT : config.renderLevel + 1;
        // The new level and this flag are both set before the call below, so that they are in
        // place when the configuration is applied again.
        UDeviceBridge.HasForceSetLevel = true;
        KZDeviceBaseAdaptor.getInstance.ReApplyConfig();
    }

    [Message]
    public void OnPostEffectClick()
    {
        Log.Line("OnPostEffectClick");
        Cameras.IsOpenPostProcessing = !Cameras.IsOpenPostProcessing;
    }

    [Message]
    public void OnFPSClick()
    {
        Log.Line("OnFPSClick");
        var counter = FrameRate;
        // Without a counter the click does nothing.
        if (counter) counter.SetActive(!counter.Active);
    }

    [Message] public void OnBattleEffect() => ReelStatus.BattleEffectStatus = NextLevel(ReelStatus.BattleEffectStatus);

    [Message]
    public void OnBattleBlur() =>
        ScreenBlurHelper.G_snGlobalDisableBlurLevel = NextLevel(ScreenBlurHelper.G_snGlobalDisableBlurLevel);

    [Message]
    public void OnDeleteSceneParticle()
    {
        // Takes what exists at the moment of the click; effects that are created later bring their
        // particles with them again.
        foreach (var renderer in SceneObject.FindAll<ParticleRenderer>())
        {
            // The system is found through its renderer, so the renderer is destroyed second. Both
            // are components: the object that held them stays.
            SceneObject.Destroy(renderer.Get<ParticleSystem>());
            SceneObject.Destroy(renderer);
        }
    }

    [Message] public void OnAbBlock() => KZAssetBundleUtils.isOpenOneBlocking = !KZAssetBundleUtils.isOpenOneBlocking;

    [Message] public void OnAbHotUpdate() => KZAssetBundleUtils.openHotUpdateAB = !KZAssetBundleUtils.openHotUpdateAB;

    [Message]
    public void OnTestHubSDKInit()
    {
        // An agent that already exists is kept, so a second click doesn't add another object.
        if (TWSDKAgent.GetInstance() != null) return;
        new SceneObject("TWSDK").Add<TWSDKAgent>();
        Log.Line("-------after init TWSDK----------");
    }

    /// <summary>Has no effect.</summary>
    [Message] public void OnTestHubSDKLogin() { }

    /// <inheritdoc cref="OnTestHubSDKLogin"/>
    [Message] public void OnPrintABLoadClick() { }

    /// <summary>
    /// Reached in two ways: as a message, and through the login button once SetNormalLogin has
    /// attached it.
    /// </summary>
    [Message] public void OnNormalLogin() => KZSysEventMgr.PushEvent(KZSysEventType.SYS_START_LAUNCHER);

    [Message]
    public void OnClose()
    {
        Log.Line("OnClose");
        Object.SetActive(false);
    }

    /// <summary>Has the phone handle an exception as a crash of the game's main thread.</summary>
    [Message]
    public void TestBugly()
    {
        Log.Line("TestBugly");
        // The exception is built but not thrown. The calls go from the main looper to its thread
        // and on to that thread's uncaught-exception handler, which gets the exception directly,
        // as if the thread had died of it. This needs Android's Java classes. Each using releases
        // the reference to its Java object when the method ends.
        using var text = new JavaObject("java.lang.String", "This is a test crash, ignore.");
        using var exception = new JavaObject("java.lang.Exception", text);
        using var looper = new JavaClass("android.os.Looper");
        using var main = looper.CallStatic<JavaObject>("getMainLooper")!;
        using var thread = main.Call<JavaObject>("getThread")!;
        using var handler = thread.Call<JavaObject>("getUncaughtExceptionHandler")!;
        handler.Call("uncaughtException", thread, exception);
    }

    protected override void CreateStep()
    {
        Instance = this;
        // The method runs on after this, so the login button is looked up although the panel is
        // already hidden.
        Object.SetActive(false);
        var button = Transform.Find("Panel3/Btn4");
        // The label search must include inactive objects, because the panel has just been switched
        // off.
        if (button) _normalLogin = new() { btn = button.Get<Button>(), txt = button.GetBelow<Label>(inactive: true) };
    }

    protected override void StartStep() => Show(deleteParticles, "删除场景粒子");

    protected override void FrameStep()
    {
        Show(logText, $"Log:{Log.Filter} {Log.Enabled}");
        Show(lodModelText, $"LOD：{UDeviceConfig.GetDefaultConfig().renderLevel}");
        Show(postEffectText, $"PostProcessing:{Cameras.IsOpenPostProcessing}");
        var counter = FrameRate;
        // Without a counter the label keeps its last text.
        if (counter) Show(fpsText, $"FPS:{counter.Active}");
        // The level is stored as a number; the cast makes the label show its name in the enum, or
        // the bare number if it has none.
        Show(battleBlurText, $"Blur:{(ScreenBlurHelper.SetType)ScreenBlurHelper.G_snGlobalDisableBlurLevel}");
        Show(battleEffectText, $"Effect:{(ReelStatus.SetType)ReelStatus.BattleEffectStatus}");
        Show(abBlock, $"ABBlock:{KZAssetBundleUtils.isOpenOneBlocking}");
        Show(abHotUpdate, $"AB-Hotupdate:{KZAssetBundleUtils.openHotUpdateAB}");
        if (_normalLogin is { isSet: false }) SetNormalLogin(_normalLogin);
    }

    /// <summary>The frame-rate counter's object; null without one.</summary>
    static SceneObject? FrameRate => KZPluginObjectMgr.instance != null ? KZPluginObjectMgr.instance.fpsObj : null;

    /// <summary>
    /// Gives 0, 1, 2, 3 and then 0 again. A level above 3 also returns to 0.
    /// </summary>
    static int NextLevel(int level) => level >= 3 ? 0 : level + 1;

    static void Show(Label? label, string text)
    {
        if (label) label.Text = text;
    }

    void SetNormalLogin(IItem item)
    {
        // Set before the checks, so a missing button isn't tried again on each frame.
        item.isSet = true;
        if (item.btn)
        {
            // A new event drops the listeners that the button had, so a click does nothing but
            // push the launcher event.
            item.btn.Clicked = new();
            item.btn.Clicked.Add(OnNormalLogin);
        }
        Show(item.txt, "NorLogin");
    }
}
