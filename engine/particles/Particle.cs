namespace Engine;

/// <summary>
/// One particle. Size, rotation and colour keep their values from birth; the curves over its life are applied when it is drawn.
/// </summary>
public struct Particle
{
    /// <summary>In world space, or in the local space of the system's object, as <see cref="ParticleSystem.InWorld"/> says.</summary>
    public Vector3 position, velocity;

    /// <summary>In seconds; it dies when its age reaches its lifetime.</summary>
    public float age, lifetime;

    public float size;

    /// <summary>In degrees, clockwise.</summary>
    public float rotation;

    public Color32 color;

    /// <summary>How much of its life has passed, up to 1.</summary>
    public readonly float Share => age / lifetime;
}
