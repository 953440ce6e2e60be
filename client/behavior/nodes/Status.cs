namespace GNBehaviorTree;

/// <summary>What a tick of a node or a tree returns.</summary>
public enum Status
{
    Success = 0,
    Failure = 1,
    Running = 2,

    /// <summary>The parent ticks the same child next time.</summary>
    Repeat = 3,

    /// <summary>The node can't run.</summary>
    Error = 4,

    Invalid = 5,
}
