using Engine;

namespace KZ;

/// <summary>Destroys its object some time after it was created.</summary>
public sealed class Destroy : ScriptComponent
{
    public float lifetime = 2;

    protected override void CreateStep() => SceneObject.Destroy(Object, lifetime);
}
