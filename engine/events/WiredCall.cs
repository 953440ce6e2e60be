/*
 * Looks the stored method name up on the target's runtime type each time the event is raised, then
 * passes the one argument that Pass selects.
 */
namespace Engine.Events;

/// <summary>A call that a template stores in an event: a method marked as message, on a component, object or asset.</summary>
public sealed class WiredCall : StoredCall
{
    [Saved("target")] public EngineObject? Target;

    /// <summary>
    /// Set by the first failed lookup and never cleared, so an event raised every frame logs one
    /// error, not one per raise.
    /// </summary>
    bool _complained;

    internal void Invoke<T>(T value)
    {
        if (!Target) return;
        if (Messages.Find(Target.GetType(), Method) is not { } message)
        {
            if (!_complained) Log.Error($"{Message.Describe(Target)}: an event is wired to '{Method}', which can't be called there");
            _complained = true;
            return;
        }
        switch (Pass)
        {
            // A call without an argument still goes through the generic Call, with null typed as
            // object.
            case WiredArgument.None: message.Call<object?>(Target, null); break;
            case WiredArgument.Int: message.Call(Target, Int); break;
            case WiredArgument.Float: message.Call(Target, Float); break;
            case WiredArgument.Text: message.Call(Target, Text); break;
            case WiredArgument.Bool: message.Call(Target, Bool); break;
            case WiredArgument.Object: message.Call(Target, Object); break;
            case WiredArgument.Value: message.Call(Target, value); break;
        }
    }
}
