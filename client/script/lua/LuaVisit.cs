using System;
using static Scripting.LuaApi;

namespace Scripting;

/// <summary>The host's stay on a state's stack. While it lasts the native state can't close; its end clears the stack of what it left.</summary>
readonly struct LuaVisit(LuaStack stack, int handler) : IDisposable
{
    public LuaStack Stack => stack;

    /// <summary>Where the first value of this visit stands, and after a call its first result.</summary>
    public int First => handler + 1;

    /// <summary>Calls the function that was pushed first with all values above it. False when the script was cut short by the end of its state.</summary>
    public bool Call(int results)
    {
        if (lua_pcall(stack.L, stack.Top - First, results, handler) == 0) return true;
        return stack.State.ErrorFrom(stack.ToText(-1)) is { } error ? throw error : false;
    }

    /// <summary>As in Lua, any result serves as a truth value.</summary>
    public T Result<T>(int number = 0)
    {
        var index = First + number;
        if (typeof(T) == typeof(bool)) return (T)(object)(lua_toboolean(stack.L, index) != 0);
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
