using System.Collections.Generic;

namespace Scripting;

/// <summary>A table of a script. Reading and writing respect its metamethods, whose errors are <see cref="LuaException"/>s.</summary>
public sealed class LuaTable : LuaReference
{
    internal LuaTable(LuaStack stack, int index) : base(stack, index) { }

    /// <summary>Numbers are read as double.</summary>
    public object? this[string key]
    {
        get => Get<object>(key);
        set => Set(key, value);
    }

    public object? this[int key]
    {
        get => Get<object>(key);
        set => Set(key, value);
    }

    public int Length
    {
        get
        {
            if (!IsAlive) return 0;
            using var visit = Visit();
            return visit.Stack.Length(-1);
        }
    }

    /// <summary>Throws when the value isn't a <typeparamref name="T"/>.</summary>
    public T? Get<T>(string key) => Read<T, string>(key);

    public T? Get<T>(int key) => Read<T, int>(key);

    public void Set<T>(string key, T value) => Write(key, value);

    public void Set<T>(int key, T value) => Write(key, value);

    /// <summary>Null for a missing field; throws when the field holds anything but a function.</summary>
    public LuaFunction? GetFunction(string key) => Get<LuaFunction>(key);

    /// <summary>Stores a new table under the key.</summary>
    public LuaTable NewTable(string key)
    {
        var table = State.NewTable();
        Set(key, table);
        return table;
    }

    /// <summary>A snapshot of the table's own keys and values, without metamethods.</summary>
    public List<KeyValuePair<object, object?>> Pairs()
    {
        List<KeyValuePair<object, object?>> pairs = [];
        if (!IsAlive) return pairs;
        using var visit = Visit();
        var stack = visit.Stack;
        for (stack.PushNil(); stack.Next(visit.First); stack.Pop()) pairs.Add(new(stack.Get<object>(-2), ValueOnTop(stack)));
        return pairs;
    }

    // A destroyed object that a table still holds reads as null, as it does everywhere in the host.
    static object? ValueOnTop(LuaStack stack) => stack.State.Objects.IsDestroyed(stack, -1) ? null : stack.Get<object>(-1);

    T? Read<T, TKey>(TKey key)
    {
        if (!IsAlive) return default;
        using var visit = VisitThrough(State.Border.Read);
        visit.Stack.Push(key);
        return visit.Call(results: 1) && !State.Objects.IsDestroyed(visit.Stack, -1) ? visit.Result<T>() : default;
    }

    void Write<TKey, T>(TKey key, T value)
    {
        if (!IsAlive) return;
        using var visit = VisitThrough(State.Border.Write);
        visit.Stack.Push(key);
        visit.Stack.Push(value);
        visit.Call(results: 0);
    }

    LuaVisit VisitThrough(int function)
    {
        var visit = State.Visit();
        visit.Stack.PushKept(function);
        Push(visit.Stack);
        return visit;
    }
}
