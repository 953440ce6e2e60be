/*
 * On entry, sends a named message with an optional value to the actor; the generic subclass
 * supplies the value through Argument, and its sealed kinds only fix the type.
 */
using Engine;

namespace Reel.ActionClips;

/// <summary>Calls a method of its actor's components by name. Each kind passes another type of value.</summary>
public class SendMessage : ActorActionClip
{
    public string message = "";

    public override bool isValid => message != "";
    public override string info => $"Message\n{message}({ArgumentText})";

    protected virtual object? Argument => null;

    string ArgumentText => EngineObject.Exists(Argument) ? $"{Argument}" : "null";

    protected override void OnEnter()
    {
        // Without an actor, nothing is logged or sent.
        if (!actor) return;
        Log.Line($"<b>({actor.Name}) Actor Message Send:</b> '{message}' ({ArgumentText})");
        actor.Send(message, Argument);
    }
}

public abstract class SendMessage<T> : SendMessage
{
    public T? value;

    /// <summary>
    /// For value types T? is plain T here, so an unset integer sends 0 and not null.
    /// </summary>
    protected override object? Argument => value;
}

public sealed class SendMessageBoolean : SendMessage<bool>;
public sealed class SendMessageFloat : SendMessage<float>;
public sealed class SendMessageInteger : SendMessage<int>;
public sealed class SendMessageObject : SendMessage<EngineObject>;
public sealed class SendMessageString : SendMessage<string>;
