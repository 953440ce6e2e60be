using System;
using Engine;

/// <summary>Removes the particle systems of an object that are too large, hidden, or without a material of their own.</summary>
public static class KZExtraHandle
{
    const int MostParticles = 500;

    public static void ExtraHandle(EngineObject target)
    {
        if (target is not SceneObject o) return;
        foreach (var renderer in o.GetAllBelow<ParticleRenderer>())
        {
            var system = renderer.Get<ParticleSystem>();
            var material = renderer.SharedMaterial;
            bool isDefault = material && material.Name.StartsWith("Default-Particle", StringComparison.Ordinal);
            if (renderer.Enabled && !isDefault && (!system || system.MaxCount <= MostParticles)) continue;
            SceneObject.Destroy(system);
            SceneObject.Destroy(renderer);
        }
    }
}
