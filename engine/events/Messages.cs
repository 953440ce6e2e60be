using System;
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>Finds and calls the methods and setters that are marked with <see cref="MessageAttribute"/>.</summary>
public static class Messages
{
    static readonly ConcurrentDictionary<(Type, string), Message?> s_known = new();

    /// <summary>The marked method or setter of that name, private and inherited ones included, or null. Cached.</summary>
    public static Message? Find(Type type, string name) => s_known.GetOrAdd((type, name), static key => Search(key.Item1, key.Item2));

    /// <summary>Calls it on every component of the object that has it. The result is the number of those reached.</summary>
    internal static int Send(SceneObject o, string method, object? value)
    {
        if (!HasReceiver(o, method)) return 0;
        var reached = 0;
        // Walks a copy, because a receiver may add and remove components.
        foreach (var component in o.ComponentList.ToArray())
            if (component && Find(component.GetType(), method) is { } message && message.Call(component, value)) reached++;
        return reached;
    }

    static bool HasReceiver(SceneObject o, string method)
    {
        foreach (var component in o.ComponentList)
            if (Find(component.GetType(), method) is not null) return true;
        return false;
    }

    static Message? Search(Type type, string name)
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var refused = false;
        for (var t = type; t is not null && t != typeof(object); t = t.BaseType)
        {
            foreach (var member in t.GetMember(name, MemberTypes.Method | MemberTypes.Property, own))
            {
                var method = member as MethodInfo ?? ((PropertyInfo)member).SetMethod;
                var fits = method is not null && method.ReturnType == typeof(void) && method.GetParameters().Length <= 1;
                if (fits && Attribute.IsDefined(member, typeof(MessageAttribute))) return Message.Of(name, method!);
                refused = true;
            }
        }
        if (refused) Log.Error($"{type.Name}.{name} can't be called by name: it is not marked as message, or takes or returns too much");
        return null;
    }
}
