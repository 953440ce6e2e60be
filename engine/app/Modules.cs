using System;
using System.Collections.Generic;
using System.Collections.Immutable;
using System.Linq;
using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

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
        from module in s_all
        from method in MethodsWith(typeof(T), module)
        where method.IsStatic
        orderby method.DeclaringType!.FullName + "." + method.Name
        select (method, method.GetCustomAttribute<T>());

    /// <summary>Searches the metadata, since reflection would have to load every class of the module.</summary>
    static List<MethodInfo> MethodsWith(Type attribute, Assembly module)
    {
        var methods = new List<MethodInfo>();
        var metadata = MetadataOf(module);
        var attributes = new Dictionary<int, Type>(); // by the token of the constructor
        foreach (var handle in metadata.CustomAttributes)
        {
            var mark = metadata.GetCustomAttribute(handle);
            if (mark.Parent.Kind != HandleKind.MethodDefinition) continue;
            var constructor = MetadataTokens.GetToken(mark.Constructor);
            if (!attributes.TryGetValue(constructor, out var type)) attributes[constructor] = type = Resolve(constructor).DeclaringType!;
            if (type == attribute) methods.Add((MethodInfo)Resolve(MetadataTokens.GetToken(mark.Parent)));
        }
        return methods;

        MethodBase Resolve(int token) => module.ManifestModule.ResolveMethod(token)!;
    }

    internal static unsafe MetadataReader MetadataOf(Assembly module)
    {
        module.TryGetRawMetadata(out var bytes, out var length);
        return new(bytes, length);
    }
}
