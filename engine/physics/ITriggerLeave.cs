namespace Engine;

/// <summary>Hears when the two part; not when one of them is switched off or destroyed.</summary>
public interface ITriggerLeave
{
    void OnTriggerLeave(Collider other);
}
