using System;

namespace Engine;

public sealed partial class ParticleSystem
{
    /// <summary>In one step. Only keeps a senseless rate from stopping the game.</summary>
    const int MostBirths = 100_000;

    Chance _chance = null!;

    /// <summary>Seconds since the start of the round; below 0 while the delay lasts.</summary>
    float _time;

    /// <summary>The time in the round up to which bursts have been emitted.</summary>
    float _burst;

    /// <summary>The births that the rate has accumulated, with their fraction.</summary>
    float _due;

    /// <summary>The duration, with a lower limit so that one step never loops over thousands of rounds.</summary>
    float Round => Duration > 0.01f ? Duration : 0.01f;

    void Begin()
    {
        if (!IsOn) return;
        _chance = new(Seed != 0 ? Seed : Chance.Shared.Range(1, int.MaxValue));
        _emits = true;
        _begins = true;
        _time = -Delay;
        _burst = float.NegativeInfinity;
        // Starts half-way to the first birth, so that rounding never decides how many a round has.
        _due = 0.5f;
    }

    /// <summary>Emits whatever is due in a span of time, which may cross the ends of rounds.</summary>
    void Emit(float seconds)
    {
        if (_time < 0)
        {
            _time += seconds;
            if (_time < 0) return;
            seconds = _time;
            _time = 0;
        }
        while (true)
        {
            var left = MathF.Max(Round - _time, 0);
            var ends = seconds >= left;
            var part = ends ? left : seconds;
            seconds -= part;
            // A sum could fall short of the end by a rounding error, and the rest of the seconds would be lost.
            _time = ends ? Round : _time + part;
            EmitByRate(part, seconds);
            EmitBursts(seconds);
            if (!ends) return;
            _emits = Loop;
            if (!Loop) return;
            _time = 0;
            _burst = float.NegativeInfinity;
        }
    }

    /// <param name="later">How long ago this part of the round ended.</param>
    void EmitByRate(float part, float later)
    {
        _due += Rate * part;
        if (!(_due >= 1)) return;
        var between = 1 / Rate;
        Emit((int)_due, later + (_due - 1) * between, between);
        _due -= MathF.Floor(_due);
    }

    void EmitBursts(float later)
    {
        foreach (var burst in Bursts)
            if (burst.time > _burst && burst.time <= _time) Emit(burst.count, later + _time - burst.time, 0);
        _burst = _time;
    }

    /// <param name="age">How long ago the first was born.</param>
    /// <param name="between">By how much each is younger than the one before.</param>
    void Emit(int births, float age, float between)
    {
        births = Math.Min(births, MostBirths);
        var most = _count + Math.Min(births, MaxCount - _count);
        if (most > _particles.Length) Array.Resize(ref _particles, Math.Max(most, _particles.Length * 2));
        ref readonly var place = ref Transform.ToWorld;
        var fall = Fall;
        // Those that have died since their birth take no room.
        for (; births > 0 && _count < MaxCount; births--, age -= between)
        {
            var p = New(place, age);
            Move(ref p, age, fall * age, VelocityOverLife);
            if (Lives(p)) _particles[_count++] = p;
        }
    }

    Particle New(in Matrix4x4 place, float age)
    {
        var p = new Particle
        {
            lifetime = _chance.Range(Lifetime.from, Lifetime.to),
            size = _chance.Range(Size.from, Size.to),
            rotation = _chance.Range(Rotation.from, Rotation.to),
            color = _chance.Range(Color.from, Color.to),
        };
        var (position, way) = Start();
        p.position = position;
        p.velocity = way * _chance.Range(Speed.from, Speed.to);
        if (!InWorld) return p;
        p.position = place.MultiplyPoint3x4(p.position) - _motion * age;
        p.velocity = place.MultiplyVector(p.velocity);
        p.size *= ScaleOf(place);
        return p;
    }

    (Vector3 Position, Vector3 Way) Start()
    {
        switch (Shape)
        {
            case ParticleShape.Box:
                return (new(Box.x * Off(), Box.y * Off(), Box.z * Off()), Vector3.Up);
            case ParticleShape.Sphere:
                var way = _chance.OnSphere();
                return (way * (Radius * MathF.Cbrt(_chance.Value())), way);
            case ParticleShape.Cone:
                var spot = _chance.InCircle();
                var lean = MathF.Sin(Angle * Maths.Radians);
                var (x, z) = (spot.x * lean, spot.y * lean);
                return (new(spot.x * Radius, 0, spot.y * Radius), new(x, MathF.Sqrt(MathF.Max(1 - x * x - z * z, 0)), z));
            default:
                return (default, Vector3.Up);
        }
    }

    float Off() => _chance.Value() - 0.5f;

    /// <summary>The scale of a matrix, taken from its x axis.</summary>
    internal static float ScaleOf(in Matrix4x4 place) => place.AxisX.Length;
}
