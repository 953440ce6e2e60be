using System;
using System.Collections.Generic;
using Engine;

namespace Reel.ActionClips;

/// <summary>
/// Switches an effect of post-processing on for its time and moves the effect's parameters along curves. It acts on the one volume that
/// <see cref="CPostProcessDefine"/> knows.
/// </summary>
/// <typeparam name="TParameter">The parameters that the clip can move.</typeparam>
public abstract class PostProcessClip<TSetting, TParameter>() : TimedClip(2), ISavedHooks
    where TSetting : PostSetting
    where TParameter : struct, Enum
{
    /// <summary>How templates write one moved parameter.</summary>
    sealed class SavedParameter
    {
        public TParameter setting;
        public float from, to;
        public Vector3 fromVector, toVector;
        public Curve? curve;
    }

    /// <summary>
    /// Leaves the effect on after the clip. An effect that the game always shows needs this, and values that end where the game has them.
    /// </summary>
    public bool IsRemain;

    // Parallel arrays: the parameter, its numbers or vectors at the start and end, and its curve. Without a curve the end applies at once.
    [NotSaved] public TParameter[] settings = [];
    [NotSaved] public float[] startValues = [], stopValues = [];
    [NotSaved] public Vector3[] startVectors = [], stopVectors = [];
    [NotSaved] public Curve?[] curves = [];

    [Saved("parameters")] List<SavedParameter> _saved = [];

    public override string info => GetType().Name;

    /// <summary>The effect in the volume's own profile. Null without a volume, while that is off, or when it lacks the effect.</summary>
    static TSetting? Setting
    {
        get
        {
            var volume = CPostProcessDefine.GetPostProcessPtr();
            var profile = volume ? volume.Profile : null;
            return profile ? profile.Get<TSetting>() : null;
        }
    }

    // Without LINQ, which the runtime would compile for each kind of parameter in the middle of a skill.
    void ISavedHooks.BeforeSave()
    {
        _saved = [];
        for (var i = 0; i < settings.Length; i++)
        {
            _saved.Add(new()
            {
                setting = settings[i],
                from = startValues[i],
                to = stopValues[i],
                fromVector = startVectors[i],
                toVector = stopVectors[i],
                curve = curves[i],
            });
        }
    }

    void ISavedHooks.AfterLoad()
    {
        var count = _saved.Count;
        settings = new TParameter[count];
        startValues = new float[count];
        stopValues = new float[count];
        startVectors = new Vector3[count];
        stopVectors = new Vector3[count];
        curves = new Curve?[count];
        for (var i = 0; i < count; i++)
        {
            var saved = _saved[i];
            settings[i] = saved.setting;
            startValues[i] = saved.from;
            stopValues[i] = saved.to;
            startVectors[i] = saved.fromVector;
            stopVectors[i] = saved.toVector;
            curves[i] = saved.curve;
        }
    }

    public void SetCurveValues(float time)
    {
        if (Setting is { } setting) Apply(setting, time);
    }

    protected override void OnEnter()
    {
        if (Setting is not { } setting) return;
        setting.active = true;
        Apply(setting, 0);
    }

    protected override void OnUpdate(float time) => SetCurveValues(time);

    /// <summary>Switches the effect off, also when the clip wasn't entered.</summary>
    protected override void OnExit()
    {
        if (!IsRemain && Setting is { } setting) setting.active = false;
    }

    protected override void OnReverseEnter() => OnEnter();
    protected override void OnReverse() => OnExit();

    /// <summary>Sets the end values, because an effect that remains would keep the present ones.</summary>
    protected override void OnInterrupt()
    {
        SetCurveValues(length);
        OnExit();
    }

    protected virtual void Apply(TSetting setting, float time)
    {
        for (var i = 0; i < settings.Length; i++) Set(setting, settings[i], ValueAt(i, time), VectorAt(i, time));
    }

    /// <summary>Sets one parameter to its present value: a number or a vector, depending on the parameter.</summary>
    protected virtual void Set(TSetting setting, TParameter parameter, float value, Vector3 vector) { }

    protected float ValueAt(int i, float time) => Maths.LerpUnclamped(startValues[i], stopValues[i], curves[i].FactorAt(time, length));

    Vector3 VectorAt(int i, float time) => Vector3.Lerp(startVectors[i], stopVectors[i], curves[i].FactorAt(time, length));
}
