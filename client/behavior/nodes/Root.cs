/*
 * Starts each tick of a tree by ticking its only child, and refuses to have a parent.
 */
using System;
using Engine;

namespace GNBehaviorTree;

/// <summary>The top of a tree.</summary>
public sealed class Root : ParentOfOne
{
    const string NoParent = "The Root node cannot have a parent connection";

    /// <summary>
    /// The null ends a walk up through the ancestors. Setting throws even for null, unlike in other
    /// nodes.
    /// </summary>
    public override Node? parent { get => null; set => throw new InvalidOperationException(NoParent); }

    public override string GetTypeString() => "Root";

    public override BTType GetBType() => BTType.BT_root;

    public override void Unparent() => throw new InvalidOperationException(NoParent);

    public override Status Tick(SceneObject? agent, Context context) =>
        _child is { } child ? behaviorTree!.Tick(child, agent, context) : Status.Error;
}
