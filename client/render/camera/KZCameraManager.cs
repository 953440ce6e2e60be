using System.Collections.Generic;
using Engine;
using Reel;

namespace KZ;

/// <summary>
/// Decides which camera the game looks through. Once set up, the director's copy of the main camera draws; the main camera itself is
/// deactivated, and only its transform is still moved. The level state drops the manager when it leaves a level.
/// </summary>
public sealed partial class KZCameraManager : SingletonPtr<KZCameraManager>
{
    public const string EffectCameraPath = "BundleResources/Camera/BattleEffectCam.prefab";
    const string EffectLayer = "BattleEffect";

    /// <summary>Static, because the player's choice must outlast the manager of one level.</summary>
    static bool _isOpenPostProcessing = true;

    /// <summary>The level's main camera.</summary>
    public Camera? m_pCurMainCamera;

    /// <summary>True while a camera effect moves the main camera.</summary>
    public bool m_bIsMovingCamera;

    public KZCameraType m_eCamType;
    public PostVolume? m_pPostProcessing;
    public bool m_bIsFollowHero = true;
    public bool m_bIsPauseFollow;

    /// <summary>True once the level follow or the debug camera has been set up.</summary>
    bool _bIsInit;

    Camera? _pBattleCam, _pDebugBattleCam;
    Transform? _tDirectorCamTrans;

    static KZCameraManager() => Game.Ended += static () => _isOpenPostProcessing = true;

    /// <summary>In the order of registration.</summary>
    public List<KZCameraAgent> AgentList { get; } = [];

    public bool IsOpenPostProcessing
    {
        get => _isOpenPostProcessing;
        set
        {
            _isOpenPostProcessing = value;
            if (!m_pPostProcessing && Camera.Main) m_pPostProcessing = Camera.Main.Get<PostVolume>();
            if (m_pPostProcessing) m_pPostProcessing.Enabled = value;
        }
    }

    Camera? ViewingCamera => KZBattleStatus.isInBattle ? _pBattleCam : m_pCurMainCamera;

    /// <summary>For the scripts, once in a scene: widens the main camera's view on a pad, then sets the director up.</summary>
    public static void InitCamera()
    {
        var main = Camera.Main;
        if (main && KZScreenAdapter.isPad) main.Lens /= KZScreenAdapter.GetRealScreenAspectScale();
        getInstance.CreateReelCamera();
    }

    public void RegCameraAgent(KZCameraAgent agent)
    {
        AgentList.Add(agent);
        RegCameraAgent(agent.m_pCamera, agent.m_bIsFollowHero, agent.m_eCamType);
    }

    /// <summary>A level camera becomes the main camera, any other the battle camera.</summary>
    public void RegCameraAgent(Camera? camera, bool isFollowHero, KZCameraType camType)
    {
        if (camType != KZCameraType._E_CAM_LEVEL)
        {
            _pBattleCam = camera;
            return;
        }
        if (m_pCurMainCamera) Logger.LogLine("Here Come the new Cam");
        m_pCurMainCamera = camera;
        m_bIsFollowHero = isFollowHero;
        m_eCamType = camType;
    }

    /// <summary>The camera that the agent has registered stays set.</summary>
    public void UnRegAgent(KZCameraAgent agent) => AgentList.Remove(agent);

    public Vector2 GetUICenter() => new(Screen.Width * 0.5f, Screen.Height * 0.5f);

    /// <param name="point">Screen pixels, and as z the distance from the camera. Without a camera it is returned unchanged.</param>
    public Vector3 CastUIPosToWorldPos(Vector3 point) => ViewingCamera ? ViewingCamera.ScreenToWorld(point) : point;

    /// <summary>Returns screen pixels, or the unchanged point without a camera.</summary>
    public Vector3 CastWorldToUIPos(Vector3 point) => ViewingCamera ? ViewingCamera.WorldToScreen(point) : point;

    /// <summary>Sets the director up on the scene's main camera, unless the manager has a main camera already.</summary>
    public void CreateReelCamera()
    {
        if (m_pCurMainCamera) return;
        var main = Camera.Main;
        if (!main)
        {
            Logger.LogErr("CreateReelCamera: the scene has no main camera");
            return;
        }
        m_pCurMainCamera = main;
        main.ClearFlags = ClearFlags.Color;
        var render = HandOverToDirector(main);
        render.Transform.Position = main.Transform.Position;
        render.Transform.Rotation = main.Transform.Rotation;
        CreateBattleEffectCamera();
        DirectorCamera.current.Object.Add<DirectCameraSync>();
    }

    /// <summary>Puts an inactive camera below the render camera, which draws only the battle effects' layer over the frame.</summary>
    public void CreateBattleEffectCamera()
    {
        var render = DirectorCamera.renderCamera;
        if (!render) return;
        var holder = ResourcesLoad.LoadInstantiate(EffectCameraPath);
        if (!holder) return;
        holder.Name = "BattleEffectCam";
        holder.Transform.SetParent(render.Transform, false);
        holder.Transform.LocalPosition = Vector3.Zero;
        holder.SetActive(false);

        var camera = holder.Get<Camera>();
        if (!camera) return;
        var layer = Layers.Find(EffectLayer);
        var effects = layer < 0 ? 0 : 1 << layer;
        camera.CopyFrom(render);
        camera.ClearFlags = ClearFlags.Nothing;
        camera.CullingMask = effects;
        if (_pDebugBattleCam) _pDebugBattleCam.CullingMask &= ~effects;
    }

    /// <summary>In a debug battle: sets the director up at the first call, and later keeps that camera the one that draws.</summary>
    public void TryEnableDebugCam()
    {
        if (!KZBattleStatus.isDebugBattle) return;
        if (!_bIsInit)
        {
            SetUpDebugCamera();
            return;
        }
        var other = DirectorCamera.cam;
        if (!_pDebugBattleCam || !other || other == _pDebugBattleCam || !other.Object.Active) return;
        _pDebugBattleCam.Object.SetActive(true);
        other.Object.SetActive(false);
        DirectorCamera.cam = _pDebugBattleCam;
    }

    void SetUpDebugCamera()
    {
        var main = m_pCurMainCamera ? m_pCurMainCamera : Camera.Main;
        if (!main) return;
        _bIsInit = true;
        _pDebugBattleCam = HandOverToDirector(main);
        _tDirectorCamTrans = DirectorCamera.current.Transform;
        CreateBattleEffectCamera();
        DirectorCamera.gameCamera = null;
    }

    /// <summary>Lets the director draw in place of the camera, and returns its render camera.</summary>
    Camera HandOverToDirector(Camera main)
    {
        main.DepthTexture = true;

        // The director copies the camera with its agent, and the copied agent registers itself as the main camera.
        var registered = m_pCurMainCamera;
        var followsHero = m_bIsFollowHero;
        var type = m_eCamType;
        var copy = DirectorCamera.EnableWithCam(main);
        m_pCurMainCamera = registered;
        m_bIsFollowHero = followsHero;
        m_eCamType = type;
        if (copy) SceneObject.DestroyNow(copy.Get<KZCameraAgent>());

        var render = DirectorCamera.cam!;
        m_pPostProcessing = render.Get<PostVolume>();
        if (m_pPostProcessing) m_pPostProcessing.Enabled = _isOpenPostProcessing;
        return render;
    }
}
