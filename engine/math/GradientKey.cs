namespace Engine;

/// <summary>A point of a <see cref="Gradient"/>.</summary>
public struct GradientKey(float time, Color color)
{
    public float time = time;
    public Color color = color;
}
