using System;
using System.Collections.Generic;
using System.Runtime.CompilerServices;

namespace Engine;

public sealed partial class ParticleSystem
{
    static readonly List<ParticleSystem> s_active = [];

    bool _emits, _reported;

    /// <summary>The first step after a start shows how it begins; only the later ones go on from there.</summary>
    bool _begins;

    /// <summary>Where its object was a step ago, and how fast it has moved since.</summary>
    Vector3 _place, _motion;

    static ParticleSystem() => Game.Ended += s_active.Clear;

    internal override void OnSwitchedOn()
    {
        s_active.Add(this);
        if (AutoPlay) Begin();
    }

    internal override void OnSwitchedOff()
    {
        s_active.Remove(this);
        _emits = false;
        _count = 0;
    }

    /// <summary>After all late steps, so that particles are born where their object is seen.</summary>
    [FramePart(Phase.Late, 100)]
    internal static void StepAll()
    {
        foreach (var system in s_active)
        {
            try { if (system.IsPlaying) system.Step(); }
            catch (Exception e) { Log.Exception(e, system.Describe()); }
        }
    }

    void Step()
    {
        var (seconds, place) = (Time.Delta, Transform.Position);
        MoveAll(seconds);
        if (!_emits) return;
        if (_begins)
        {
            (_begins, _place, _motion, seconds) = (false, place, default, 0);
            if (Prewarm && Loop) Warm();
        }
        if (seconds > 0) _motion = (place - _place) / seconds;
        _place = place;
        Emit(seconds);
    }

    /// <summary>Passes the time until the first particles would have died; less when that takes a thousand rounds.</summary>
    void Warm()
    {
        const int steps = 100;
        var seconds = MathF.Min(MathF.Max(Lifetime.from, Lifetime.to) / steps, 1000 * Round / steps);
        if (!float.IsFinite(seconds)) return;
        (_count, _time) = (0, 0);
        for (var i = 0; i < steps; i++)
        {
            MoveAll(seconds);
            Emit(seconds);
        }
    }

    /// <summary>Keeps their order: those that overlap would flicker otherwise.</summary>
    void MoveAll(float seconds)
    {
        var particles = Particles;
        var (change, wind, living, kept) = (Fall * seconds, VelocityOverLife, 0, 0);
        for (var i = 0; i < particles.Length; i++)
        {
            ref var p = ref particles[i];
            Move(ref p, seconds, change, wind);
            if (Lives(p)) continue;
            Keep(particles[living..i], ref kept);
            living = i + 1;
        }
        Keep(particles[living..], ref kept);
        _count = kept;
    }

    void Keep(Span<Particle> living, ref int kept)
    {
        living.CopyTo(_particles.AsSpan(kept));
        kept += living.Length;
    }

    // Called for each particle by itself, it would take four times as long.
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static void Move(ref Particle p, float seconds, Vector3 change, Curve3? wind)
    {
        p.age += seconds;
        p.position += (p.velocity + change * 0.5f) * seconds;
        p.velocity += change;
        if (wind is not null) p.position += wind.Evaluate(p.Share) * seconds;
    }

    /// <summary>Any value that is not a number makes the sum none.</summary>
    bool Lives(in Particle p) => !(p.age >= p.lifetime)
        && (float.IsFinite(p.position.x + p.position.y + (p.position.z + p.size) + (p.rotation + (p.lifetime - p.age))) || Report(p));

    /// <summary>By how much their speed changes in a second.</summary>
    Vector3 Fall => Gravity == 0 ? default : InWorld ? new(0, -Gravity, 0) : Transform.ToLocalDirection(new(0, -Gravity, 0));

    bool Report(in Particle p)
    {
        if (!_reported) Log.Warning($"{Describe()}: a particle died because of a value that is not a number: position {p.position}, age {p.age} of {p.lifetime}, size {p.size}, rotation {p.rotation}");
        _reported = true;
        return false;
    }
}
