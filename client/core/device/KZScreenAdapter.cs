using Engine;
using Engine.UI;

namespace KZ;

/// <summary>
/// Classifies the screen once, when it is created: very wide screens have a notch, those narrower than 16:9 are pads.
/// Nothing is adapted until the scripts call <see cref="AdjustCameraViewport"/>.
/// </summary>
public sealed class KZScreenAdapter : ScriptComponent
{
    // Floats on purpose: as a double, 1280 / 720 is less than Wide, and every 16:9 screen would be treated as a pad.
    const float Wide = 1.7777778f, NotchFrom = 2, NotchTo = 2.2222223f;

    /// <summary>1334 / 750, the aspect that the cameras are set up for.</summary>
    const float ReferenceAspect = 1.7786666f;

    const string PadCanvasName = "UIPadCanvas";

    static State s_state = new();

    /// <summary>When null, it is loaded from the default bundle, which is open only while a start screen is shown.</summary>
    public SceneObject? padCanvasPrefab;

    /// <summary>The panels' inset on the side of the notch, as a fraction of the screen's width.</summary>
    public float LeftOffsetScale = 0.028f, RightOffsetScale = 0.028f;

    static KZScreenAdapter() => Game.Ended += static () => s_state = new();

    public static KZScreenAdapter? Instance { get => s_state.Instance; set => s_state.Instance = value; }
    public static bool isiPhoneX { get => s_state.HasNotch; set => s_state.HasNotch = value; }
    public static bool isPad { get => s_state.IsPad; set => s_state.IsPad = value; }
    public static bool isAdaptation { get => s_state.IsAdapting; set => s_state.IsAdapting = value; }
    public static SceneObject? PadCanvasObject { get => s_state.PadCanvas; set => s_state.PadCanvas = value; }

    internal static float Aspect => (float)Screen.Width / Screen.Height;

    internal static bool Adapts => Instance != null && isAdaptation;

    /// <summary>The left and right insets for the current orientation; one of the two is 0.</summary>
    internal (float Left, float Right) NotchInsets => Screen.Orientation == ScreenOrientation.LandscapeLeft
        ? (LeftOffsetScale * Screen.Width, 0)
        : (0, RightOffsetScale * Screen.Width);

    /// <summary>Switches the adaptation on, and on a pad puts the main camera's picture between two bars.</summary>
    public static void AdjustCameraViewport()
    {
        var camera = Camera.Main;
        if (!camera) return;
        isAdaptation = true;
        if (!isPad || !Instance) return;
        Instance.CreatePadMask();
        var height = GetRealScreenAspectScale();
        camera.Viewport = new(0, (1 - height) / 2, 1, height);
    }

    public static void RestoreInit() => isAdaptation = false;

    public static float GetRealScreenAspectScale() => Screen.Width / ReferenceAspect / Screen.Height;

    public static float GetScreenAspectScale() => isPad ? 1 : GetRealScreenAspectScale();

    public void CreatePadMask()
    {
        if (!padCanvasPrefab && KZGameBooterV2.s_DefaultBundles)
            padCanvasPrefab = KZGameBooterV2.s_DefaultBundles.LoadAsset<SceneObject>(PadCanvasName);
        if (!padCanvasPrefab)
        {
            Log.Error("UIPadCanvas Create Failure!!!");
            return;
        }
        if (!PadCanvasObject) PadCanvasObject = SceneObject.Find(PadCanvasName);
        if (PadCanvasObject) return;
        PadCanvasObject = SceneObject.Copy(padCanvasPrefab);
        PadCanvasObject.Name = PadCanvasName;
        UICamera.Show(PadCanvasObject.Get<Canvas>()!, planeDistance: 0.5f, sortingOrder: 3000);
    }

    /// <summary>The height of a pad's bars, in units of a canvas that keeps its width.</summary>
    internal static float PadInset(CanvasScale scaler) =>
        (Screen.Height - Screen.Width / Wide) / 2 * (scaler.ReferenceSize.x / Screen.Width);

    protected override void CreateStep()
    {
        SceneObject.KeepAcrossScenes(Object);
        Instance = this;
        isiPhoneX = Aspect is >= NotchFrom and <= NotchTo;
        isPad = Aspect < Wide;
        // A pad's bars and insets aren't computed again after a resize, and would cut off the panels in a wider picture.
        if (isPad) Screen.WidestShape = Aspect;
    }

    sealed class State
    {
        public KZScreenAdapter? Instance;
        public bool HasNotch, IsPad, IsAdapting;
        public SceneObject? PadCanvas;
    }
}
