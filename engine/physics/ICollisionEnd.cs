namespace Engine;

/// <summary>Called when two solid colliders part; not when one of them is switched off or destroyed.</summary>
public interface ICollisionEnd
{
    void OnCollisionEnd(Collision collision);
}
