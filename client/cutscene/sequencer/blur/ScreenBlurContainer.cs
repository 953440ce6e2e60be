using System.Collections.Generic;
using Engine;
using KZ;

namespace Reel;

/// <summary>
/// Blurs what is behind a skill's performance. While the blur is on, the registered objects lie 1000 units behind the render camera, where
/// only a second camera sees them; its picture becomes the blurred backdrop of what has stayed in front.
/// </summary>
public static class ScreenBlurContainer
{
    sealed class State
    {
        /// <summary>In the order of registration.</summary>
        public readonly List<ScreenBlurHelper> s_lList = [];

        public Camera? s_pBackCamera;

        /// <summary>The camera for which the rest is set up, and its clear flags from before.</summary>
        public Camera? Render;
        public ClearFlags s_vClrFlag;

        public SyncBlur? s_pBlur;
        public bool isBlurred;
    }

    static readonly Vector3 s_offset = new(0, 0, -1000);

    static State s_state = new();

    static ScreenBlurContainer() => Game.Ended += static () => s_state = new();

    /// <summary>The effect on the render camera. Null until the first blur.</summary>
    public static SyncBlur? getSyncBlur => s_state.s_pBlur;

    /// <summary>The camera that sees the backdrop. Null until the first blur.</summary>
    public static Camera? backCamera => s_state.s_pBackCamera;

    public static bool isBlurred => s_state.isBlurred;

    public static void Reg(ScreenBlurHelper? helper)
    {
        if (!helper || helper.isRegged) return;
        helper.idx = s_state.s_lList.Count;
        helper.isRegged = true;
        s_state.s_lList.Add(helper);
    }

    public static void UnReg(ScreenBlurHelper helper)
    {
        s_state.s_lList.Remove(helper);
        helper.isRegged = false;
    }

    /// <summary>Makes the back camera and the effect for the director's render camera, unless they are there.</summary>
    public static void Init()
    {
        var render = DirectorCamera.renderCamera;
        if (!render || (s_state.Render == render && s_state.s_pBackCamera)) return;

        if (!s_state.s_pBackCamera) s_state.s_pBackCamera = new SceneObject("Render-Back-Camera").Add<Camera>();
        var back = s_state.s_pBackCamera;
        back.Transform.SetParent(DirectorCamera.current.Transform.Parent, keepWorld: false);
        back.CopyFrom(render);
        back.Depth--;
        back.Viewport = new(0, 0, 1, 1);
        back.ClearFlags = ClearFlags.Sky;
        back.Object.SetActive(false);
        if (s_state.Render != render) SetUp(render);
        s_state.s_pBlur!.m_BackLayerCamera = back;
    }

    /// <summary>Switches the blur on or off. To be called again while it is on, so that newly registered objects are blurred too.</summary>
    public static void DoSetBlur(bool isBlur)
    {
        var level = (ScreenBlurHelper.SetType)ScreenBlurHelper.G_snGlobalDisableBlurLevel;
        // A blur that is on when the level rises must still end.
        if (level >= ScreenBlurHelper.SetType._CUR_DISABLE && (isBlur || !isBlurred)) return;
        if (s_state.s_pBlur) Reduce(s_state.s_pBlur, level);
        Init();
        var render = s_state.Render;
        var back = s_state.s_pBackCamera;
        var blur = s_state.s_pBlur;
        var hasCameras = render && back && blur;
        // Objects come back to the front even when the cameras are gone with their scene.
        if (!hasCameras && isBlur) return;

        foreach (var helper in s_state.s_lList)
        {
            if (isBlur && !helper.isOmitBlur) helper.DoMoveBack(s_offset);
            else helper.DoMoveFront(s_offset);
        }
        var begins = isBlur && !isBlurred;
        s_state.isBlurred = isBlur;
        if (!hasCameras) return;

        if (begins) back!.Lens = render!.Lens;
        blur!.Enabled = isBlur;
        back!.Object.SetActive(isBlur);
        render!.ClearFlags = isBlur ? ClearFlags.Depth : s_state.s_vClrFlag;
    }

    /// <summary>Puts the back camera behind the render camera, with the same view.</summary>
    public static void SyncBackCamera()
    {
        var render = s_state.Render;
        var back = s_state.s_pBackCamera;
        if (!render || !back) return;
        back.Transform.Position = render.Transform.Position + s_offset;
        back.Transform.Rotation = render.Transform.Rotation;
        // The picture is stretched over the render camera's viewport, which on a pad lies between two bars.
        back.Aspect = render.Aspect;
    }

    /// <summary>Does nothing.</summary>
    public static void Clear() { }

    static void SetUp(Camera render)
    {
        // The director may have changed its camera while the blur was on.
        if (isBlurred && s_state.Render) s_state.Render.ClearFlags = s_state.s_vClrFlag;
        if (s_state.s_pBlur) s_state.s_pBlur.Enabled = false;

        s_state.Render = render;
        s_state.s_vClrFlag = render.ClearFlags;
        var blur = (SyncBlur)EngineUtils.GetAddComponent(render, typeof(SyncBlur))!;
        blur.Enabled = false;
        blur.DownSampleNum = 0;
        blur.BlurSpreadSize = 1.28f;
        blur.BlurIterations = 5;
        blur.m_BlurMaterial = ScreenBlurHelper.staticBlurMat;
        s_state.s_pBlur = blur;
    }

    static void Reduce(SyncBlur blur, ScreenBlurHelper.SetType level)
    {
        blur.isLowLOD = level >= ScreenBlurHelper.SetType._LOW_SAMPLE_2;
        if (level == ScreenBlurHelper.SetType._SET_TYPE_NONE) return;
        blur.BlurIterations = 1;
        blur.DownSampleNum = 3;
        blur.BlurSpreadSize = 2;
    }
}
