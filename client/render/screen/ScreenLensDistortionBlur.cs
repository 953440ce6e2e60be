using System;
using Engine;

namespace Veltra;

/// <summary>Bends the picture like a lens and blurs it the more, the further it is bent.</summary>
public sealed class ScreenLensDistortionBlur : ScreenEffect
{
    /// <summary>The number of samples.</summary>
    public enum QualityPreset { Low = 4, Medium = 8, High = 12, Custom = 13 }

    static readonly PropertyId s_params = "_Params";

    public QualityPreset m_Quality = QualityPreset.Medium;

    /// <summary>For the custom quality.</summary>
    public int m_Samples = 10;

    public float m_Distortion = 0.2f, m_CubicDistortion = 0.2f;

    /// <summary>Below 1 the picture is enlarged, so that its bent edges aren't seen.</summary>
    public float m_Scale = 0.8f;

    public override void DoScreenEffect(RenderTexture source, RenderTexture? destination, Camera? camera)
    {
        var samples = Math.Max(m_Quality == QualityPreset.Custom ? m_Samples : (int)m_Quality, 1);
        m_Material!.SetVector(s_params, new(samples, m_Distortion / samples, m_CubicDistortion / samples, m_Scale));
        Graphics.Blit(source, destination, m_Material);
    }
}
