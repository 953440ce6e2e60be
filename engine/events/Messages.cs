using System;
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>What a class offers by name to content, to messages and to whoever else knows only the name of a method.</summary>
public static class Messages
{
    static readonly ConcurrentDictionary<(Type, string), Message?> s_known = new();

    /// <summary>The marked method or setter of that name, private and inherited ones included; none when there is no such thing.</summary>
    public static Message? Find(Type type, string name) => s_known.GetOrAdd((type, name), static key => Search(key.Item1, key.Item2));

    /// <summary>Calls it on every component of the object that has it. The result is the number of those reached.</summary>
    internal static int Send(SceneObject o, string method, object? value)
    {
        var reached = 0;
        // A receiver may add and remove components.
        foreach (var component in o.ComponentList.ToArray())
            if (component && Find(component.GetType(), method) is { } message && message.Call(component, value)) reached++;
        return reached;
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
                if (method is { ReturnType: var result } && result == typeof(void) && method.GetParameters().Length <= 1 && Attribute.IsDefined(member, typeof(MessageAttribute)))
                    return Message.Of(name, method);
                refused = true;
            }
        }
        if (refused) Log.Error($"{type.Name}.{name} can't be called by name: it is not marked as message, or takes or returns too much");
        return null;
    }
}
