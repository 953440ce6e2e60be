using System;
using System.Collections.Generic;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using static Scripting.LuaApi;

namespace Scripting;

// Calls from the host to Lua and from Lua to the host.
public sealed unsafe partial class LuaState
{
    const int MostVisits = 200;
    const string EndedText = "the Lua state has ended";

    sealed record Offered(LuaState State, HostFunction Function, string? Name);

    readonly List<GCHandle<Offered>> _offered = [];
    nint _running;
    int _visits;
    (Exception Exception, string Text)? _crossing;

    /// <summary>The stack of the coroutine that has called the host, else the main stack.</summary>
    internal LuaStack Stack => new(this, _running);

    /// <summary>Begins a visit, with room on the stack for a few values plus <paramref name="further"/>.</summary>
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

    /// <summary>
    /// Pushes a host function without the wrapper that raises errors, so its Lua caller must check for a returned failure. The name
    /// prefixes the messages of its exceptions.
    /// </summary>
    internal void PushUnwrapped(LuaStack stack, HostFunction function, string? name = null)
    {
        var handle = new GCHandle<Offered>(new(this, function, name));
        _offered.Add(handle);
        lua_pushlightuserdata(stack.L, GCHandle<Offered>.ToIntPtr(handle));
        lua_pushcclosure(stack.L, (nint)(delegate* unmanaged<nint, int>)&Enter, 1);
    }

    /// <summary>The exception for a Lua error. Null for the one that stops a script whose state has ended, which isn't a failure.</summary>
    internal LuaException? ErrorFrom(string text)
    {
        var crossing = _crossing;
        _crossing = null;
        if (!IsOpen && text.Contains(EndedText, StringComparison.Ordinal)) return null;
        if (crossing is { } last && text.Contains(last.Text, StringComparison.Ordinal)) return new(text, last.Exception);
        return new(text);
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
        var text = exception is LuaException error ? error.Text
            : name == null ? exception.Message
            : $"{name}: {exception.Message}";
        // Most often an argument was nil, like a type whose name is misspelt.
        if (exception is NullReferenceException) text += " " + Call.Given(stack);
        // List.Sort, for instance, wraps the error of the function that compares.
        if (exception is not LuaException && exception.InnerException is LuaException inner) text += " " + inner.Text;
        // An error may pass between host and Lua several times. Keep the original exception, which tells where it began.
        _crossing = exception switch
        {
            LuaException { InnerException: { } first } => (first, text),
            LuaException { Traceback: "" } => null,
            _ => (exception, text),
        };
        return Fail(stack, text, placed: exception is LuaException { Traceback: not "" });
    }

    /// <param name="placed">True when the text already names a script position; otherwise the caller's line is prefixed.</param>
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

    void Refuse()
    {
        if (IsOpen) throw new InvalidOperationException("Scripts can be called on their own thread only");
        throw new ObjectDisposedException(nameof(LuaState));
    }

    void ForgetHostFunctions()
    {
        foreach (var handle in _offered) handle.Dispose();
        _offered.Clear();
        _crossing = null;
    }
}
