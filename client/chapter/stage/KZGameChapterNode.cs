using System.Collections.Generic;
using System.Linq;
using Engine;

namespace KZ;

/// <summary>A place on a chapter's map, where an event waits for the player.</summary>
public sealed class KZGameChapterNode(KZGameChapterNode.NodeType type, int layerIndex, int nodeIndex)
{
    /// <summary>Each has a row of that name in <see cref="SDNodeType"/>.</summary>
    public enum NodeType
    {
        Monster,
        Elite,
        Unknown,
        Trade,
        Camp,
        Chest,
        Story,
        Boss,
        FinalBoss,

        /// <summary>Only marks the end of the range.</summary>
        Count,
    }

    public enum NodeState { UnReachable, Reachable, Reached }

    public NodeType eType { get; set; } = type;
    public NodeState eState { get; set; } = layerIndex == 0 ? NodeState.Reachable : NodeState.UnReachable;
    public int iLayerIndex { get; set; } = layerIndex;

    /// <summary>The place in its layer.</summary>
    public int iNodeIndex { get; set; } = nodeIndex;

    /// <summary>Set by the map view.</summary>
    public Vector2 anchoredPosition { get; set; }

    /// <summary>The nodes of the next layer that this one leads to; null without any.</summary>
    public List<KZGameChapterNode>? linkNodes { get; private set; }

    public int iLinkCount => linkNodes?.Count ?? 0;

    public SDNodeType? sdNodeType => SDNodeType.GetElement(eType.ToString());

    public KZGameChapterNode this[int i] => linkNodes![i];

    /// <summary>Returns the number of links. A node is linked only once.</summary>
    public int AddlinkNode(KZGameChapterNode node)
    {
        linkNodes ??= [];
        if (!linkNodes.Contains(node)) linkNodes.Add(node);
        return linkNodes.Count;
    }

    public void Reached()
    {
        eState = NodeState.Reached;
        foreach (var node in linkNodes ?? []) node.Reachable();
    }

    public void Reachable() => eState = NodeState.Reachable;

    public void UnReachable() => eState = NodeState.UnReachable;

    public override string ToString() =>
        iLinkCount == 0 ? $"{eType}" : $"{eType}>{string.Concat(linkNodes!.Select(static node => node.iNodeIndex))}";
}
