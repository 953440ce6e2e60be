namespace GNBehaviorTree;

/// <summary>Succeeds with its first child that does.</summary>
public sealed class Selector : OrderedComposite
{
    protected override Status GoesOn => Status.Failure;

    public override string GetTypeString() => "Selector";

    public override BTType GetBType() => BTType.BT_selector;
}
