using System;
using Engine;

namespace Reel.ActionClips;

/// <summary>Shows what a shot camera of the template sees. Curves can move that camera and its lens.</summary>
public sealed class CameraShot : DirectorActionClip
{
    public enum BlendInEffectType { None, FadeIn, CrossDissolve, EaseIn }

    public enum BlendOutEffectType { None, FadeOut }

    public BlendInEffectType blendInEffect;
    public BlendOutEffectType blendOutEffect;

    /// <summary>How much the picture shakes as from a hand-held camera; 0 to 1.</summary>
    public float steadyCamEffect;

    /// <summary>For a track's last shot: whether the place where it leaves the director is recorded for later shots.</summary>
    public bool RemainOffsetOnExit;

    /// <summary>For a track's first shot: whether all shots are absolute, not relative to where the director starts.</summary>
    public bool ResetCameraRotateOnEnter, ResetCameraPositionOnEnter;

    const float LeastFieldOfView = 0.01f, MostFieldOfView = 170;

    /// <summary>The seconds in which the shake swells and dies away.</summary>
    const float NoiseBlend = 1;

    [Saved("length")] float _length = 5;
    [Saved("blendIn")] float _blendIn;
    [Saved("blendOut")] float _blendOut;
    [Saved("targetShot")] ShotCamera? _targetShot;

    /// <summary>The overlay's colour before this shot.</summary>
    Color lastFadeColor;

    CameraShot? previousShot;

    /// <summary>Setting another camera removes the curves, which were made for the old one.</summary>
    public ShotCamera? targetShot
    {
        get => _targetShot;
        set
        {
            if (_targetShot == value) return;
            _targetShot = value;
            foreach (var parameter in animationData.animatedParameters ?? []) parameter.Reset();
        }
    }

    public override float length { get => _length; set => _length = value; }
    public override float blendIn { get => blendInEffect == BlendInEffectType.None ? -1 : _blendIn; set => _blendIn = value; }
    public override float blendOut { get => blendOutEffect == BlendOutEffectType.None ? -1 : _blendOut; set => _blendOut = value; }
    public override SceneObject? actor => _targetShot ? _targetShot.Object : base.actor;
    public override bool isValid => _targetShot;
    public override string info => _targetShot ? _targetShot.Name : "No Shot Selected";

    /// <summary>The shot camera's place below its parent.</summary>
    [Animated]
    public Vector3 position
    {
        get => _targetShot ? _targetShot.Transform.LocalPosition : Vector3.Zero;
        set
        {
            if (_targetShot) _targetShot.Transform.LocalPosition = value;
        }
    }

    /// <summary>In degrees.</summary>
    [Animated]
    public Vector3 rotation
    {
        get => _targetShot ? _targetShot.Transform.LocalEulerAngles : Vector3.Zero;
        set
        {
            if (_targetShot) _targetShot.Transform.LocalEulerAngles = value;
        }
    }

    /// <summary>The size of an orthographic shot camera, else its field of view.</summary>
    [Animated]
    public float fieldOfView
    {
        get => _targetShot ? _targetShot.fieldOfView : 60;
        set
        {
            if (_targetShot) _targetShot.fieldOfView = Maths.Clamp(value, LeastFieldOfView, MostFieldOfView);
        }
    }

    [Animated]
    public float focalPoint
    {
        get => _targetShot ? _targetShot.focalPoint : 10;
        set
        {
            if (_targetShot) _targetShot.focalPoint = Math.Max(value, 0);
        }
    }

    [Animated]
    public float focalRange
    {
        get => _targetShot ? _targetShot.focalRange : 15;
        set
        {
            if (_targetShot) _targetShot.focalRange = Math.Max(value, 0);
        }
    }

    /// <summary>The camera of the shot before this one; null for the track's first, which finds itself as the current one.</summary>
    internal ShotCamera? previousCamera => previousShot && previousShot != this ? previousShot.targetShot : null;

    /// <summary>Whether the view eases from the previous shot at that time of the cutscene.</summary>
    internal bool EasesFromPrevious(float time) =>
        blendInEffect == BlendInEffectType.EaseIn && time > 0 && time >= startTime && time <= endTime;

    protected override void OnEnter()
    {
        if (parent is CameraTrack track)
        {
            previousShot = track.currentShot;
            track.currentShot = this;
        }
        lastFadeColor = DirectorGUI.fadeColor;
        DirectorGUI.UpdateFade(Color.Clear);
    }

    protected override void OnUpdate(float time, float previousTime)
    {
        if (time != previousTime && steadyCamEffect > 0) DirectorCamera.ApplyNoise(steadyCamEffect, GetClipWeight(time, NoiseBlend));

        if (blendInEffect == BlendInEffectType.FadeIn)
        {
            if (time <= blendIn) Darken(time);
            else if (time < length - blendOut) DirectorGUI.UpdateFade(Color.Clear);
        }
        if (blendOutEffect == BlendOutEffectType.FadeOut)
        {
            if (time >= length - blendOut) Darken(time);
            else if (time > blendIn) DirectorGUI.UpdateFade(Color.Clear);
        }
        if (blendInEffect == BlendInEffectType.CrossDissolve && previousCamera) Dissolve(previousCamera, time);
    }

    protected override void OnReverse()
    {
        DirectorGUI.UpdateFade(lastFadeColor);
        DirectorGUI.UpdateDissolve(null, 0);
        if (parent is CameraTrack track) track.currentShot = previousShot;
    }

    protected override void OnInterrupt()
    {
        DirectorGUI.UpdateFade(Color.Clear);
        DirectorGUI.UpdateDissolve(null, 0);
        if (steadyCamEffect > 0) DirectorCamera.ApplyNoise(steadyCamEffect, 0);
    }

    protected override void OnRootEnabled() => MoveDynamicCamera(force: true);
    protected override void OnRootUpdated(float time, float previousTime) => MoveDynamicCamera(force: false);
    protected override void OnRootDisabled() => MoveDynamicCamera(force: true);

    protected override void OnAfterValidate()
    {
        SetParameterEnabled("position", !_targetShot || !_targetShot.dynamicController.controlsPosition);
        SetParameterEnabled("rotation", !_targetShot || !_targetShot.dynamicController.controlsRotation);
        SetParameterEnabled("fieldOfView", true);
    }

    void MoveDynamicCamera(bool force)
    {
        if (_targetShot) _targetShot.dynamicController.Update(_targetShot.Transform, force);
    }

    /// <summary>Covers the picture with black: fully at a clip weight of 0, not at all at 1.</summary>
    void Darken(float time) =>
        DirectorGUI.UpdateFade(new(0, 0, 0, Easing.Ease(EaseType.QuadraticInOut, 1, 0, GetClipWeight(time))));

    /// <summary>Lets the previous shot's picture disappear over the new one.</summary>
    void Dissolve(ShotCamera previous, float time)
    {
        if (time > blendIn) DirectorGUI.UpdateDissolve(null, 0);
        else
        {
            var completion = Easing.Ease(EaseType.QuadraticInOut, 0, 1, GetClipWeight(time));
            DirectorGUI.UpdateDissolve(previous.GetRenderTexture(Screen.Width, Screen.Height), completion);
        }
    }
}
