namespace Engine;

/// <summary>A vector over time, each part by its own curve; one without a curve stays 0.</summary>
public sealed class Curve3
{
    public Curve? x, y, z;

    public Vector3 Evaluate(float time) => new(x?.Evaluate(time) ?? 0, y?.Evaluate(time) ?? 0, z?.Evaluate(time) ?? 0);
}
