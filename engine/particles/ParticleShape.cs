namespace Engine;

/// <summary>Where particles are born and where they fly to.</summary>
public enum ParticleShape
{
    /// <summary>From one point straight up.</summary>
    Point,

    /// <summary>From anywhere in a box straight up.</summary>
    Box,

    /// <summary>From anywhere in a ball outwards.</summary>
    Sphere,

    /// <summary>From a disc upwards, the farther from its middle the more outwards.</summary>
    Cone,
}
