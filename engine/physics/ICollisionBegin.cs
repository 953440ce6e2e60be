namespace Engine;

/// <summary>Hears when another solid collider begins to touch its own solid one.</summary>
public interface ICollisionBegin
{
    void OnCollisionBegin(Collision collision);
}
