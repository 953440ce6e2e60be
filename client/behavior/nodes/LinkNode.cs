/*
 * Stands in a tree as a leaf that runs a whole tree of its own. That tree comes either from an
 * asset, through linkAsset, or from a record, through Deserialize. OnReadyTick and Tick pass the
 * outer agent and context on to it, and OnClear destroys it with the node.
 */
using System;
using System.Collections.Generic;
using Engine;

namespace GNBehaviorTree;

/// <summary>Ticks another tree in its place.</summary>
public sealed partial class LinkNode : Node
{
    /// <summary>Owned by this node.</summary>
    public BehaviorTree? agentTree;

    public string linkAssetPath = "";

    /// <summary>
    /// ConnectChild adds nothing here, so a walk over Children doesn't enter the linked tree.
    /// </summary>
    readonly List<Node?> _children = [];
    BTAsset? _linkAsset;

    /// <summary>Setting another asset also builds its tree.</summary>
    public BTAsset? linkAsset
    {
        get => _linkAsset;
        set
        {
            if (_linkAsset == value) return;
            _linkAsset = value;
            // The node owns the old tree, so it's destroyed before the reference to it is lost. A
            // null asset leaves no tree.
            SceneObject.Destroy(agentTree);
            agentTree = value ? value.Deserialize(needJs: false) : null;
        }
    }

    public override List<Node?> Children => _children;
    public override int ChildCount => _children.Count;

    public override string GetTypeString() => "LinkNode";

    public override BTType GetBType() => BTType.BT_linknode;

    public override bool ContainsChild(Node child) => _children is [var first, ..] && first == child;

    public override void ConnectChild(Node child) => throw new InvalidOperationException($"{this} cannot have child connections");

    public override void DisconnectChild(Node child) => throw new InvalidOperationException($"{this} cannot have child connections");

    public override void OnClear() => SceneObject.Destroy(agentTree);

    public void OnReadyTick(SceneObject? agent, Context context)
    {
        if (agentTree) agentTree.OnReadyTick(agent, context);
    }

    /// <summary>A record without a child leaves the node without a tree.</summary>
    public void Deserialize(PBBTNode record)
    {
        if (record.child is not { } top) return;
        agentTree = DataAsset.Create<BehaviorTree>();
        // The nodes are created in the linked tree and not in the outer one. The top record must
        // be a root, or the cast throws.
        agentTree.SetRoot((Root)BTAsset.ParsePBSubTree(top, agentTree)!);
    }

    public override Status Tick(SceneObject? agent, Context context) => agentTree ? agentTree.Tick(agent, context) : Status.Error;
}
