using Engine;

namespace KZ;

/// <summary>What a character's Move state depends on.</summary>
public sealed class KZCharacterStateContext
{
    public Vector3 m_vMoveDir;

    /// <summary>A factor on the walking speed.</summary>
    public float m_fScaleMoveSpeed = 1;

    /// <summary>A negative x forbids walking towards +x, a negative y towards -x. The level's road edges set them.</summary>
    public Vector2 m_vLeftRightMove;
}
