using System.Collections.Generic;
using System.Linq;
using Engine;

namespace KZ;

/// <summary>The places of a model to which effects and cutscenes attach things, by name and by group.</summary>
public sealed class KZPrefabNodeBindingComponent : ScriptComponent
{
    public Transform?[] nodes = [];

    /// <summary>The names of <see cref="nodes"/>. A node beyond the end of this array is identified by its object's name.</summary>
    public string[] nodeNames = [];

    /// <summary>Filled once, when the component is created.</summary>
    [NotSaved] public Dictionary<string, Transform> nodeDic = [];

    public List<KZPrefabNodeGroup> nodeGroups = [];

    protected override void CreateStep()
    {
        for (var i = 0; i < nodes.Length; i++)
        {
            var node = nodes[i];
            if (node) nodeDic[i < nodeNames.Length ? nodeNames[i] : node.Name] = node;
        }
    }

    public Transform? FindTransformByName(string name) => nodeDic.GetValueOrDefault(name);

    /// <summary>The nodes of the group that exist. Without such a group the one node of that name, else null.</summary>
    public Transform[]? FindTransformsByGroupName(string name) => FindComponentsByGroupName<Transform>(name);

    public T? FindComponentByName<T>(string name) where T : Component
    {
        var node = FindTransformByName(name);
        return node ? node.Get<T>() : null;
    }

    /// <summary>As <see cref="FindTransformsByGroupName"/>, for the nodes that have such a component.</summary>
    public T[]? FindComponentsByGroupName<T>(string name) where T : Component
    {
        if (nodeGroups.Find(group => group.key == name) is { } found)
            return [.. found.values.Select(FindComponentByName<T>).OfType<T>()];
        var single = FindComponentByName<T>(name);
        return single ? [single] : null;
    }
}
