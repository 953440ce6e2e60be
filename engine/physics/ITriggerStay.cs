namespace Engine;

/// <summary>Called after each later fixed step while a collider is still in a trigger.</summary>
public interface ITriggerStay
{
    void OnTriggerStay(Collider other);
}
