namespace Engine;

/// <summary>Hears when the two part; not when one of them is switched off or destroyed.</summary>
public interface ICollisionEnd
{
    void OnCollisionEnd(Collision collision);
}
