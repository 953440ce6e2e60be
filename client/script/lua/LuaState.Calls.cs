using System;
using System.Collections.Generic;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using static Scripting.LuaApi;

namespace Scripting;

// Calls across the border, in both directions.
public sealed unsafe partial class LuaState
{
    const int MostVisits = 200;
    const string EndedText = "the Lua state has ended";

    sealed record Offered(LuaState State, HostFunction Function, string? Name);

    readonly List<GCHandle<Offered>> _offered = [];
    nint _running;
    int _visits;
    (Exception Exception, string Text)? _crossing;

    /// <summary>That of the coroutine which has called the host, else the main one.</summary>
    internal LuaStack Stack => new(this, _running);

    /// <summary>Makes room for a few values, and for <paramref name="further"/> ones.</summary>
    internal LuaVisit Visit(int further = 0)
    {
        const int few = 10;
        RequireOpen();
        if (_visits >= MostVisits) throw new LuaException($"stack overflow: scripts and host call each other more than {MostVisits} deep");
        var stack = Stack;
        stack.Reserve(few + further);
        stack.PushKept(Border.Explain);
        _visits++;
        return new(stack, stack.Top);
    }

    internal void Leave()
    {
        if (--_visits == 0 && !IsOpen) Close();
    }

    /// <summary>The function lives as long as the state.</summary>
    internal LuaFunction NewFunction(HostFunction function)
    {
        using var visit = Visit();
        visit.Stack.PushKept(Border.Wrap);
        PushUnwrapped(visit.Stack, function);
        visit.Call(results: 1);
        return new(visit.Stack, -1);
    }

    internal LuaTable NewLibrary(params ReadOnlySpan<(string Name, HostFunction Function)> functions)
    {
        var library = NewTable();
        foreach (var (name, function) in functions)
        {
            using var wrapper = NewFunction(function);
            library.Set(name, wrapper);
        }
        return library;
    }

    /// <summary>Pushes it as it is: whoever calls it must raise the failure that it returns. The name goes before the text of its exceptions.</summary>
    internal void PushUnwrapped(LuaStack stack, HostFunction function, string? name = null)
    {
        var handle = new GCHandle<Offered>(new(this, function, name));
        _offered.Add(handle);
        lua_pushlightuserdata(stack.L, GCHandle<Offered>.ToIntPtr(handle));
        lua_pushcclosure(stack.L, (nint)(delegate* unmanaged<nint, int>)&Enter, 1);
    }

    /// <summary>Null for the error that stops a script whose state has ended: that one is nobody's fault.</summary>
    internal LuaException? ErrorFrom(string text)
    {
        var crossing = _crossing;
        _crossing = null;
        if (!IsOpen && text.Contains(EndedText, StringComparison.Ordinal)) return null;
        return new(text, crossing is var (exception, said) && text.Contains(said, StringComparison.Ordinal) ? exception : null);
    }

    [UnmanagedCallersOnly]
    static int Enter(nint l)
    {
        var offered = GCHandle<Offered>.FromIntPtr((nint)lua_touserdata(l, FirstUpvalue)).Target;
        var state = offered.State;
        var stack = new LuaStack(state, l);
        var outer = state._running;
        state._running = l;
        int results;
        try
        {
            results = state.IsOpen ? offered.Function(stack) : 0;
            if (!state.IsOpen) results = state.Fail(stack, EndedText);
        }
        catch (Exception e)
        {
            results = state.Fail(stack, e, offered.Name);
        }
        state._running = outer;
        return results;
    }

    int Fail(LuaStack stack, Exception exception, string? name)
    {
        var text = exception is LuaException error ? error.Text : name == null ? exception.Message : $"{name}: {exception.Message}";
        // However often it crosses, the exception that tells where it began is the one to keep.
        _crossing = exception is LuaException { InnerException: null, Traceback: "" } ? null
            : (exception is LuaException { InnerException: { } first } ? first : exception, text);
        return Fail(stack, text, placed: exception is LuaException { Traceback: not "" });
    }

    /// <param name="placed">Whether the text tells already where in a script it happened; otherwise the caller's line goes before it.</param>
    int Fail(LuaStack stack, string text, bool placed = false)
    {
        stack.Top = 0;
        stack.PushKept(Border.Failed);
        stack.PushText(text);
        stack.Push(placed ? 0 : 2);
        return 3;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    void RequireOpen()
    {
        if (Environment.CurrentManagedThreadId != _thread || !IsOpen) Refuse();
    }

    void Refuse() => throw (IsOpen ? new InvalidOperationException("Scripts can be called on their own thread only") : new ObjectDisposedException(nameof(LuaState)));

    void ForgetHostFunctions()
    {
        foreach (var handle in _offered) handle.Dispose();
        _offered.Clear();
        _crossing = null;
    }
}
