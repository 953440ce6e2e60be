namespace Engine.Events;

/// <summary>What a wired call hands to its method: nothing, one of its constants, or the event's own (first) value.</summary>
public enum WiredArgument : byte { None, Int, Float, Text, Bool, Object, Value }
