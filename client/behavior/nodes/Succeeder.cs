using Engine;

namespace GNBehaviorTree;

/// <summary>Succeeds whatever its child does, also without one.</summary>
public sealed class Succeeder : Decorator
{
    public override string GetTypeString() => "Succeeder";

    public override BTType GetBType() => BTType.BT_succeeder;

    public override Status Tick(SceneObject? agent, Context context)
    {
        TickChild(agent, context);
        return Status.Success;
    }
}
