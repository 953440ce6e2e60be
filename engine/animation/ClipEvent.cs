using Engine.Events;

namespace Engine;

/// <summary>A message that a clip sends to the components of the animated object when it passes a time.</summary>
public sealed class ClipEvent : StoredCall
{
    [Saved("time")] public float Time;

    internal object? Value => Pass switch
    {
        WiredArgument.Int => Int,
        WiredArgument.Float => Float,
        WiredArgument.Text => Text,
        WiredArgument.Bool => Bool,
        WiredArgument.Object => Object,
        _ => null,
    };
}
