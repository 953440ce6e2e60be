using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace GNBehaviorTree;

/// <summary>Base of the classes whose methods the actions of a tree call.</summary>
public abstract class ActionLibrary
{
    static readonly Dictionary<string, Type?> s_found = [];

    public SceneObject? agent;
    public Context? context;
    public string btAssetInstanceGuid = "";

    public virtual void Init() { }

    /// <summary>Tree assets are downloaded, so the name may lead to action libraries only.</summary>
    internal static Type? Find(string? className)
    {
        if (string.IsNullOrEmpty(className)) return null;
        if (s_found.TryGetValue(className, out var known)) return known;
        return s_found[className] = Modules.All
            .SelectMany(static module => module.GetTypes())
            .FirstOrDefault(type => type.FullName == className && type.IsSubclassOf(typeof(ActionLibrary)) && !type.IsAbstract);
    }
}
