using Engine;

namespace KZ;

/// <summary>Keeps its object across scene loads.</summary>
public sealed class DontDestroy : ScriptComponent
{
    protected override void CreateStep() => SceneObject.KeepAcrossScenes(this);
}
