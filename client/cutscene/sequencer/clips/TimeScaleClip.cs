using System;
using Engine;

namespace Reel.ActionClips;

/// <summary>A clip that slows down or speeds up the whole game, and with it the cutscene.</summary>
public abstract class TimeScaleClip : TimedClip
{
    /// <summary>At 0 the clip would never end.</summary>
    const float Slowest = 0.001f;

    const float Fastest = 100;

    /// <summary>Counts from the speed that the game had at the clip's start.</summary>
    public float scale;

    /// <summary>Whether the game goes on at the player's battle speed, instead of the speed before.</summary>
    public bool isResetToOne;

    protected TimeScaleClip() : base(1) { }

    protected float _fPreScale { get; private set; }

    /// <summary>Whether the time scale is this clip's at present.</summary>
    protected bool isEnter { get; private set; }

    protected abstract float ScaleAt(float time);

    protected override void OnEnter()
    {
        _fPreScale = Time.Scale;
        isEnter = true;
    }

    protected sealed override void OnUpdate(float time)
    {
        if (isEnter) Time.Scale = Maths.Clamp(ScaleAt(time), Slowest, Fastest);
    }

    protected sealed override void OnExit() => End(isResetToOne ? Math.Max(Preferences.GetFloat("BattleSpeed"), 1) : _fPreScale);

    protected sealed override void OnReverse() => End(_fPreScale);

    protected sealed override void OnInterrupt() => OnExit();

    void End(float next)
    {
        if (!isEnter) return;
        isEnter = false;
        Time.Scale = Maths.Clamp(next, 0, Fastest);
    }
}
