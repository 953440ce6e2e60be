namespace Engine;

/// <summary>Called when another solid collider begins to touch the component's own solid one.</summary>
public interface ICollisionBegin
{
    void OnCollisionBegin(Collision collision);
}
