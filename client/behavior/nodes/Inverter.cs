/*
 * Swaps Success and Failure in the result of its child and passes on the rest, so a missing child
 * still gives Error.
 */
using Engine;

namespace GNBehaviorTree;

/// <summary>Turns success into failure, and the other way round.</summary>
public sealed class Inverter : Decorator
{
    public override string GetTypeString() => "Inverter";

    public override BTType GetBType() => BTType.BT_inverter;

    public override Status Tick(SceneObject? agent, Context context) => TickChild(agent, context) switch
    {
        Status.Success => Status.Failure,
        Status.Failure => Status.Success,
        var other => other,
    };
}
