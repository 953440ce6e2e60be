/*
 * Opens the boot bundle and places its splash template under this object, then starts preparing
 * the start screen. DefaultMoviePlay and DefaultSplashImage call LoadLauncherScene when they are
 * done. The bundle stays open until this object is destroyed, because DefaultMoviePlay takes its
 * clip from s_BootBundles.
 */
using Engine;
using Engine.Scenes;

namespace KZ;

/// <summary>The first scene: shows the splash from the boot bundle, which leads on to the launcher scene.</summary>
public sealed class KZGameBooter : ScriptComponent
{
    public const string UI_BOOT_NAME = "UIBootMovie";

    internal const int FrameRate = 28;

    public static AssetBundle? s_BootBundles;

    static KZGameBooter() => Game.Ended += static () => s_BootBundles = null;

    internal static void LoadLauncherScene() => SceneManager.Load("Scenes/KZLauncher_Lua");

    protected override void CreateStep()
    {
        WJUtils.InitPersistentPath();
        WwiseSoundFilePackageMgr.ReportInitPackage();
        Application.TargetFrameRate = FrameRate;
        Screen.NeverSleep = true;
        s_BootBundles = BootBundle.Load(BootBundle.PathOf("_boot_bundle"));
        if (s_BootBundles) EngineUtils.AddChild(Object, s_BootBundles.Template(UI_BOOT_NAME));
        else Application.Quit();
        // Fills KZGameBooterV2.s_DefaultBundles early, so that the launcher scene can reuse that
        // bundle instead of opening it again.
        Run(KZGameBooterV2.PrepareStartScreen());
    }

    protected override void DestroyStep()
    {
        if (s_BootBundles) s_BootBundles.Unload(true);
    }
}
