using Engine;

namespace KZ;

/// <summary>Lets scripts find its object by a name, through <see cref="KZLuaSceneFinder"/>, from its creation to its destruction.</summary>
public sealed class KZLuaSceneComponent : ScriptComponent
{
    public string? componentName;

    protected override void CreateStep() => KZLuaSceneFinder.getInstance.RegComponent(componentName, Object);

    protected override void DestroyStep()
    {
        var finder = KZLuaSceneFinder.getInstance;
        if (componentName is not null && finder.FindSceneComponent(componentName) == Object) finder.UnRegComponent(componentName);
    }
}
