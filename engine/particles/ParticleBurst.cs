namespace Engine;

/// <summary>Particles that are born all at once.</summary>
public struct ParticleBurst
{
    /// <summary>In seconds from the start of each round.</summary>
    public float time;

    public int count;
}
