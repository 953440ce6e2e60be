using Engine;
using Engine.UI;

namespace KZ;

/// <summary>The scene after a sign-out: shows the start screen again, which this time only restarts the scripts.</summary>
public sealed class KZReloginBooter : ScriptComponent
{
    public Canvas rootCanvas = null!;

    protected override void CreateStep()
    {
        rootCanvas.Get<CanvasScale>()!.WidthOrHeight = KZGameBooterState.CanvasMatchWidthOrHeight;
        var bundle = KZGameBooterV2.LoadDefaultBundle();
        if (!bundle) return;
        var launcher = SceneObject.FindFirst<KZLuaLauncher>();
        KZGameBooterV2.ShowStartScreen(bundle, rootCanvas, launcher ? launcher.Object : null);
        UICamera.Show(rootCanvas, planeDistance: 100, sortingOrder: 0);
        Log.Line("-------after Boot awake----------");
    }

    protected override void DestroyStep() => KZGameBooterV2.UnloadDefaultBundle();
}
