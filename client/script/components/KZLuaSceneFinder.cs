using System.Collections.Generic;
using Engine;

namespace KZ;

/// <summary>The objects of all scenes that scripts can find by name. The first to register a name keeps it.</summary>
public sealed class KZLuaSceneFinder : SingletonPtr<KZLuaSceneFinder>
{
    readonly Dictionary<string, EngineObject> _luaSceneComponent = [];

    public void RegComponent(string? name, EngineObject? component)
    {
        if (!string.IsNullOrEmpty(name) && component != null) _luaSceneComponent.TryAdd(name, component);
    }

    public void UnRegComponent(string? name)
    {
        if (name is not null) _luaSceneComponent.Remove(name);
    }

    public EngineObject? FindSceneComponent(string name) => _luaSceneComponent.GetValueOrDefault(name);
}
