using System;
using Engine;

namespace Reel;

/// <summary>
/// The one camera rig of a scene through which cutscenes are seen. Its object is moved; the render camera hangs below it and draws
/// in place of the game's camera.
/// </summary>
public sealed partial class DirectorCamera : ScriptComponent, IDirectableCamera
{
    /// <summary>The share of the way covered in a second at a damping of 1.</summary>
    public const float MAX_DAMP = 3;

    enum EnableType { None, _SwitchCam, _CreateCam }

    /// <summary>What belongs to the scene's director. It is dropped with it, so that the next scene begins disabled.</summary>
    sealed class Rig
    {
        public DirectorCamera? _current;
        public Camera? _cam;
        public GameCamera? gameCamera;
        public IDirectableCamera? lastTargetShot;
        public bool matchMainTransformWhenActive, isEnabled;
        public EnableType _eEnableType;
        public Vector3 _vLastCamPosition;
        public Quaternion _vLastCamRot = Quaternion.Identity;
        public readonly Noise noise = new();
    }

    /// <summary>Called when the director turns to another shot.</summary>
    public static Action<IDirectableCamera>? OnCut;

    public static Action? OnActivate, OnDeactivate;

    static Rig s_rig = new();

    [Saved] bool _matchMainWhenActive = true, _setMainWhenActive = true, _autoHandleActiveState = true;
    [Saved] bool _ignoreFOVChanges, _dontDestroyOnLoad;

    /// <summary>The render camera from before the first <see cref="SwitchCam"/>.</summary>
    Camera? _pInitCam;

    static DirectorCamera() => Game.Ended += static () =>
    {
        s_rig = new();
        OnCut = null;
        OnActivate = OnDeactivate = null;
    };

    /// <summary>The scene's director camera; made on first use.</summary>
    public static DirectorCamera current
    {
        get
        {
            if (!s_rig._current) s_rig._current = SceneObject.FindFirst<DirectorCamera>();
            if (!s_rig._current) s_rig._current = new SceneObject("★ Director Camera Root").Add<DirectorCamera>();
            return s_rig._current;
        }
    }

    /// <summary>The render camera; null until the director has been enabled.</summary>
    public static Camera? cam { get => s_rig._cam; set => s_rig._cam = value; }

    /// <summary>As <see cref="cam"/>, but makes the director first.</summary>
    public static Camera? renderCamera => current ? cam : null;

    /// <summary>The camera that the director replaces.</summary>
    public static GameCamera? gameCamera { get => s_rig.gameCamera; set => s_rig.gameCamera = value; }

    public static bool isEnabled => s_rig.isEnabled;

    /// <summary>Whether enabling copies the game camera's settings.</summary>
    public static bool matchMainWhenActive { get => current._matchMainWhenActive; set => current._matchMainWhenActive = value; }

    /// <summary>Whether <see cref="Enable"/> moves the director to the game camera.</summary>
    public static bool matchMainTransformWhenActive
    {
        get => s_rig.matchMainTransformWhenActive;
        set => s_rig.matchMainTransformWhenActive = value;
    }

    /// <summary>Whether the render camera is tagged as the main camera while the director is enabled.</summary>
    public static bool setMainWhenActive { get => current._setMainWhenActive; set => current._setMainWhenActive = value; }

    /// <summary>Whether enabling and disabling switch the render camera's object.</summary>
    public static bool autoHandleActiveState { get => current._autoHandleActiveState; set => current._autoHandleActiveState = value; }

    public static bool ignoreFOVChanges { get => current._ignoreFOVChanges; set => current._ignoreFOVChanges = value; }
    public static bool dontDestroyOnLoad { get => current._dontDestroyOnLoad; set => current._dontDestroyOnLoad = value; }

    public static Vector3 position { get => current.Transform.Position; set => current.Transform.Position = value; }
    public static Quaternion rotation { get => current.Transform.Rotation; set => current.Transform.Rotation = value; }

    /// <summary>The size of an orthographic render camera, else its field of view; 0 without one.</summary>
    public static float fieldOfView
    {
        get => cam ? cam.Lens : 0;
        set
        {
            if (cam && !ignoreFOVChanges) cam.Lens = value;
        }
    }

    [Saved] public float focalPoint { get; set; }
    [Saved] public float focalRange { get; set; }

    Camera? IDirectableCamera.cam => cam;
    Vector3 IDirectableCamera.position { get => position; set => position = value; }
    Quaternion IDirectableCamera.rotation { get => rotation; set => rotation = value; }
    float IDirectableCamera.fieldOfView { get => fieldOfView; set => fieldOfView = value; }

    /// <summary>Records where the director stands. Shots are relative to this transform.</summary>
    public static void RefreshLastCamTransform()
    {
        s_rig._vLastCamPosition = position;
        s_rig._vLastCamRot = rotation;
    }

    public static void ResetCamTransformPosition() => s_rig._vLastCamPosition = Vector3.Zero;

    public static void ResetCamTransformRot() => s_rig._vLastCamRot = Quaternion.Identity;

    protected override void CreateStep()
    {
        if (s_rig._current && s_rig._current != this)
        {
            SceneObject.DestroyNow(Object);
            return;
        }
        s_rig._current = this;
        if (_dontDestroyOnLoad) SceneObject.KeepAcrossScenes(Object);
        Disable();
    }

    protected override void DestroyStep()
    {
        if (ReferenceEquals(s_rig._current, this)) s_rig = new();
    }
}
