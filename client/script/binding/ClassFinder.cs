using System;
using System.Collections.Generic;
using System.Linq;
using System.Net.Sockets;
using Engine;

namespace Scripting;

/// <summary>Finds the classes that the binding list names: the client's, the engine's and the runtime's.</summary>
sealed class ClassFinder
{
    static readonly Dictionary<string, Type> s_keywords = new()
    {
        ["bool"] = typeof(bool), ["int"] = typeof(int), ["float"] = typeof(float), ["string"] = typeof(string),
        ["object"] = typeof(object), ["bytes"] = typeof(ReadOnlyMemory<byte>),
    };

    readonly ILookup<string, Type> _ours =
        typeof(ClassFinder).Assembly.GetExportedTypes().Concat(typeof(Game).Assembly.GetExportedTypes()).ToLookup(type => type.Name);

    /// <summary>The class with this full name. "Engine.X" matches a class X in any of the engine's namespaces.</summary>
    public Type? At(string path)
    {
        var found = Named(path).FirstOrDefault(type => FullName(type) == path);
        if (found is null && path.StartsWith("Engine."))
            found = Only(path, Named(path).Where(type => type.Assembly == typeof(Game).Assembly && !type.IsNested));
        return found ?? (path.StartsWith("System.") ? Type.GetType(path) ?? typeof(ProtocolType).Assembly.GetType(path) : null);
    }

    /// <summary>The one class whose full name ends with this name. Throws when there are several.</summary>
    public Type? Anywhere(string name) =>
        s_keywords.GetValueOrDefault(name) ?? Type.GetType("System." + name) ??
        Only(name, Named(name).Where(type => $".{FullName(type)}".EndsWith($".{name}", StringComparison.Ordinal)));

    /// <summary>A type argument's part of a generic type's Lua name. The engine's small structs have no namespace in Lua.</summary>
    public static string FlatName(Type argument) =>
        s_keywords.FirstOrDefault(keyword => keyword.Value == argument).Key ??
        (argument is { Namespace: "Engine", IsValueType: true, IsEnum: false } ? argument.Name : FullName(argument).Replace('.', '_'));

    IEnumerable<Type> Named(string path) => _ours[path[(path.LastIndexOf('.') + 1)..]];

    static string FullName(Type type) => type.FullName!.Replace('+', '.');

    static Type? Only(string name, IEnumerable<Type> types) => types.ToArray() switch
    {
        [] => null,
        [var type] => type,
        var several => throw new FormatException($"bindings.txt: '{name}' may be {string.Join(" or ", several.Select(FullName))}"),
    };
}
