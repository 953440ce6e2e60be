/*
 * Ticks its children in order within one tick and stops at the first that returns the deciding
 * status or Error, so later children may be left out of that tick.
 */
using System.Collections.Generic;
using Engine;

namespace GNBehaviorTree;

/// <summary>Ticks all of its children, until one of them decides by its result.</summary>
public sealed class Parallel : Composite
{
    public enum ResolutionStrategy { FirstSuccess, FirstFailure }

    public ResolutionStrategy strategy;
    public readonly List<Node?> stillRunning = [];
    public readonly List<Status> results = [];

    public override BTType GetBType() => BTType.BT_parallel;

    public override void ClearRunnig() { }

    public override Status Tick(SceneObject? agent, Context context)
    {
        var decides = strategy == ResolutionStrategy.FirstSuccess ? Status.Success : Status.Failure;
        results.Clear();
        stillRunning.Clear();
        stillRunning.AddRange(_children);
        // Goes over a copy, so a change to the children during a tick doesn't break the loop.
        foreach (var child in stillRunning)
        {
            var result = behaviorTree!.Tick(child!, agent, context);
            if (result == decides || result == Status.Error) return result;
        }
        // Under FirstSuccess two children that both fail give Running, and both are ticked again
        // next time.
        return Status.Running;
    }
}
