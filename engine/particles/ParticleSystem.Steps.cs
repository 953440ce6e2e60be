using System;
using System.Collections.Generic;
using System.Runtime.CompilerServices;

namespace Engine;

public sealed partial class ParticleSystem
{
    static readonly List<ParticleSystem> s_active = [];

    bool _emits, _reported;

    /// <summary>
    /// True until the first step after a start. That step lets no time pass, so the first frame shows the very beginning.
    /// </summary>
    bool _begins;

    /// <summary>The object's position at the last step, and its velocity since.</summary>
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
        var seconds = Time.Delta;
        var place = Transform.Position;
        MoveAll(seconds);
        if (!_emits) return;
        if (_begins)
        {
            _begins = false;
            _place = place;
            _motion = default;
            seconds = 0;
            if (Prewarm && Loop) Warm();
        }
        if (seconds > 0) _motion = (place - _place) / seconds;
        _place = place;
        Emit(seconds);
    }

    /// <summary>Simulates one longest lifetime in advance, but at most a thousand rounds.</summary>
    void Warm()
    {
        const int steps = 100;
        var seconds = MathF.Min(MathF.Max(Lifetime.from, Lifetime.to) / steps, 1000 * Round / steps);
        if (!float.IsFinite(seconds)) return;
        _count = 0;
        _time = 0;
        for (var i = 0; i < steps; i++)
        {
            MoveAll(seconds);
            Emit(seconds);
        }
    }

    /// <summary>Moves all particles and removes the dead. Keeps their order, because overlapping ones would flicker otherwise.</summary>
    void MoveAll(float seconds)
    {
        var particles = Particles;
        var change = Fall * seconds;
        var wind = VelocityOverLife;
        var living = 0;
        var kept = 0;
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

    // Without inlining the loop takes four times as long.
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static void Move(ref Particle p, float seconds, Vector3 change, Curve3? wind)
    {
        p.age += seconds;
        p.position += (p.velocity + change * 0.5f) * seconds;
        p.velocity += change;
        if (wind is not null) p.position += wind.Evaluate(p.Share) * seconds;
    }

    /// <summary>False when it is too old, or when a value is NaN or infinite; one test of the sum finds any such value.</summary>
    bool Lives(in Particle p) => !(p.age >= p.lifetime)
        && (float.IsFinite(p.position.x + p.position.y + (p.position.z + p.size) + (p.rotation + (p.lifetime - p.age))) || Report(p));

    /// <summary>The acceleration by gravity, in the particles' space.</summary>
    Vector3 Fall => Gravity == 0 ? default : InWorld ? new(0, -Gravity, 0) : Transform.ToLocalDirection(new(0, -Gravity, 0));

    bool Report(in Particle p)
    {
        if (!_reported)
        {
            Log.Warning($"{Describe()}: a particle died because of a value that is not a number: "
                + $"position {p.position}, age {p.age} of {p.lifetime}, size {p.size}, rotation {p.rotation}");
        }
        _reported = true;
        return false;
    }
}
