using System;
using Engine;

namespace KZ;

/// <summary>Smears an element along its rotation, the more the faster it turns.</summary>
public sealed class RotateBlur : BlurBase
{
    static readonly PropertyId s_rotateFactor = "_RotateFactor";

    public float rotateSpread = 1;

    /// <summary>The element's angle in the last frame, in degrees.</summary>
    float m_RotationZ;

    float rotateMipmap;

    protected override void InitShader()
    {
        m_RotationZ = m_RectTransform.LocalEulerAngles.z;
        m_Material!.SetVector(s_pivotPosition, (Vector3)m_RectTransform.Pivot);
    }

    protected override void CalculateBlur()
    {
        var angle = m_RectTransform.LocalEulerAngles.z;
        var factor = MathF.Abs(Maths.DeltaAngle(m_RotationZ, angle)) * RadiansPerDegree * rotateSpread;
        m_RotationZ = angle;
        rotateMipmap = factor switch
        {
            > 0.065f => 3,
            > 0.04f => 2,
            > 0.015f => 1,
            > 0 => rotateMipmap,
            _ => 0,
        };
        m_Material!.SetFloat(s_rotateFactor, factor);
        m_Material.SetFloat(s_mipMapLevel, rotateMipmap);
    }
}
