/*
 * Calls a script's function from the host by one path: a visit pushes the function, the arguments
 * follow in order, and Finish makes the call and reads the result while the visit is still open.
 * The Call overloads take the same path with a marker type as their result.
 */
namespace Scripting;

/// <summary>
/// A function of a script. Its errors are thrown as <see cref="LuaException"/>; typed arguments are passed without boxing.
/// </summary>
public sealed class LuaFunction : LuaReference
{
    internal LuaFunction(LuaStack stack, int index) : base(stack, index) { }

    public void Call() => Invoke<Nothing>();

    /// <summary>
    /// A string[] binds here and travels as one argument, while an object?[] picks the overload
    /// that spreads its elements.
    /// </summary>
    public void Call<T1>(T1 first) => Invoke<Nothing, T1>(first);

    public void Call<T1, T2>(T1 first, T2 second) => Invoke<Nothing, T1, T2>(first, second);

    public void Call<T1, T2, T3>(T1 first, T2 second, T3 third) => Invoke<Nothing, T1, T2, T3>(first, second, third);

    /// <summary>Each element is passed as a separate argument.</summary>
    public void Call(object?[] arguments) => Invoke<Nothing>(arguments);

    public T? Invoke<T>()
    {
        // Without this test, Visit would throw once the state has ended.
        if (!IsAlive) return default;
        using var visit = Visit();
        return Finish<T>(visit);
    }

    public T? Invoke<T, T1>(T1 first)
    {
        if (!IsAlive) return default;
        using var visit = Visit();
        visit.Stack.Push(first);
        return Finish<T>(visit);
    }

    public T? Invoke<T, T1, T2>(T1 first, T2 second)
    {
        if (!IsAlive) return default;
        using var visit = Visit();
        visit.Stack.Push(first);
        visit.Stack.Push(second);
        return Finish<T>(visit);
    }

    public T? Invoke<T, T1, T2, T3>(T1 first, T2 second, T3 third)
    {
        if (!IsAlive) return default;
        using var visit = Visit();
        visit.Stack.Push(first);
        visit.Stack.Push(second);
        visit.Stack.Push(third);
        return Finish<T>(visit);
    }

    public T? Invoke<T>(object?[] arguments)
    {
        if (!IsAlive) return default;
        // Visit sets aside only ten slots by itself; 30 arguments make it 40.
        using var visit = Visit(arguments.Length);
        foreach (var argument in arguments) visit.Stack.Push(argument);
        return Finish<T>(visit);
    }

    /// <summary>
    /// Lua pads or cuts the results to one, so a function that returns nothing yields nil.
    /// </summary>
    static T? Finish<T>(LuaVisit visit) => visit.Call(results: 1) && typeof(T) != typeof(Nothing) ? visit.Result<T>() : default;

    struct Nothing;
}
