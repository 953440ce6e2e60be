namespace GNBehaviorTree;

/// <summary>Where the calls of all action libraries arrive. None is carried out.</summary>
public static class GlobalActionCall
{
    public static Status GlobalCall(ActionLibrary library, int hashCode, object?[] args) => Status.Error;
}
