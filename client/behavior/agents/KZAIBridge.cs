using GNBehaviorTree;

namespace KZ;

/// <summary>Takes the calls of all behaviour trees.</summary>
public sealed class KZAIBridge : SingletonPtr<KZAIBridge>
{
    /// <summary>Keeps a callback that has been set before.</summary>
    public static void TryRegCallback() => BehaviorTreeAccelerator.DefaultActionCall ??= getInstance.OnActionCall;

    public Status OnActionCall(ActionLibrary lib, int methodSig, string nodeGuid, object?[] args)
    {
        var result = GlobalActionCall.GlobalCall(lib, methodSig, args);
        if (result == Status.Error) Logger.LogErrChannel(LoggerChannel.Battle, "{0} execute error", methodSig);
        return result;
    }
}
