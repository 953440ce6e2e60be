using System.Collections.Generic;

namespace GNBehaviorTree;

/// <summary>One node in the JSON form of trees.</summary>
public sealed class NodeData
{
    public int nodeType;
    public float posx, posy;
    public string? guid;
    public Dictionary<string, object?> nodeMeta = [];
    public List<NodeData>? child;
}
