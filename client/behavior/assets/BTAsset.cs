using System;
using System.Collections.Generic;
using System.IO;
using Engine;
using GN;

namespace GNBehaviorTree;

/// <summary>A behaviour tree as its author stored it. Only the records are used; the other two forms are kept for tools.</summary>
public sealed partial class BTAsset : DataAsset
{
    public const int HISTORY_CNT = 30;

    public static int AssetSerializeStrategy = 3;

    static readonly MySerializer sharedBtSerializer = new();

    public string serializedBehaviorTree = "0", serializedJsonBehaviorTree = "0";

    /// <summary>The records: a <see cref="PBBTNode"/> whose child is the root and whose children are unattached subtrees.</summary>
    public byte[]? serializedPBBehaviorTree;

    [NotSaved] public List<string> xmlHistory = [], jsonHistory = [];

    /// <summary>The tree that was built last.</summary>
    [NotSaved] public BehaviorTree? behaviorTree;

    /// <summary>Builds a new tree. Null, without a log line, when the records don't contain a valid one.</summary>
    public BehaviorTree? Deserialize(bool needJs)
    {
        try
        {
            behaviorTree = DeserializePB();
        }
        catch (Exception e)
        {
            BTLogger.LogErr(e.ToString());
            behaviorTree = null;
        }
        return behaviorTree;
    }

    public BehaviorTree? DeserializePB()
    {
        if (GetDeserializeAllPBBTNode() is not { } top) return null;
        var tree = Create<BehaviorTree>();
        try
        {
            tree.SetRoot((Root)(ParsePBSubTree(top.child!, tree) ?? throw new InvalidDataException("The top record has no root")));
            foreach (var record in top.children)
                if (ParsePBSubTree(record, tree) is { } detached) detached.rootReach = false;
        }
        catch
        {
            SceneObject.Destroy(tree);
            throw;
        }
        BTLogger.LogInfo($"pb ai res :{Name} childCount:{tree.nodes.Count}");
        return tree;
    }

    /// <summary>The records as they are; null without any.</summary>
    public PBBTNode? GetDeserializeAllPBBTNode() =>
        serializedPBBehaviorTree is { Length: >= 2 } blob ? sharedBtSerializer.Deserialize<PBBTNode>(new MemoryStream(blob)) : null;

    /// <summary>Builds a node and all below it. Null for a kind that can't be built, whose subtree is left out.</summary>
    public static Node? ParsePBSubTree(PBBTNode record, BehaviorTree tree)
    {
        if (CreateNodeByBtType(record.btType, tree) is not { } node) return null;
        node.InitOther();
        node.editorPosition = new(record.editorx, record.editory);
        node.GUID = record.guid;
        switch (node)
        {
            case Action action: action.Deserialize(record.action!); break;
            case LinkNode link: link.Deserialize(record); break;
            case Decorator decorator: decorator.Deserialize(record); break;
            case Composite composite:
                composite.Deserialize(record);
                composite.NodeDescription = record.nodeDesc;
                break;
        }
        tree.nodes.Add(node);
        foreach (var child in record.children)
            if (ParsePBSubTree(child, tree) is { } built) node.ConnectChild(built);
        return node;
    }

    public static Node? CreateNodeByBtType(int kind, BehaviorTree tree) => (BTType)kind switch
    {
        BTType.BT_root => tree.CreateNode<Root>(),
        BTType.BT_action => tree.CreateNode<Action>(),
        BTType.BT_sequence => tree.CreateNode<Sequence>(),
        BTType.BT_selector => tree.CreateNode<Selector>(),
        BTType.BT_randomSelector => tree.CreateNode<RandomSelector>(),
        BTType.BT_parallel => tree.CreateNode<Parallel>(),
        BTType.BT_repeater => tree.CreateNode<Repeater>(),
        BTType.BT_untilsucceed => tree.CreateNode<UntilSucceed>(),
        BTType.BT_succeeder => tree.CreateNode<Succeeder>(),
        BTType.BT_inverter => tree.CreateNode<Inverter>(),
        BTType.BT_condselector => tree.CreateNode<CondSelector>(),
        BTType.BT_linknode => tree.CreateNode<LinkNode>(),
        _ => null,
    };
}
