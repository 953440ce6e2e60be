using Engine;

namespace GNBehaviorTree;

public static class BehaviorTreeAccelerator
{
    /// <summary>Null until somebody carries out actions.</summary>
    public static ActionCallback? DefaultActionCall;

    static BehaviorTreeAccelerator() => Game.Ended += static () => DefaultActionCall = null;
}
