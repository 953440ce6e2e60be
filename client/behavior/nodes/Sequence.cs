namespace GNBehaviorTree;

/// <summary>Succeeds when all of its children do.</summary>
public sealed class Sequence : OrderedComposite
{
    protected override Status GoesOn => Status.Success;

    public override string GetTypeString() => "Sequence";

    public override BTType GetBType() => BTType.BT_sequence;
}
