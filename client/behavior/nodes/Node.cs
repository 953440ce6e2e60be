using System;
using System.Collections.Generic;
using Engine;

namespace GNBehaviorTree;

/// <summary>Base of the nodes of a behaviour tree.</summary>
public class Node : IComparable<Node>
{
    /// <summary>The node's position in the editor.</summary>
    public Vector2 editorPosition;

    /// <summary>The tree that has created the node. Null once that is destroyed.</summary>
    public BehaviorTree? behaviorTree;

    /// <summary>The result of the last tick, and the tree's number of ticks then.</summary>
    public Status? lastStatus;
    public int lastTick;

    public string? GUID;

    /// <summary>False on the top node of an unattached subtree.</summary>
    public bool rootReach = true;

    public string NodeDescription = "null";

    Node? _parent;

    /// <summary>Connecting and disconnecting set it; by itself it can only follow what the parent contains.</summary>
    public virtual Node? parent
    {
        get => _parent;
        set
        {
            if (value is not null && !value.ContainsChild(this))
                throw new InvalidOperationException($"{value} must contain {this} as a child before setting the child parent property");
            if (value is null && _parent is not null && _parent.ContainsChild(this))
                throw new InvalidOperationException($"Cannot set parent of {this} to null because {_parent} still contains it in its children");
            _parent = value;
        }
    }

    public virtual List<Node?> Children => [];
    public virtual int ChildCount => 0;
    public virtual bool CanConnectChild => false;

    /// <summary>From the parent to the top.</summary>
    public List<Node> Ancestors
    {
        get
        {
            List<Node> all = [];
            for (var above = parent; above is not null; above = above.parent) all.Add(above);
            return all;
        }
    }

    /// <summary>By their places in the editor, from left to right; never 0.</summary>
    public virtual int CompareTo(Node? other) => other is not null && editorPosition.x < other.editorPosition.x ? -1 : 1;

    public virtual string GetTypeString() => "Node";

    public virtual BTType GetBType() => BTType.BT_node;

    /// <summary>Called when the node has been created for a record.</summary>
    public virtual void InitOther() { }

    public virtual void ConnectChild(Node child) { }

    public virtual void DisconnectChild(Node child) { }

    public virtual bool ContainsChild(Node child) => false;

    /// <summary>Called when the tree is destroyed.</summary>
    public virtual void OnClear() { }

    public virtual void Unparent()
    {
        if (parent is { } above) above.DisconnectChild(this);
        else Log.Warning($"Attempted unparenting {this} while it has no parent");
    }

    /// <summary>From the parent and from all children.</summary>
    public virtual void Disconnect()
    {
        if (parent is not null) Unparent();
        for (int i = ChildCount - 1; i >= 0; i--)
            if (Children[i] is { } child) DisconnectChild(child);
    }

    public virtual Status Tick(SceneObject? agent, Context context) => Status.Error;
}
