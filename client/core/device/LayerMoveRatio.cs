using Engine;

namespace KZ;

/// <summary>A layer of a scene, and how far it follows when the device is tilted.</summary>
public sealed class LayerMoveRatio
{
    public SceneObject? layer;
    public float moveRatio;
}
