using System;
using System.Collections.Generic;
using Engine;

namespace Reel.ActionClips;

/// <summary>A clip that slows down or speeds up the whole game, and with it the cutscene.</summary>
public abstract class TimeScaleClip : TimedClip
{
    /// <summary>At 0 the clip would never end.</summary>
    const float Slowest = 0.001f;

    const float Fastest = 100;

    /// <summary>The new speed, as a multiple of the speed that the game had at the clip's start.</summary>
    public float scale;

    /// <summary>Whether the game goes on at the player's battle speed, instead of the speed before.</summary>
    public bool isResetToOne;

    /// <summary>The clips that change the time scale at present.</summary>
    static readonly HashSet<TimeScaleClip> s_running = [];

    /// <summary>The time scale to which the game returns when a clip ends. With several at a time, it is that from before the first one.</summary>
    static float s_nextScale;

    static TimeScaleClip() => Game.Ended += s_running.Clear;

    protected TimeScaleClip() : base(1) { }

    protected float _fPreScale { get; private set; }
    protected bool isEnter => s_running.Contains(this);

    /// <summary>Whether other code has stopped the game. Clips don't make it go on.</summary>
    static bool IsStopped => Time.Scale == 0;

    protected abstract float ScaleAt(float time);

    /// <summary>Makes all running clips leave the time scale alone, until they are entered again.</summary>
    internal static void LetGo() => s_running.Clear();

    protected override void OnEnter()
    {
        if (IsStopped) return;
        s_running.RemoveWhere(static clip => !clip);
        if (s_running.Count == 0) s_nextScale = Time.Scale;
        s_running.Add(this);
        _fPreScale = Time.Scale;
    }

    protected sealed override void OnUpdate(float time)
    {
        if (isEnter && !IsStopped) Time.Scale = Maths.Clamp(ScaleAt(time), Slowest, Fastest);
    }

    protected sealed override void OnExit()
    {
        if (isEnter && isResetToOne) s_nextScale = Maths.Clamp(Preferences.GetFloat("BattleSpeed"), 1, Fastest);
        OnReverse();
    }

    protected sealed override void OnReverse()
    {
        if (s_running.Remove(this) && !IsStopped) Time.Scale = s_nextScale;
    }

    protected sealed override void OnInterrupt() => OnExit();
}
