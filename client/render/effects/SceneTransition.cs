using System;
using Engine;
using KZ;
using Veltra.Framework;

/// <summary>
/// Shows the change from one scene to another. Sits beside the main camera: its picture at the start of the transition is kept,
/// blurred, and mixed with the live one. Meanwhile a second camera draws the player's characters on top, so that they stay sharp.
/// </summary>
public sealed class SceneTransition : ScriptComponent, IImageEffect
{
    public enum EWayToControl
    {
        /// <summary>The component uses the time since the start.</summary>
        SelfControl,

        /// <summary>It uses <see cref="Percent"/>.</summary>
        OutsideCall,
    }

    const string LayerName = "BattleChar_Left", TweenName = "__SceneTransition";
    const int Blur = 0, Mix = 1;

    /// <summary>The most that a running tween sets: only its end finishes the transition, although some eases overshoot before.</summary>
    const float AlmostDone = 0.9999f;

    static readonly PropertyId s_blurSize = "_BlurSize", s_range = "_Range", s_rangeColor = "_RangeColor", s_rotate = "_Rotate";
    static readonly PropertyId s_oldScene = "_OldSceneTex", s_mask = "_MaskTex", s_useRangeTexture = "_UseRangeTex";
    static readonly PropertyId s_rangeTexture = "_RangeTex", s_percent = "_TransPercent";

    public EWayToControl WayToControl;
    public Ease TweenEaseType;
    public float Duration = 2;
    public Material? sceneTransMat;

    /// <summary>The radius of the old picture's blur, in pixels.</summary>
    public float BlurSize;

    /// <summary>The width of the band between the pictures, as a share of the mask's values. It shows the texture or else the colour.</summary>
    public float Range;

    public Color RangeColor;

    /// <summary>Turns the mask by a quarter.</summary>
    public bool Rotate;

    /// <summary>The new picture appears where this is dark first. Without one the material's own is used.</summary>
    public Texture? MaskTex;

    public Texture? RangeTex;

    float m_percent, m_timeElapsed;
    bool _initialized, m_isInTranstion, _photographs;
    Material? m_mat;
    RenderTexture? m_lastSceneRT;
    Camera? m_mainCam, m_playerCam;

    /// <summary>What the main camera sees outside of its renders.</summary>
    LayerMask m_cullingMaskOrigin;

    int m_PlayerLayerMask;
    Action? m_onStartTransition, m_onEndTransition;

    /// <summary>The callbacks of the transition that is running or will begin in the next frame. Null when there is none.</summary>
    Callbacks? _due;

    /// <summary>
    /// From 0 to 1. A value between them starts a transition if none is running, and 1 finishes it. The callbacks are those of the last
    /// <see cref="StartTransition"/>.
    /// </summary>
    public float Percent
    {
        get => m_percent;
        set
        {
            if (float.IsNaN(value)) return;
            m_percent = Maths.Clamp01(value);
            if (m_percent is > 0 and < 1 && !m_isInTranstion)
            {
                Initialize();
                Begin();
            }
            else if (m_percent == 1 && m_isInTranstion) Finish();
        }
    }

    /// <summary>
    /// Runs a transition of <see cref="Duration"/> seconds. Ignored while one is running. On an inactive object, such as a camera that another
    /// one has replaced, there is nothing to show, and both callbacks are called at once. If the object becomes inactive before the end, what
    /// is still due of them is called in the next frame.
    /// </summary>
    public void StartTransition(Action? onStart, Action? onEnd)
    {
        if (m_isInTranstion || _initialized && (!m_mat || !m_mainCam)) return;
        m_onStartTransition = onStart;
        m_onEndTransition = onEnd;
        if (!Object.ActiveInScene)
        {
            m_onStartTransition?.Invoke();
            m_onEndTransition?.Invoke();
            return;
        }
        Enabled = true;
        StopTween();
        _due = new(onStart, onEnd);
        ITweenHelper.TickValue(Object, Duration, 0, 1, Tick, () => Percent = 1, TweenEaseType, TweenName);
        Begin();
    }

    protected override void CreateStep() => Enabled = false;

    protected override void StartStep() => Initialize();

    protected override void FrameStep()
    {
        if (!m_isInTranstion || WayToControl != EWayToControl.SelfControl) return;
        m_timeElapsed += Time.Delta;
        if (m_timeElapsed >= Duration) Finish();
    }

    protected override void DisableStep()
    {
        var callbacks = _due;
        _due = null;
        Restore();
        // If it is switched off by itself or destroyed, no callback runs.
        if (callbacks is null || Object.ActiveInScene) return;
        // Two posts, so that the second callback is called even if the first one fails.
        MainThread.Post(() => { if (this) callbacks.CallStart(); });
        MainThread.Post(() => { if (this) callbacks.CallEnd(); });
    }

    protected override void DestroyStep()
    {
        if (m_playerCam) SceneObject.Destroy(m_playerCam.Object);
    }

    public void DrawEffect(RenderTexture source, RenderTexture? destination)
    {
        if (_photographs) Graphics.Blit(source, m_lastSceneRT);
        if (!m_mat || !m_isInTranstion) return;
        var blurred = RenderTexture.GetTemporary(source.Width, source.Height);
        blurred.Name = "BlurRT";
        m_mat.SetFloat(s_blurSize, BlurSize);
        Graphics.Blit(m_lastSceneRT, blurred, m_mat, Blur);
        SetLook(m_mat);
        m_mat.SetTexture(s_oldScene, blurred);
        Graphics.Blit(source, destination, m_mat, Mix);
        RenderTexture.ReleaseTemporary(blurred);
    }

