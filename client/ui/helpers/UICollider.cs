using Engine;
using Engine.UI;

namespace KZ;

/// <summary>Draws nothing, and catches the pointer where a collider's shape is. That must lie inside of the rectangle.</summary>
public sealed class UICollider : Image
{
    public Collider2D? targetCollider;

    public override bool IsHit(Vector2 screenPoint, Camera? camera)
    {
        if (!targetCollider) return false;
        RectTools.ToWorldPoint(RectTransform, screenPoint, camera, out var place);
        return targetCollider.Contains(place);
    }

    protected override void FillMesh(MeshBuilder mesh) { }
}
