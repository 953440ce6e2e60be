/*
 * On entry, passes a text and an optional value to the cutscene at the clip's root; the generic
 * subclass supplies that value through Argument, and its sealed kinds only fix the type.
 */
using Engine;

namespace Reel.ActionClips;

/// <summary>Hands a message to the cutscene, which does nothing with it.</summary>
public class SendGlobalMessage : DirectorActionClip
{
    public string message = "";

    public override bool isValid => message != "";
    public override string info => $"Global Message\n'{message}'({(EngineObject.Exists(Argument) ? Argument : "null")})";

    protected virtual object? Argument => null;

    protected override void OnEnter() => root?.SendGlobalMessage(message, Argument);
}

public abstract class SendGlobalMessage<T> : SendGlobalMessage
{
    public T? value;

    /// <summary>
    /// An unset bool or number is boxed as false or 0, so it is passed as a value and not as null.
    /// </summary>
    protected override object? Argument => value;
}

public sealed class SendGlobalMessageBoolean : SendGlobalMessage<bool>;
public sealed class SendGlobalMessageFloat : SendGlobalMessage<float>;
public sealed class SendGlobalMessageInteger : SendGlobalMessage<int>;
public sealed class SendGlobalMessageObject : SendGlobalMessage<EngineObject>;
public sealed class SendGlobalMessageString : SendGlobalMessage<string>;
