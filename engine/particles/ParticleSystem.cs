using System;

namespace Engine;

/// <summary>Emits particles and moves them. A <see cref="ParticleRenderer"/> on the same object shows them.</summary>
public sealed partial class ParticleSystem : Component
{
    Particle[] _particles = [];
    int _count;

    /// <summary>The length of a round in seconds.</summary>
    [Saved] public float Duration { get; set; } = 5;

    /// <summary>Begins the next round when one is over.</summary>
    [Saved] public bool Loop { get; set; } = true;

    /// <summary>Seconds before the first round.</summary>
    [Saved] public float Delay { get; set; }

    /// <summary>Starts as if it had been running for a long time. Only for systems that loop.</summary>
    [Saved] public bool Prewarm { get; set; }

    /// <summary>Starts whenever its object is activated.</summary>
    [Saved] public bool AutoPlay { get; set; } = true;

    /// <summary>No particles are born while this many are alive.</summary>
    [Saved] public int MaxCount { get; set; } = 500;

    /// <summary>The random seed, for the same particles at every start; with 0 they differ.</summary>
    [Saved] public int Seed { get; set; }

    /// <summary>Births in a second.</summary>
    [Saved] public float Rate { get; set; } = 20;

    [Saved] public ParticleBurst[] Bursts { get; set; } = [];

    [Saved] public ParticleShape Shape { get; set; } = ParticleShape.Cone;

    /// <summary>The radius of the sphere, or of the cone's base.</summary>
    [Saved] public float Radius { get; set; } = 0.2f;

    /// <summary>Degrees between the cone's edge and straight up.</summary>
    [Saved] public float Angle { get; set; } = 20;

    [Saved] public Vector3 Box { get; set; } = Vector3.One;

    /// <summary>In seconds.</summary>
    [Saved] public Range<float> Lifetime { get; set; } = new(2, 3);

    [Saved] public Range<float> Speed { get; set; } = new(1, 2);
    [Saved] public Range<float> Size { get; set; } = new(0.1f, 0.3f);

    /// <summary>In degrees, clockwise.</summary>
    [Saved] public Range<float> Rotation { get; set; } = 0;

    [Saved] public Range<Color> Color { get; set; } = Engine.Color.White;

    /// <summary>Downward acceleration, in units per second squared.</summary>
    [Saved] public float Gravity { get; set; }

    /// <summary>Added to their own velocity. Like the curves below it is read by age: 0 at birth, 1 at death.</summary>
    [Saved] public Curve3? VelocityOverLife { get; set; }

    /// <summary>Multiplies their size.</summary>
    [Saved] public Curve? SizeOverLife { get; set; }

    /// <summary>Degrees on top of their rotation.</summary>
    [Saved] public Curve? RotationOverLife { get; set; }

    /// <summary>Multiplies their colour.</summary>
    public Gradient? ColorOverLife { get; set; }

    [Saved("colorOverLife")]
    GradientKey[] ColorKeys { get => ColorOverLife?.Keys ?? []; set => ColorOverLife = value is [] ? null : new(value); }

    /// <summary>Whether particles stay where they are in the scene; otherwise they move with the object.</summary>
    [Saved] public bool InWorld { get; set; }

    /// <summary>True while it emits or has living particles.</summary>
    public bool IsPlaying => _emits || _count > 0;

    public int Count => _count;

    /// <summary>The living particles, oldest first, to be read and changed. The span is valid until the next frame.</summary>
    public Span<Particle> Particles => _particles.AsSpan(0, _count);

    /// <summary>Starts this system and those below it, except for those that are still emitting.</summary>
    [Message]
    public void Play()
    {
        foreach (var system in GetAllBelow<ParticleSystem>())
            if (!system._emits) system.Begin();
    }

    /// <summary>Stops the emission of this system and those below it; living particles go on.</summary>
    [Message]
    public void Stop()
    {
        foreach (var system in GetAllBelow<ParticleSystem>()) system._emits = false;
    }

    /// <summary>Removes all particles, here and below.</summary>
    [Message]
    public void Clear()
    {
        foreach (var system in GetAllBelow<ParticleSystem>()) system._count = 0;
    }
}
