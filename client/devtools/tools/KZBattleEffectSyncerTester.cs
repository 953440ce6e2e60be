/*
 * FrameStep acts only when waitSetPosition differs from the position it last handled, and then
 * shifts character and particles by one common offset.
 */
using Engine;

namespace KZ;

/// <summary>Moves a character together with its living particles, whenever a developer changes the position.</summary>
public sealed class KZBattleEffectSyncerTester : ScriptComponent
{
    [NotSaved] public Vector3 waitSetPosition;
    public SceneObject character = null!;
    public ParticleSystem ps = null!;

    Vector3 lastPosition;

    /// <summary>
    /// Both start equal, so nothing moves before the first change.
    /// </summary>
    protected override void StartStep() => waitSetPosition = lastPosition = Transform.Position;

    protected override void FrameStep()
    {
        if (lastPosition == waitSetPosition) return;
        // Taken before the character moves; afterwards it would be zero.
        var offset = waitSetPosition - character.Transform.Position;
        character.Transform.Position = waitSetPosition;
        foreach (ref var particle in ps.Particles) particle.position += offset;
        lastPosition = waitSetPosition;
    }
}
