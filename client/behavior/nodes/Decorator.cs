using Engine;

namespace GNBehaviorTree;

/// <summary>Base of the nodes that change the result of their one child. Without a child they can't run.</summary>
public abstract partial class Decorator : ParentOfOne
{
    public override string GetTypeString() => "Decorator";

    public override BTType GetBType() => BTType.BT_decorator;

    /// <summary>Records hold nothing for decorators.</summary>
    public virtual void Deserialize(PBBTNode record) { }

    protected Status TickChild(SceneObject? agent, Context context) =>
        _child is { } child ? behaviorTree!.Tick(child, agent, context) : Status.Error;
}
