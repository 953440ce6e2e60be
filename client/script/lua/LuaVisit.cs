using System;
using static Scripting.LuaApi;

namespace Scripting;

/// <summary>
/// A scope in which the host uses a state's stack. The native state can't close while a visit lasts; disposing the visit restores the top
/// of the stack.
/// </summary>
readonly struct LuaVisit(LuaStack stack, int handler) : IDisposable
{
    public LuaStack Stack => stack;

    /// <summary>The stack index of this visit's first value, and after a call of its first result.</summary>
    public int First => handler + 1;

    /// <summary>
    /// Calls the function that was pushed first, with all values above it as arguments. False when the script was stopped because its
    /// state ended.
    /// </summary>
    public bool Call(int results)
    {
        if (lua_pcall(stack.L, stack.Top - First, results, handler) == 0) return true;
        if (stack.State.ErrorFrom(stack.ToText(-1)) is { } error) throw error;
        return false;
    }

    /// <summary>Reads a result of the call. As in Lua, any value can be read as a bool.</summary>
    public T Result<T>(int number = 0)
    {
        var index = First + number;
        if (typeof(T) == typeof(bool)) return (T)(object)stack.IsTrue(index);
        var crossing = Crossing<T>.Instance;
        return crossing.Fit(stack, index) >= 0
            ? crossing.Take(stack, index)
            : throw new LuaException($"{crossing.Expected} expected from the script, got {stack.KindAt(index)}");
    }

    public void Dispose()
    {
        stack.Top = handler - 1;
        stack.State.Leave();
    }
}
