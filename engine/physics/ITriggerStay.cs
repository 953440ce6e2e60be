namespace Engine;

/// <summary>Hears after each later fixed step that the two still touch.</summary>
public interface ITriggerStay
{
    void OnTriggerStay(Collider other);
}
