namespace Engine;

/// <summary>Hears when another collider begins to touch its own and one of the two is a trigger. Its own are those of the body on its object, or those on its object that belong to none.</summary>
public interface ITriggerEnter
{
    void OnTriggerEnter(Collider other);
}
