using Engine;

namespace KZ;

/// <summary>Base of the weather that is drawn over a finished picture and scrolls in game time.</summary>
public abstract class WeatherEffect : ShaderEffect
{
    /// <summary>The shaders show the same picture again after so much scrolling. It bounds the offsets, which keeps them precise.</summary>
    const float Period = 1024;

    static readonly PropertyId s_horizonOffset = "_HorizonOffset", s_downOffset = "_DownOffset";

    /// <summary>In picture heights a second, as is <see cref="m_DownSpeed"/>.</summary>
    public float m_HorizonSpeed;

    public float m_DownSpeed = 1;

    float _HorizonOffset, _DownOffset;

    /// <summary>The game time of the last picture. It is kept while the component is off, so a pause is made up for at its end.</summary>
    double _LastTime;

    private protected override void SetValues(Material material)
    {
        var elapsed = (float)(Time.ExactNow - _LastTime);
        _LastTime = Time.ExactNow;
        _HorizonOffset = (_HorizonOffset + m_HorizonSpeed * elapsed) % Period;
        _DownOffset = (_DownOffset + m_DownSpeed * elapsed) % Period;
        material.SetFloat(s_horizonOffset, _HorizonOffset);
        material.SetFloat(s_downOffset, _DownOffset);
    }
}
