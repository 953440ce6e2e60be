namespace Engine;

/// <summary>Called when a collider leaves a trigger; not when one of the two is switched off or destroyed.</summary>
public interface ITriggerLeave
{
    void OnTriggerLeave(Collider other);
}
