/*
 * Uses the result of a condition action as the index of the child to tick, Success being 0 and
 * Failure 1. InitOther has to create the condition before Deserialize fills it in.
 */
using Engine;

namespace GNBehaviorTree;

/// <summary>Ticks its first child when its condition succeeds, and its second when that fails.</summary>
public sealed partial class CondSelector : Composite
{
    public int lastRunning;
    public Status lastSt = Status.Failure;

    /// <summary>The condition. It isn't among the tree's nodes.</summary>
    public Action? CondNode;

    public override string GetTypeString() => "CondSelector";

    public override BTType GetBType() => BTType.BT_condselector;

    public override void InitOther() => CondNode = behaviorTree!.CreateNode<Action>();

    public override void ClearRunnig() => lastRunning = 0;

    public override void Deserialize(PBBTNode record)
    {
        base.Deserialize(record);
        CondNode!.Deserialize(record.action!);
    }

    public override Status Tick(SceneObject? agent, Context context)
    {
        if (_children.Count != 2 || CondNode is null) return Status.Error;
        var condition = CondNode.Tick(agent, context);
        // The condition is ticked even while a child repeats, but then its result is ignored and
        // the same child goes on.
        int branch = lastSt == Status.Repeat && lastRunning != -1 ? lastRunning : (int)condition;
        // A condition that returns Running, which is 2, has no child to choose and so ends in
        // Error.
        if (branch is not ((int)Status.Success or (int)Status.Failure)) return Status.Error;
        lastSt = behaviorTree!.Tick(_children[branch]!, agent, context);
        if (lastSt != Status.Failure) lastRunning = branch;
        return lastSt;
    }
}
