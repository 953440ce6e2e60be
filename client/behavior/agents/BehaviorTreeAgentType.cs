namespace GNBehaviorTree;

public enum BehaviorTreeAgentType
{
    /// <summary>Ticks by itself, and owns its tree and its asset.</summary>
    _NORMAL = 0,

    /// <summary>Stands for a linked tree: never ticks and owns nothing.</summary>
    _HELPER_TYPE = 1,
}
