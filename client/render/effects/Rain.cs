using Engine;

namespace KZ;

/// <summary>Rain in front of the picture of the camera beside it.</summary>
public sealed class Rain : WeatherEffect
{
    static readonly PropertyId s_windSpeed = "_WindSpeed", s_depth = "_Depth", s_intensity = "_Intensity";

    /// <summary>How much the wind slants the rain; below 0 to the other side.</summary>
    public float m_WindSpeed = 1;

    /// <summary>How much smaller each layer of drops is than the one before it.</summary>
    public float m_Depth = 1;

    public float m_Intensity = 2;

    private protected override string ShaderName => "Hidden/Rain";

    private protected override void SetValues(Material material)
    {
        base.SetValues(material);
        material.SetFloat(s_windSpeed, m_WindSpeed);
        material.SetFloat(s_depth, m_Depth);
        material.SetFloat(s_intensity, m_Intensity);
    }
}
