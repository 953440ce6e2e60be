using Engine.Events;

namespace Engine;

/// <summary>A message that a clip sends to the animated object when it passes a time.</summary>
public sealed class ClipEvent
{
    [Saved("time")] public float Time;

    /// <summary>Marked as message, on any component of the object.</summary>
    [Saved("method")] public string Method = "";

    /// <summary>Which of the values below the method gets.</summary>
    [Saved("pass")] public WiredArgument Pass;

    [Saved("int")] public int Int;
    [Saved("float")] public float Float;
    [Saved("text")] public string Text = "";
    [Saved("bool")] public bool Bool;
    [Saved("object")] public EngineObject? Object;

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
