namespace Engine.Events;

/// <summary>A call by name that content stores: a method marked as message, and the constant that it may get.</summary>
public abstract class StoredCall
{
    [Saved("method")] public string Method = "";
    [Saved("pass")] public WiredArgument Pass;
    [Saved("int")] public int Int;
    [Saved("float")] public float Float;
    [Saved("text")] public string Text = "";
    [Saved("bool")] public bool Bool;
    [Saved("object")] public EngineObject? Object;
}
