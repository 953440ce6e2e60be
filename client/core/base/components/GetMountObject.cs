using Engine;

/// <summary>Objects that a designer hands to the scripts.</summary>
public sealed class GetMountObject : ScriptComponent
{
    public SceneObject?[] MountObject = [];
}
