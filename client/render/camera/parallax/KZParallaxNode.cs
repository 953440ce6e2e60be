using Engine;

namespace KZ;

/// <summary>A registered layer; the values mean what they do in <see cref="KZPallaxLayerAgent"/>.</summary>
public sealed class KZParallaxNode(SceneObject layer)
{
    public readonly SceneObject m_pNode = layer;
    public readonly Transform m_tTransform = layer.Transform;
    public float m_fRatio = 1;
    public Vector3 m_vOffset;
    public bool m_bIsFollowCamera;
}
