using System;
using Engine;

namespace Veltra;

/// <summary>Blurs the picture outwards from a point.</summary>
public sealed class ScreenRadialBlur : ScreenEffect
{
    const int BlurPass = 0, CompositePass = 1;

    static readonly PropertyId s_center = "_Center", s_blurRadius = "_BlurRadius4", s_distRate = "_DistRate", s_bluredTex = "_BluredTex";

    /// <summary>Where nothing is blurred, from 0, 0 in the lower left corner to 1, 1.</summary>
    public Vector2 m_MovingCenter = new(0.5f, 0.5f);

    /// <summary>How far it blurs to the sides and upwards.</summary>
    public Vector2 m_BlurRadius = new(1, 1);

    /// <summary>How fast the blur sets in with the distance from the centre.</summary>
    public float m_DistanceRate = 1;

    /// <summary>How much smaller than the picture the blurred one is.</summary>
    public int m_DivisorRate = 8;

    public override void DoScreenEffect(RenderTexture source, RenderTexture? destination, Camera? camera)
    {
        var material = m_Material!;
        material.SetVector(s_center, (Vector3)m_MovingCenter);
        material.SetVector(s_blurRadius, (Vector3)m_BlurRadius);
        material.SetFloat(s_distRate, m_DistanceRate);
        var divisor = Math.Max(m_DivisorRate, 1);
        var small = RenderTexture.GetTemporary(source.Width / divisor, source.Height / divisor);
        var blurred = RenderTexture.GetTemporary(source.Width / divisor, source.Height / divisor);
        Graphics.Blit(source, small);
        Graphics.Blit(small, blurred, material, BlurPass);
        material.SetTexture(s_bluredTex, blurred);
        Graphics.Blit(source, destination, material, CompositePass);
        RenderTexture.ReleaseTemporary(small);
        RenderTexture.ReleaseTemporary(blurred);
    }
}
