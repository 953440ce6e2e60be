namespace Engine;

/// <summary>
/// Called when another collider begins to touch one of the component's own and one of the two is a trigger. Its own colliders are
/// those of the body on its object, or those on its object that belong to no body.
/// </summary>
public interface ITriggerEnter
{
    void OnTriggerEnter(Collider other);
}
