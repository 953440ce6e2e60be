using System;
using Engine;

namespace KZ;

/// <summary>Smears an element along the way that it has come in the last frames.</summary>
public sealed class MoveBlur : BlurBase
{
    /// <summary>The number of frames that the blur looks back.</summary>
    const int m_FrameNum = 9;

    static readonly PropertyId[] s_deltaDistance = MakeNames();

    /// <summary>The larger, the shorter the smear.</summary>
    public float blurSpread = 5;

    /// <summary>The distance in a frame at which the smear is read from the next coarser mip map. With 0 it is always read from the finest.</summary>
    public float blurMipmap;

    /// <summary>The length of (1 / width, 1 / height) of the element.</summary>
    float m_UV;

    /// <summary>The element's local position in the last frame.</summary>
    Vector2 m_Pos;

    /// <summary>
    /// For each frame, the direction in the element's own space, the distance / <see cref="blurSpread"/> and the distance /
    /// <see cref="blurMipmap"/>. It is filled from the top down; once it is full, the newest frame comes first.
    /// </summary>
    readonly Vector4[] m_DeltaUVDistanceArray = new Vector4[m_FrameNum];

    /// <summary>The slot for the next frame.</summary>
    int m_FrameIndex;

    protected override void InitShader()
    {
        m_Pos = m_RectTransform.LocalPosition;
        var size = m_RectTransform.Rect.Size;
        m_UV = new Vector2(1 / size.x, 1 / size.y).Length;
        m_Material!.SetVector(s_pivotPosition, (Vector3)m_RectTransform.Pivot);
        Array.Clear(m_DeltaUVDistanceArray);
        m_FrameIndex = m_FrameNum - 1;
    }

    protected override void CalculateBlur()
    {
        Vector2 position = m_RectTransform.LocalPosition;
        var moved = position - m_Pos;
        m_Pos = position;
        m_DeltaUVDistanceArray[NextSlot()] = Describe(moved);
        for (var i = 0; i < m_FrameNum; i++) m_Material!.SetVector(s_deltaDistance[i], m_DeltaUVDistanceArray[i]);
    }

    int NextSlot()
    {
        if (m_FrameIndex > 0) return m_FrameIndex--;
        Array.Copy(m_DeltaUVDistanceArray, 0, m_DeltaUVDistanceArray, 1, m_FrameNum - 1);
        return 0;
    }

    Vector4 Describe(Vector2 moved)
    {
        var distance = moved.Length;
        if (distance == 0) return default;
        var (sin, cos) = MathF.SinCos(-m_RectTransform.LocalEulerAngles.z * RadiansPerDegree);
        var direction = new Vector2(moved.x * cos - moved.y * sin, moved.x * sin + moved.y * cos) * (m_UV / distance);
        return new(direction.x, direction.y, Share(blurSpread), Share(blurMipmap));

        float Share(float divisor) => divisor != 0 ? distance / divisor : 0;
    }

    static PropertyId[] MakeNames()
    {
        var names = new PropertyId[m_FrameNum];
        for (var i = 0; i < m_FrameNum; i++) names[i] = $"_DeltaDistance{i}";
        return names;
    }
}
