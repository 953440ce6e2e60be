using System;
using System.Collections.Generic;

namespace GNBehaviorTree;

/// <summary>Base of the nodes that choose among their children, which keep the order of their records.</summary>
public abstract partial class Composite : Node
{
    /// <summary>Only for the editor.</summary>
    public bool collapse;

    protected List<Node?> _children = [];

    public override List<Node?> Children => _children;
    public override int ChildCount => _children.Count;
    public override bool CanConnectChild => true;

    public static int SortByPos(Node? l, Node? r) => ReferenceEquals(l, r) ? 0 : l!.CompareTo(r);

    public void SortChildren() => _children.Sort(SortByPos);

    public override string GetTypeString() => "Composite";

    public override BTType GetBType() => BTType.BT_composite;

    public override bool ContainsChild(Node child) => _children.Contains(child);

    public override void ConnectChild(Node child)
    {
        _children.Add(child);
        child.parent = this;
    }

    public override void DisconnectChild(Node child)
    {
        if (!_children.Remove(child)) throw new InvalidOperationException($"{child} is not a child of {this}");
        child.parent = null;
    }

    public override void OnClear() => _children = [];

    /// <summary>Forgets where the last tick has stopped.</summary>
    public abstract void ClearRunnig();

    public virtual void Deserialize(PBBTNode record) => collapse = record.collapse;
}
