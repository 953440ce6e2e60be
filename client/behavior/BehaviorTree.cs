using System;
using System.Collections.Generic;
using Engine;

namespace GNBehaviorTree;

/// <summary>A tree of nodes that decides what its agent does.</summary>
public sealed class BehaviorTree : DataAsset
{
    public static readonly string[] NodeTypes =
    [
        "Action", "Inverter", "Parallel", "RandomSelector", "Repeater", "Selector", "Sequence", "Succeeder", "UntilSucceed", "CondSelector",
        "LinkNode",
    ];

    /// <summary>Handed to every action library of the tree.</summary>
    public string btAssetInstanceGuid = "";

    public Root? rootNode;

    /// <summary>In the order in which they were built: parents before their children.</summary>
    public List<Node> nodes = [];

    public List<LinkNode>? linkNodes;

    /// <summary>The node that was ticked last.</summary>
    public Node? currentNode;

    public int TotalTicks;

    /// <summary>Called around the ticks of all nodes but the root and conditions.</summary>
    public Action<Node>? nodeWillTick;
    public Action<Node, Status>? nodeDidTick;

    /// <summary>The action libraries that were made for this tree.</summary>
    internal HashSet<string> LibraryIds { get; } = [];

    public T CreateNode<T>() where T : Node, new() => new() { behaviorTree = this };

    public void SetRoot(Root root)
    {
        rootNode = root;
        if (!nodes.Contains(root)) nodes.Add(root);
        root.behaviorTree = this;
    }

    public Node? GetNodeByGUID(string guid) => nodes.Find(node => node.GUID == guid);

    /// <summary>Makes the libraries of the actions, so that no tick has to.</summary>
    public void OnReadyTick(SceneObject? agent, Context context)
    {
        foreach (var node in nodes)
            if (node is Action { rootReach: true } action) action.GetOrCreateLibray(agent, context);
    }

    public Status Tick(SceneObject? agent, Context context)
    {
        TotalTicks++;
        if (rootNode is not { } root) return Status.Error;
        var result = root.Tick(agent, context);
        root.lastStatus = result;
        root.lastTick = TotalTicks;
        return result;
    }

    /// <summary>Ticks one node for its parent.</summary>
    public Status Tick(Node node, SceneObject? agent, Context context)
    {
        if (node != currentNode) nodeWillTick?.Invoke(node);
        var result = node.Tick(agent, context);
        nodeDidTick?.Invoke(node, result);
        currentNode = node;
        node.lastStatus = result;
        node.lastTick = TotalTicks;
        return result;
    }

    protected override void DestroyStep()
    {
        foreach (var node in nodes)
        {
            node.OnClear();
            node.behaviorTree = null;
        }
        nodes = [];
        linkNodes?.Clear();
        foreach (string id in LibraryIds) Action.ResetActionLibray(id);
    }
}
