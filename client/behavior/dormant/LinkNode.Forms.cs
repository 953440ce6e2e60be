namespace GNBehaviorTree;

public sealed partial class LinkNode
{
    /// <summary>A link writes nothing into its record.</summary>
    public void Serialize(PBBTNode record) { }
}
