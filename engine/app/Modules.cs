using System;
using System.Collections.Generic;
using System.Collections.Immutable;
using System.Linq;
using System.Reflection;

namespace Engine;

/// <summary>
/// The assemblies that take part in the game. Whatever is found by attribute or class name (frame parts, components,
/// importers) is looked for here and nowhere else.
/// </summary>
public static class Modules
{
    static ImmutableArray<Assembly> s_all = [typeof(Modules).Assembly];

    public static ImmutableArray<Assembly> All => s_all;

    /// <summary>Call before the game starts. Assemblies that are known already are ignored, so caches built from them stay valid.</summary>
    public static void Add(params IEnumerable<Assembly> assemblies)
    {
        Assembly[] added = [.. assemblies.Except(s_all)];
        if (added.Length > 0) s_all = [.. s_all, .. added];
    }

    /// <summary>The static methods with an attribute, in the order of their full names.</summary>
    public static IEnumerable<(MethodInfo Method, T Mark)> Marked<T>() where T : Attribute =>
        from type in s_all.SelectMany(module => module.GetTypes())
        from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
        let mark = method.GetCustomAttribute<T>()
        where mark is not null
        orderby type.FullName + "." + method.Name
        select (method, mark);
}
