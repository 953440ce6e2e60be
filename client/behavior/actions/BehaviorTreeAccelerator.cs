using Engine;

namespace GNBehaviorTree;

public static class BehaviorTreeAccelerator
{
    /// <summary>Null until a receiver of actions is set.</summary>
    public static ActionCallback? DefaultActionCall;

    static BehaviorTreeAccelerator() => Game.Ended += static () => DefaultActionCall = null;
}
