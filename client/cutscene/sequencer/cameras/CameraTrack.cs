using System;
using Engine;
using KZ;
using Reel.ActionClips;

namespace Reel;

/// <summary>Lets the director camera follow the track's shots, and blends from the game camera and back.</summary>
public sealed class CameraTrack : CutsceneTrack
{
    public EaseType interpolation = EaseType.QuarticInOut;

    /// <summary>The seconds in which the letterbox appears and disappears.</summary>
    public float cineBoxFadeTime = 0.5f;

    /// <summary>Above 0 the camera follows a moving shot with a lag.</summary>
    public float appliedSmoothing;

    /// <summary>The camera to return to in place of the game camera.</summary>
    public Camera? exitCameraOverride;

    /// <summary>Whether the picture begins with the main camera's settings.</summary>
    public bool CopyPropFromMainCamera;

    /// <summary>Whether the director begins at the main camera's place, to which the shots are then relative.</summary>
    public bool CopyTransFromMainCamera;

    [Saved("startTimeOffset")] float _startTimeOffset;
    [Saved("endTimeOffset")] float _endTimeOffset;
    [Saved("blendIn")] float _blendIn;
    [Saved("blendOut")] float _blendOut;

    static CameraTrack? s_active;

    /// <summary>The game camera, while the override replaces it.</summary>
    GameCamera? entryCamera;

    CameraShot? firstShot, lastShot;

    /// <summary>Where the director stood before the track, and what it saw.</summary>
    (Vector3 Position, Quaternion Rotation, float FieldOfView) _entryView;

    static CameraTrack() => Game.Ended += static () => s_active = null;

    /// <summary>The track that drives the director camera.</summary>
    public static CameraTrack? activeCameraTrack => s_active;

    /// <summary>The shot that was entered last.</summary>
    public CameraShot? currentShot { get; internal set; }

    public override float startTime
    {
        get => _startTimeOffset;
        set => _startTimeOffset = Maths.Clamp(value, 0, base.endTime / 2);
    }

    public override float endTime
    {
        get => base.endTime - _endTimeOffset;
        set => _endTimeOffset = Maths.Clamp(base.endTime - value, 0, base.endTime / 2);
    }

    /// <summary>Reaches from the track's start into its first shot.</summary>
    public override float blendIn
    {
        get => _blendIn == 0 || !firstShot ? 0 : firstShot.startTime - startTime + _blendIn;
        set => _blendIn = value;
    }

    /// <summary>Reaches from within its last shot to the track's end.</summary>
    public override float blendOut
    {
        get => _blendOut == 0 || !lastShot ? 0 : endTime - lastShot.endTime + _blendOut;
        set => _blendOut = value;
    }

    public override string info => $"Game Blend In {_blendIn} / Out {_blendOut}";

    protected override void OnEnter()
    {
        s_active = this;
        firstShot = clips.Find(clip => clip is CameraShot && clip.startTime >= startTime) as CameraShot;
        lastShot = clips.FindLast(clip => clip is CameraShot && clip.endTime <= endTime + Cutscene.TimeTolerance) as CameraShot;
        currentShot = firstShot;
        if (exitCameraOverride) exitCameraOverride.Object.SetActive(false);
        DirectorCamera.matchMainWhenActive = CopyPropFromMainCamera;
        DirectorCamera.matchMainTransformWhenActive = CopyTransFromMainCamera;
        Enable();
    }

    protected override void OnUpdate(float time, float previousTime)
    {
        if (s_active != this) return;
        if (cineBoxFadeTime > 0) DirectorGUI.UpdateLetterbox(GetTrackWeight(time, cineBoxFadeTime));
        if (exitCameraOverride) ChooseGameCamera(exitCameraOverride, time);

        var shot = currentShot;
        var weight = GetTrackWeight(time);
        IDirectableCamera? source = null;
        if (shot && shot != firstShot && shot.EasesFromPrevious(startTime + time))
        {
            source = shot.previousCamera;
            weight *= shot.GetClipWeight(startTime + time - shot.startTime);
        }
        DirectorCamera.Update(source, shot ? shot.targetShot : null, interpolation, weight, appliedSmoothing);
    }

    protected override void OnExit()
    {
        if (s_active != this) return;
        Leave();
        if (currentShot && currentShot.RemainOffsetOnExit) DirectorCamera.RefreshLastCamTransform();
    }

    protected override void OnReverseEnter()
    {
        if (s_active) return;
        s_active = this;
        Enable();
    }

    protected override void OnReverse()
    {
        if (s_active == this) Leave();
    }

    protected override void OnInterrupt()
    {
        if (s_active != this) return;
        RestoreGameCamera();
        Leave();
        DirectorGUI.UpdateLetterbox(0);
        // In a battle the director goes on drawing, so it must not stay in the middle of the movement.
        if (!DirectorCamera.isEnabled) return;
        (DirectorCamera.position, DirectorCamera.rotation, DirectorCamera.fieldOfView) = _entryView;
    }

    void Enable()
    {
        DirectorCamera.Enable();
        _entryView = (DirectorCamera.position, DirectorCamera.rotation, DirectorCamera.fieldOfView);
        if (!firstShot) return;
        if (firstShot.ResetCameraPositionOnEnter) DirectorCamera.ResetCamTransformPosition();
        if (firstShot.ResetCameraRotateOnEnter) DirectorCamera.ResetCamTransformRot();
    }

    static void Leave()
    {
        s_active = null;
        DirectorCamera.Disable();
    }

    /// <summary>Once the view has left the game camera, the override takes that one's place.</summary>
    void ChooseGameCamera(Camera replacement, float time)
    {
        if (time > blendIn)
        {
            if (!entryCamera) entryCamera = DirectorCamera.gameCamera;
            DirectorCamera.gameCamera = EngineUtils.GetAddComponent(replacement, typeof(GameCamera)) as GameCamera;
        }
        else RestoreGameCamera();
    }

    void RestoreGameCamera()
    {
        if (!entryCamera) return;
        DirectorCamera.gameCamera = entryCamera;
        entryCamera = null;
    }
}
