namespace Engine;

/// <summary>A capsule that code moves through the scene.</summary>
public sealed class CharacterController : CapsuleCollider
{
    /// <summary>Moves its object, sliding along whatever is solid.</summary>
    public void Move(Vector3 offset)
    {
        Physics.Refresh();
        Refresh();
        Collider self = this;
        var speed = offset;
        Transform.Position += Physics.Slide(Transform, new(in self), offset, Vector3.One, true, ref speed);
    }
}
