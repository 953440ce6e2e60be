using Engine;

namespace KZ;

/// <summary>Takes the live particles of a model along when the model is moved at a stroke.</summary>
public sealed class KZPrefabEffectSyncComponent : ScriptComponent
{
    public ParticleSystem?[] prefabEffects = [];

    /// <summary>An object whose own particle system only groups the others in the template; it is removed in the game.</summary>
    public SceneObject? rootEffect;

    protected override void CreateStep()
    {
        if (!rootEffect) return;
        SceneObject.Destroy(rootEffect.Get<ParticleSystem>());
        SceneObject.Destroy(rootEffect.Get<ParticleRenderer>());
    }

    public void MoveParticles(Vector3 offset)
    {
        foreach (var effect in prefabEffects)
        {
            if (!effect) continue;
            foreach (ref var particle in effect.Particles) particle.position += offset;
        }
    }
}