    void SetLook(Material material)
    {
        material.SetFloat(s_range, Range);
        material.SetColor(s_rangeColor, RangeColor);
        material.SetFloat(s_rotate, Rotate ? 1 : 0);
        if (MaskTex) material.SetTexture(s_mask, MaskTex);
        material.SetFloat(s_useRangeTexture, RangeTex ? 1 : 0);
        if (RangeTex) material.SetTexture(s_rangeTexture, RangeTex);
        var elapsed = Duration > 0 ? m_timeElapsed / Duration : 1;
        material.SetFloat(s_percent, WayToControl == EWayToControl.SelfControl ? elapsed : m_percent);
    }

    /// <summary>Done once, at the first start step or the first value for <see cref="Percent"/>. If it fails, there are no transitions.</summary>
    void Initialize()
    {
        if (_initialized) return;
        _initialized = true;
        var main = Camera.Main;
        if (!sceneTransMat || !main)
        {
            Log.Error($"'{GOUtil.GetAllPath(Object)}': a scene transition needs {(sceneTransMat ? "a main camera" : "a material")}; it stays off");
            Enabled = false;
            return;
        }
        m_mainCam = main;
        m_PlayerLayerMask = 1 << Layers.Find(LayerName);
        m_mat = sceneTransMat;
    }

    void Begin()
    {
        // On an inactive object nobody would see it, and nothing would end it.
        if (!m_mainCam || !Object.ActiveInScene) return;
        Enabled = true;
        if (!m_playerCam)
        {
            var o = new SceneObject("PlayerCamera");
            // At the root of the main camera's scene, which may be kept. Below that camera it would be copied with it.
            o.Transform.SetParent(m_mainCam.Transform);
            o.Transform.SetParent(null);
            m_playerCam = o.Add<Camera>();
        }
        m_playerCam.Object.SetActive(true);
        MatchPlayerCamera();
        Camera.BeforeCull += HidePlayer;
        Camera.BeforeRender += ShowPlayer;
        TakePhotograph(m_mainCam);
        m_timeElapsed = 0;
        m_isInTranstion = true;
        var callbacks = _due ??= new(m_onStartTransition, m_onEndTransition);
        callbacks.CallStart();
        // The callback may have switched it off, for instance by replacing the main camera.
        if (!m_isInTranstion) callbacks.CallEnd();
    }

    /// <summary>
    /// Leaves the player's characters out of the main camera's picture. The mask is changed for no longer than that takes, because others may
    /// copy the camera.
    /// </summary>
    void HidePlayer(Camera camera)
    {
        if (camera != m_mainCam) return;
        // Not earlier, because now everything that moves or zooms the main camera has run.
        if (m_isInTranstion) MatchPlayerCamera();
        m_cullingMaskOrigin = camera.CullingMask;
        camera.CullingMask = m_cullingMaskOrigin & ~m_PlayerLayerMask;
    }

    void ShowPlayer(Camera camera)
    {
        if (camera == m_mainCam) camera.CullingMask = m_cullingMaskOrigin;
    }

    /// <summary>The main camera's view, with nothing but the player's characters, over its picture.</summary>
    void MatchPlayerCamera()
    {
        if (!m_playerCam || !m_mainCam) return;
        m_playerCam.CopyFrom(m_mainCam);
        m_playerCam.CullingMask = m_PlayerLayerMask;
        m_playerCam.ClearFlags = ClearFlags.Depth;
        m_playerCam.Depth = m_mainCam.Depth + 1;
    }

    /// <summary>
    /// Keeps the picture as <see cref="DrawEffect"/> gets it. Later effects then change the old and the new scene alike.
    /// </summary>
    void TakePhotograph(Camera camera)
    {
        var (target, viewport) = (camera.TargetTexture, camera.Viewport);
        var (width, height) = (camera.PixelWidth, camera.PixelHeight);
        m_lastSceneRT = RenderTexture.GetTemporary(width, height);
        m_lastSceneRT.Name = "LastSceneRT";
        var picture = RenderTexture.GetTemporary(width, height, 24);
        camera.TargetTexture = picture;
        camera.Viewport = new(0, 0, 1, 1);
        _photographs = true;
        camera.Render();
        _photographs = false;
        camera.TargetTexture = target;
        camera.Viewport = viewport;
        RenderTexture.ReleaseTemporary(picture);
    }

    void Tick(float value) => Percent = MathF.Min(value, AlmostDone);

    void Finish()
    {
        var callbacks = _due;
        Restore();
        Enabled = false;
        // Last, because it may raise an error or start the next transition.
        callbacks?.CallEnd();
    }

    /// <summary>Puts everything back as it was before the transition, if one is running.</summary>
    void Restore()
    {
        StopTween();
        if (!m_isInTranstion) return;
        m_isInTranstion = false;
        m_timeElapsed = m_percent = 0;
        Camera.BeforeCull -= HidePlayer;
        Camera.BeforeRender -= ShowPlayer;
        if (m_playerCam) m_playerCam.Object.SetActive(false);
        RenderTexture.ReleaseTemporary(m_lastSceneRT);
        m_lastSceneRT = null;
    }

    void StopTween() => Tweens.Stop(Object, ITweenHelper.ValueTo + TweenName);

    /// <summary>The callbacks of one transition. Each is called once, however often it is asked for.</summary>
    sealed class Callbacks(Action? start, Action? end)
    {
        Action? _start = start, _end = end;

        public void CallStart() => Call(ref _start);
        public void CallEnd() => Call(ref _end);

        static void Call(ref Action? callback)
        {
            var due = callback;
            callback = null;
            due?.Invoke();
        }
    }
}
