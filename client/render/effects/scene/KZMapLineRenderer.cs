using Engine;

namespace KZ;

/// <summary>A line on a map whose texture runs along it. Its points and its looks come from a script.</summary>
public sealed class KZMapLineRenderer : ScriptComponent
{
    static readonly PropertyId s_placement = "_MainTex_ST", s_speed = "_UVSpeedX";

    public LineRenderer? lineRenderer;
    PropertyBlock? _material;

    public void Clear()
    {
        if (lineRenderer) lineRenderer.Points = [];
    }

    public void SetPositions(Vector3[] positions)
    {
        if (lineRenderer) lineRenderer.Points = positions;
    }

    /// <summary>Sets how often the texture repeats along and across the line, and how many repeats pass in a second.</summary>
    public void SetConfig(float uTiling, float vTiling, float speed)
    {
        if (!lineRenderer) return;
        _material ??= new();
        lineRenderer.GetBlock(_material);
        var placement = _material.GetVector(s_placement);
        _material.SetFloat(s_speed, speed);
        _material.SetVector(s_placement, new(uTiling, vTiling, placement.z, placement.w));
        lineRenderer.SetBlock(_material);
    }

    protected override void DisableStep() => Clear();
}
