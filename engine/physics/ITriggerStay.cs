namespace Engine;

/// <summary>Hears after each later fixed step that a collider is still in a trigger.</summary>
public interface ITriggerStay
{
    void OnTriggerStay(Collider other);
}
