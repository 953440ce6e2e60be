/*
 * Holds a single child and keeps the link in both directions, from node to child and from child to
 * parent, in step.
 */
using System;
using System.Collections.Generic;

namespace GNBehaviorTree;

/// <summary>Base of the nodes that have at most one child.</summary>
public abstract class ParentOfOne : Node
{
    protected Node? _child;

    /// <summary>
    /// Makes a new list on each read, so changing it connects nothing. Without a child it holds one
    /// null, while ChildCount is 0.
    /// </summary>
    public override List<Node?> Children => [_child];
    public override int ChildCount => _child is null ? 0 : 1;
    public override bool CanConnectChild => _child is null;

    public override bool ContainsChild(Node child) => _child == child;

    public override void ConnectChild(Node child)
    {
        if (_child is not null) throw new InvalidOperationException($"{this} already has a connected child, cannot connect {child}");
        // Must come before the parent is set, whose setter throws unless this node already
        // contains the child.
        _child = child;
        child.parent = this;
    }

    public override void DisconnectChild(Node child)
    {
        if (_child != child) throw new InvalidOperationException($"{child} is not a child of {this}");
        // Must come first as well, because a parent can't be set to null while it still contains
        // the child.
        _child = null;
        child.parent = null;
    }

    public override void OnClear() => _child = null;
}
