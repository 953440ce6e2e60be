using System;
using System.Collections.Generic;

namespace GNBehaviorTree;

/// <summary>The blackboard of one agent.</summary>
public sealed class Context
{
    readonly Dictionary<string, object?> context = [];

    public Dictionary<string, object?> All => context;

    /// <exception cref="MissingMemberException">There is no such key.</exception>
    /// <exception cref="InvalidCastException">The value has another type.</exception>
    public T? Get<T>(string key) =>
        context.TryGetValue(key, out var value) ? As<T>(value) : throw new MissingMemberException($"Key {key} not found in the current context");

    /// <summary>An absent key gets the default.</summary>
    public T? Get<T>(string key, T defaultValue)
    {
        if (!context.ContainsKey(key)) Set(key, defaultValue);
        return Get<T>(key);
    }

    /// <exception cref="InvalidCastException">The key holds a value of another type, which stays.</exception>
    public void Set<T>(string key, T value)
    {
        if (context.TryGetValue(key, out var old) && EqualityComparer<T>.Default.Equals(As<T>(old), value)) return;
        context[key] = value;
    }

    public void Unset(string key) => context.Remove(key);

    public bool ContainsKey(string key) => context.ContainsKey(key);

    public void Clear() => context.Clear();

    /// <summary>A stored null is treated as the type's default.</summary>
    static T? As<T>(object? value) => value is null ? default : (T)value;
}
