namespace Engine;

/// <summary>A Java stand-in whose <see cref="Invoke"/> is called when no other method fits.</summary>
public interface ICatchAll
{
    object? Invoke(string method, object?[] arguments);
}
