namespace GNBehaviorTree;

/// <summary>As <see cref="GlobalActionCall"/>, for the battle's library alone.</summary>
public static class LuaKZBattleActionCall
{
    public static Status ActionCall(LuaKZBattleAction battleLibrary, int funcHashCode, object?[] args) => Status.Error;
}
