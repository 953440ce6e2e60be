using Engine;

namespace KZ;

/// <summary>Snow in front of the picture of the camera beside it.</summary>
public sealed class Snow : WeatherEffect
{
    static readonly PropertyId s_depth = "_Depth", s_width = "_Width", s_layers = "_Layers", s_intensity = "_Intensity";

    /// <summary>How much smaller each layer of flakes is than the one before it.</summary>
    public float m_Depth = 0.5f;

    /// <summary>How far the flakes sway.</summary>
    public float m_Width = 0.5f;

    /// <summary>How dense it falls: 10 is a flurry, 100 a snowstorm.</summary>
    public float m_Layers = 50;

    public float m_Intensity = 2;

    private protected override string ShaderName => "Hidden/Snow";

    private protected override void SetValues(Material material)
    {
        base.SetValues(material);
        material.SetFloat(s_depth, m_Depth);
        material.SetFloat(s_width, m_Width);
        material.SetFloat(s_layers, m_Layers);
        material.SetFloat(s_intensity, m_Intensity);
    }
}
