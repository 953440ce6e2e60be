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

    /// <summary>Called by a program before it starts the game.</summary>
    public static void Add(params IEnumerable<Assembly> assemblies) => s_all = [.. s_all.Union(assemblies)];
}
