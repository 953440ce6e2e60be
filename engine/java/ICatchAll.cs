namespace Engine;

/// <summary>A Java stand-in that is asked when none of its methods fits a call.</summary>
public interface ICatchAll
{
    object? Invoke(string method, object?[] arguments);
}
