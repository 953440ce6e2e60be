using Engine;

namespace KZ;

/// <summary>Lets a character's template refer to other templates. No code reads the list.</summary>
public sealed class KZCharacterPrefabLinkerComponent : ScriptComponent
{
    public SceneObject?[] prefabs = [];
}
