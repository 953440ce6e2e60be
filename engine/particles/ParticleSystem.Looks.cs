/*
 * Combines a particle's stored values with the optional curves, read at its share of life, and
 * writes nothing back.
 */
namespace Engine;

public sealed partial class ParticleSystem
{
    internal float SizeOf(in Particle p) => SizeOverLife is { } curve ? p.size * curve.Evaluate(p.Share) : p.size;

    internal float RotationOf(in Particle p) => RotationOverLife is { } curve ? p.rotation + curve.Evaluate(p.Share) : p.rotation;

    internal Color32 ColorOf(in Particle p) => ColorOverLife is { } gradient ? p.color * gradient.Evaluate(p.Share) : p.color;

    /// <summary>
    /// Move adds this curve to the position only, so the stored velocity lacks it.
    /// </summary>
    internal Vector3 VelocityOf(in Particle p) => VelocityOverLife is { } curve ? p.velocity + curve.Evaluate(p.Share) : p.velocity;
}
