using System;
using System.Collections;
using Engine;
using Engine.UI;
using Nimbo;

namespace KZ;

/// <summary>The launcher scene: creates the services that last for the whole run, and shows the start screen, which takes over.</summary>
public sealed class KZGameBooterV2 : ScriptComponent
{
    public const string LOGIN_MAIN_SCENE_NAME = "LoginMainScene", UI_STARTGAME_NAME = "UIStartGame", LAUNCH_NOTICE_NAME = "UILaunchNotice";

    const float WidestPad = 1.6f;

    /// <summary>Loaded while a scene with a start screen is open.</summary>
    public static AssetBundle? s_DefaultBundles;

    public static Camera? s_UICamera;
    public static SceneObject? s_launchNotice;

    public Canvas rootCanvas = null!;
    public Camera? uiCamera;

    /// <summary>Inactive until the start screen lets the scripts begin.</summary>
    public SceneObject? luaLauncher;

    public SceneObject? pluginMgr;

    /// <summary>Shown in debug builds only.</summary>
    public SceneObject? hidden;

    public SceneObject? profilerStarter;
    public bool isProfilerOn;

    static KZGameBooterV2() => Game.Ended += static () =>
    {
        s_DefaultBundles = null;
        s_UICamera = null;
        s_launchNotice = null;
    };

    /// <summary>Canvases keep their width (0) on pads and their height (1) on all other screens.</summary>
    internal static float CanvasMatch => KZScreenAdapter.Aspect is >= 1.1333333f and <= WidestPad ? 0 : 1;

    /// <summary>Null when the bundle can't be read.</summary>
    internal static AssetBundle? LoadDefaultBundle()
    {
        if (s_DefaultBundles) return s_DefaultBundles;
        var path = BootBundle.PathOf("_default_bundle");
        Log.Line(path);
        return s_DefaultBundles = BootBundle.Load(path);
    }

    /// <summary>Loads and warms what the start screen shows. Run during the splash, which has no texts and little to do.</summary>
    internal static IEnumerator PrepareStartScreen()
    {
        Resources.LoadAsync(Font.DefaultPath, typeof(Font));
        yield return null;
        var bundle = LoadDefaultBundle();
        if (!bundle) yield break;
        foreach (var name in new[] { LOGIN_MAIN_SCENE_NAME, UI_STARTGAME_NAME, LAUNCH_NOTICE_NAME })
        {
            var request = bundle.LoadAssetAsync(name, typeof(SceneObject));
            yield return request;
            Warming.Prepare(request.Asset as SceneObject);
        }
        GlyphAtlas.Prepare();
    }

    internal static void UnloadDefaultBundle()
    {
        if (s_DefaultBundles) s_DefaultBundles.Unload(true);
    }

    /// <summary>Creates the backdrop, the start screen and the launch notice, at the first start and at each re-login.</summary>
    internal static void ShowStartScreen(AssetBundle bundle, Canvas canvas, SceneObject? launcher)
    {
        SceneObject.Copy(bundle.Template(LOGIN_MAIN_SCENE_NAME));
        EngineUtils.AddChild(canvas.Object, bundle.Template(UI_STARTGAME_NAME)).Get<UIStartGame>()!.dontDestory = launcher;
        // The previous notice lost its pictures when its bundle was unloaded, but would still react to every event.
        SceneObject.DestroyNow(s_launchNotice);
        s_launchNotice = SceneObject.Copy(bundle.Template(LAUNCH_NOTICE_NAME));
        SceneObject.KeepAcrossScenes(s_launchNotice);
    }

    protected override void CreateStep()
    {
        rootCanvas.Get<CanvasScale>()!.WidthOrHeight = KZGameBooterState.CanvasMatchWidthOrHeight = CanvasMatch;
        // CanvasMatch isn't chosen again after a resize, so canvases that keep their height must never get a pad's narrow shape.
        if (KZScreenAdapter.Aspect > WidestPad) Screen.NarrowestShape = Math.Max(Screen.NarrowestShape, WidestPad);
        WJUtils.InitPersistentPath();
        Application.TargetFrameRate = KZGameBooter.FrameRate;
        KZDeviceBaseAdaptor.getInstance.ReApplyConfig();
        Screen.NeverSleep = true;
        if (hidden && (Application.IsEditor || Application.IsDebugBuild)) hidden.SetActive(true);
        if (pluginMgr) pluginMgr.SetActive(true);
        MakeServices();
        if (isProfilerOn && profilerStarter) profilerStarter.SetActive(true);
        KeepUICamera();
        _InitSDK();
        Tweens.Start(recycle: true, safe: true, LogKind.Error);
        _InitDefaultBooterUI();
        HideFrameRate();
        Log.Line("-------after Boot awake----------");
    }

    protected override void StartStep() => HideFrameRate();

    protected override void DestroyStep() => UnloadDefaultBundle();

    protected override void QuitStep()
    {
        Log.Line("-------------OnApplicationQuit------------");
        ResourcesLoad.luaLoadResourceFunc = null;
        ResourcesLoad.luaUnloadResourceFunc = null;
    }

    static void HideFrameRate()
    {
        if (KZPluginObjectMgr.instance != null) KZPluginObjectMgr.instance.SetStatFPS(false);
    }

    static void MakeServices()
    {
        var http = new SceneObject("KZHttp");
        http.Add<KZHttpHelper>();
        http.Add<KZSubThreadPrinter>();
        SceneObject.KeepAcrossScenes(http);
        new SceneObject("KZsysEvtTicker").Add<KZSysEventIndieTicker>();
        SceneObject.KeepAcrossScenes(new SceneObject("SensitiveWords").Add<SensitiveWords>());
    }

    void KeepUICamera()
    {
        if (!uiCamera) return;
        uiCamera.HDR = false;
        uiCamera.AntiAliasing = false;
        uiCamera.ClearFlags = ClearFlags.Depth;
        SceneObject.KeepAcrossScenes(uiCamera);
        s_UICamera = uiCamera;
    }

    static void _InitSDK()
    {
        try
        {
            ServerListInstance.InitList();
            new SceneObject("TWSDK").Add<TWSDKAgent>();
            Log.Line("-------after init TWSDK----------");
        }
        catch (Exception e) { Log.Error(e.ToString()); }
    }

    void _InitDefaultBooterUI()
    {
        NimboUtil.InitSelfSignedVerifyCert();
        var bundle = LoadDefaultBundle();
        if (!bundle)
        {
            Application.Quit();
            return;
        }
        Log.Line("----s_DefaultBundles not null");
        ShowStartScreen(bundle, rootCanvas, luaLauncher);
    }
}
